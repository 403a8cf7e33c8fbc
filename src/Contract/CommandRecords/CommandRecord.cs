using System.IO;
using System.Runtime.CompilerServices;
using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;

namespace Velmora.Contract;

/// <summary>What a command sends or answers: a bundle of values that is equal to another one with the same values.</summary>
public abstract class CommandRecord
{
    private static readonly JsonWriterOptions compact = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };
    private static readonly JsonWriterOptions indented = compact with { Indented = true, NewLine = "\n" };

    /// <summary>The record for people to read. What goes over the wire is the same without line feeds and blanks.</summary>
    public virtual string ToJson() => CommandJson.Write(this, indented);

    public override string ToString()
    {
        var text = new StringBuilder("class ").Append(GetType().Name).Append(" {\n");
        foreach (var member in CommandMembers.Of(GetType()).InPlace)
            text.Append("  ").Append(member.Name).Append(": ").Append(member.IsSecret ? "" : CommandMembers.Text(member.Get(this))).Append('\n');
        return text.Append("}\n").ToString();
    }

    public override bool Equals(object? obj) => HasSameMembers(obj as CommandRecord);

    public override int GetHashCode()
    {
        // A missing value leaves the hash alone; this is a fixed rule, not a matter of taste.
        var hash = 41;
        foreach (var member in CommandMembers.Of(GetType()).InPlace)
        {
            if (member.Get(this) is { } value)
                hash = unchecked((hash * 59) + CommandMembers.Hash(value));
        }

        return hash;
    }

    /// <summary>The body of a request.</summary>
    public static string Serialize(object body) => CommandJson.Write(body, compact);

    protected bool HasSameMembers(CommandRecord? other)
    {
        if (ReferenceEquals(this, other))
            return true;
        return other?.GetType() == GetType()
            && CommandMembers.Of(GetType()).InPlace.All(member => CommandMembers.AreEqual(member.Get(this), member.Get(other)));
    }

    /// <summary>Passes on an argument of a constructor that must not be missing.</summary>
    protected T Needed<T>(T? value, [CallerArgumentExpression(nameof(value))] string name = "") where T : class =>
        value ?? throw new InvalidDataException($"{name} is a required property for {GetType().Name} and cannot be null");
}
