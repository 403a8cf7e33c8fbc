using Velmora.Contract;
using Velmora.Game.Backend.GraphQL;

namespace RADadedudev.GraphQL;

/// <summary>A list inside a server object. After each answer it knows what came and what went.</summary>
public class GraphQLObservableList<T> : ObservableList<T>
{
    public List<T> AddedElements => field ??= [];

    public List<T> RemovedElements => field ??= [];

    /// <summary>Numbers and names of members as queries write them; of objects only their keys.</summary>
    public override string ToString() => $"[{string.Join(",", this.Select(static element => element is ServerObject thing ? thing.ToString() : WireText.Of(element)))}]";

    /// <summary>
    /// Takes over an answer by place. An element that holds what the answer says stays as it is; any other makes way for a new one.
    /// True when anything came or went.
    /// </summary>
    internal bool Merge<TAnswer, TRule>(List<TAnswer> answer, TRule rule) where TRule : struct, IListRule<T, TAnswer>
    {
        AddedElements.Clear();
        RemovedElements.Clear();
        for (var index = Count - 1; index >= 0; index--)
        {
            var held = this[index];
            if (index >= answer.Count)
            {
                RemovedElements.Add(held);
                RemoveAt(index);
            }
            else if (!rule.IsSame(held, answer[index]))
            {
                RemovedElements.Add(held);
                this[index] = rule.Make(answer[index]);
                AddedElements.Add(this[index]);
            }
        }

        if (Count < answer.Count)
        {
            EnsureCapacity(answer.Count);
            AddedElements.EnsureCapacity(answer.Count - Count);
        }

        for (var index = Count; index < answer.Count; index++)
        {
            var made = rule.Make(answer[index]);
            Add(made);
            AddedElements.Add(made);
        }

        return AddedElements.Count > 0 || RemovedElements.Count > 0;
    }

    internal bool Holds<TAnswer, TRule>(List<TAnswer> answer, TRule rule) where TRule : struct, IListRule<T, TAnswer>
    {
        if (Count != answer.Count)
            return false;
        for (var index = 0; index < Count; index++)
        {
            if (!rule.IsSame(this[index], answer[index]))
                return false;
        }

        return true;
    }
}

/// <summary>Merging of the kinds of lists that server objects have.</summary>
public static class GraphQLObservableListExtensions
{
    public static bool Merge<T>(this GraphQLObservableList<T> list, List<T?> values) where T : struct => list.Merge(values, default(ValueRule<T>));

    public static bool Merge(this GraphQLObservableList<string> list, List<string?> texts) => list.Merge(texts, default(TextRule));

    /// <param name="make">The object that a record becomes: a new one, or one that others refer to as well.</param>
    public static bool Merge<T, TRecord>(this GraphQLObservableList<T> list, List<TRecord?> records, int query, Func<TRecord, T?> make)
        where T : GraphQLServerObject where TRecord : ServerRecord => list.Merge(records, new ObjectRule<T, TRecord>(query, make));
}
