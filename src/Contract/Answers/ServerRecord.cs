using System.Buffers;
using System.Text;

namespace Velmora.Contract;

/// <summary>What one object of an answer said. Everything is absent until the answer brings it.</summary>
public abstract class ServerRecord
{
    /// <summary>Hears of every value that could not be read: a message, and the name of the record. Usable from any thread.</summary>
    public static Action<string, string>? Unreadable { get; set; }

    /// <summary>The kind that the server names, where a field can hold several kinds.</summary>
    public virtual string? TypeName => null;

    protected abstract MemberNames Members { get; }

    /// <summary>Reads the value of one member, given by its number among <see cref="Members"/>.</summary>
    protected abstract void Read(int member, ref AnswerReader answer);

    /// <summary>Fills the record from a JSON object. A value that makes no sense is reported and stays absent; broken JSON throws.</summary>
    public void Read(string json) => Decode(json, static (ref AnswerReader answer, ServerRecord record) =>
    {
        if (answer.Opens('{', "an object"))
            record.Read(ref answer);
    }, this);

    /// <summary>Reads a JSON list; <c>null</c> in it stays a missing entry.</summary>
    /// <param name="json">The text of the list.</param>
    /// <param name="make">Makes an empty record, for the kind that the server names where there are several.</param>
    /// <param name="hasKinds">Whether there are several.</param>
    public static List<ServerRecord?> ReadList(string json, Func<string?, ServerRecord> make, bool hasKinds)
    {
        List<ServerRecord?> list = [];
        Decode(json, (ref AnswerReader answer, List<ServerRecord?> into) => answer.ReadList(into, make, hasKinds), list);
        return list;
    }

    /// <summary>Reads an object whose opening brace has just been read.</summary>
    internal void Read(ref AnswerReader answer)
    {
        answer.Enter();
        var names = Members;
        var expected = 0;
        for (var more = !answer.Closes('}'); more; more = answer.GoesOn('}'))
        {
            var member = answer.Member(names, expected);
            if (member < 0)
            {
                answer.Skip();
                continue;
            }

            answer.ReadsName = names.HoldsName(member);
            Read(member, ref answer);
            if (answer.TakeFault(out var fault))
                OnError(fault.Path, fault.Text);
            expected = member + 1;
        }

        answer.Leave();
    }

    /// <summary>A value made no sense; the others are read all the same.</summary>
    protected void OnError(string path, string error) =>
        Unreadable?.Invoke($"There were errors when parsing the GraphQL response at {path}:\n{error}", GetType().Name);

    private delegate void Decoding<T>(ref AnswerReader answer, T state);

    private static void Decode<T>(string json, Decoding<T> decode, T state)
    {
        var buffer = ArrayPool<byte>.Shared.Rent(Encoding.UTF8.GetByteCount(json) + 1);
        try
        {
            var length = Encoding.UTF8.GetBytes(json, buffer);
            buffer[length] = 0;
            var answer = new AnswerReader(buffer.AsSpan(0, length + 1));
            decode(ref answer, state);
        }
        finally
        {
            ArrayPool<byte>.Shared.Return(buffer);
        }
    }
}
