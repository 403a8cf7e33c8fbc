namespace Velmora.Contract;

/// <summary>Says how a property of a command's record travels.</summary>
/// <param name="name">Its name in JSON.</param>
/// <param name="place">Its place, from 1, in the record's text, equality and hash.</param>
[AttributeUsage(AttributeTargets.Property | AttributeTargets.Field)]
public sealed class CommandMemberAttribute(string name, int place) : Attribute
{
    public string Name => name;

    public int Place => place;

    /// <summary>Written even while it holds its default.</summary>
    public bool Required { get; init; }

    /// <summary>Left out of texts.</summary>
    public bool Secret { get; init; }
}
