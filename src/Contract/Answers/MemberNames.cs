using System.Text;

namespace Velmora.Contract;

/// <summary>The names that a record is read by, in the order in which an answer brings them.</summary>
public sealed class MemberNames(params string[] names)
{
    internal static readonly MemberNames Kind = new("__typename");

    // With the quotation mark at the end, so that one comparison finds the whole name.
    private readonly byte[][] encoded = Array.ConvertAll(names, static name => Encoding.UTF8.GetBytes(name + '"'));

    private readonly bool[] holdNames = Array.ConvertAll(names, static name => name.EndsWith("name", StringComparison.OrdinalIgnoreCase));

    /// <summary>Whether a member holds the name of something, which stands in one line.</summary>
    internal bool HoldsName(int member) => holdNames[member];

    internal bool IsNext(ReadOnlySpan<byte> text, int expected) => (uint)expected < (uint)encoded.Length && text.StartsWith(encoded[expected]);

    internal int LengthOf(int member) => encoded[member].Length - 1;

    /// <summary>The number of a member, or -1.</summary>
    internal int Find(ReadOnlySpan<byte> name)
    {
        for (var index = 0; index < encoded.Length; index++)
        {
            if (encoded[index].Length == name.Length + 1 && encoded[index].AsSpan().StartsWith(name))
                return index;
        }

        return -1;
    }
}
