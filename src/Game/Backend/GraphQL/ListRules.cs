using RADadedudev.GraphQL;
using Velmora.Contract;

namespace Velmora.Game.Backend.GraphQL;

/// <summary>When an element of a list can stay, and what takes its place if not.</summary>
internal interface IListRule<T, TAnswer>
{
    bool IsSame(T held, TAnswer answer);

    T Make(TAnswer answer);
}

/// <summary>Numbers and members of enumerations; a missing one reads as 0.</summary>
internal readonly struct ValueRule<T> : IListRule<T, T?> where T : struct
{
    public bool IsSame(T held, T? answer) => EqualityComparer<T>.Default.Equals(held, answer.GetValueOrDefault());

    public T Make(T? answer) => answer.GetValueOrDefault();
}

internal readonly struct TextRule : IListRule<string, string?>
{
    public bool IsSame(string held, string? answer) => held == answer;

    public string Make(string? answer) => answer!;
}

internal readonly struct ObjectRule<T, TRecord>(int query, Func<TRecord, T?> make) : IListRule<T, TRecord?>
    where T : GraphQLServerObject where TRecord : ServerRecord
{
    public bool IsSame(T? held, TRecord? answer) => held is null ? answer is null : held.EqualToDTO(answer, query);

    public T Make(TRecord? answer)
    {
        if (answer is null || make(answer) is not { } made)
            return null!;
        made.CopyValuesFromDTO(answer, query, beSilent: false);
        return made;
    }
}

/// <summary>A list in a list: it has no identity by which it could stay.</summary>
internal readonly struct InnerListRule<T, TRecord>(ObjectRule<T, TRecord> inner) : IListRule<GraphQLObservableList<T>, List<TRecord?>?>
    where T : GraphQLServerObject where TRecord : ServerRecord
{
    public bool IsSame(GraphQLObservableList<T> held, List<TRecord?>? answer) => false;

    public GraphQLObservableList<T> Make(List<TRecord?>? answer)
    {
        var list = new GraphQLObservableList<T>();
        list.Merge(answer ?? [], inner);
        return list;
    }
}
