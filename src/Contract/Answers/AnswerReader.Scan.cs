using System.Runtime.CompilerServices;
using System.Text.Json;

namespace Velmora.Contract;

// Brackets, commas, and where a value ends.
public ref partial struct AnswerReader
{
    /// <summary>Whether the object or list that was just opened is empty.</summary>
    internal bool Closes(char end)
    {
        if (Peek() != end)
            return false;
        at++;
        return true;
    }

    /// <summary>After a value: whether another one follows.</summary>
    internal bool GoesOn(char end)
    {
        var next = Peek();
        if (next != ',' && next != end)
            throw Broken($"a comma or {end}");
        at++;
        return next == ',';
    }

    /// <summary>Records hold records: an answer without end must not take the whole stack.</summary>
    internal void Enter()
    {
        if (++depth > DeepestAnswer)
            throw Broken("less depth");
    }

    internal void Leave() => depth--;

    /// <summary>Passes over a value of any type.</summary>
    internal void Skip()
    {
        var open = 0;
        do
        {
            switch (Peek())
            {
                case (byte)'"':
                    at = EndOfText() + 1;
                    break;
                case (byte)'{' or (byte)'[':
                    open++;
                    at++;
                    break;
                case (byte)'}' or (byte)']':
                    open--;
                    at++;
                    break;
                case (byte)',' or (byte)':' when open > 0:
                    at++;
                    break;
                default:
                    var length = text[at..].IndexOfAny(", \t\r\n:]}\0"u8);
                    at += length > 0 ? length : throw Broken("a value");
                    break;
            }
        }
        while (open > 0);
    }

    internal bool Opens(char bracket, string expected)
    {
        if (Peek() == bracket)
        {
            at++;
            return true;
        }

        Missing<int>(expected);
        return false;
    }

    /// <summary>The first byte of what comes next.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private byte Peek()
    {
        while (text[at] is (byte)' ' or (byte)'\n' or (byte)'\r' or (byte)'\t')
            at++;
        return text[at];
    }

    private bool Word(ReadOnlySpan<byte> word)
    {
        Peek();
        if (!text[at..].StartsWith(word))
            return false;
        at += word.Length;
        return true;
    }

    private readonly int EndOfText()
    {
        for (var end = at + 1; ; end++)
        {
            end += Math.Max(text[end..].IndexOfAny((byte)'"', (byte)'\\', (byte)0), 0);
            switch (text[end])
            {
                case (byte)'"':
                    return end;
                case (byte)'\\' when text[end + 1] != 0:
                    end++;
                    break;
                default:
                    throw Broken("the end of a text");
            }
        }
    }

    private readonly JsonException Broken(string expected) => new($"The answer is no JSON: at byte {at} there should be {expected}.");
}
