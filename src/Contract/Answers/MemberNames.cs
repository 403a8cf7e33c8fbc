using System.Text;

namespace Velmora.Contract;

/// <summary>The names that a record is read by, in the order in which an answer brings them.</summary>
public sealed class MemberNames(params string[] names)
{
    private readonly byte[][] encoded = Array.ConvertAll(names, Encoding.UTF8.GetBytes);

    /// <summary>The number of a member, or -1. Answers keep the order, so the member expected next is nearly always the one.</summary>
    public int Find(ReadOnlySpan<byte> name, int expected)
    {
        if ((uint)expected < (uint)encoded.Length && name.SequenceEqual(encoded[expected]))
            return expected;
        for (var index = 0; index < encoded.Length; index++)
        {
            if (name.SequenceEqual(encoded[index]))
                return index;
        }

        return -1;
    }
}
