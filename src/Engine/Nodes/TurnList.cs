namespace Velmora.Engine;

/// <summary>
/// Behaviours in the order of their turns. Those that come during a pass have their first turn in the next one;
/// those that leave during a pass leave a gap until it is over.
/// </summary>
internal sealed class TurnList
{
    private readonly List<(Behaviour? Behaviour, int Order)> entries = [];
    private readonly List<(Behaviour Behaviour, int Order)> coming = [];
    private readonly Dictionary<Behaviour, int> members = [];
    private bool passing;
    private bool hasGaps;

    public Behaviour? this[int index] => entries[index].Behaviour;

    /// <summary>How many have a turn in the pass that this begins, or goes on with.</summary>
    public int Begin()
    {
        passing = true;
        return entries.Count;
    }

    public void End()
    {
        passing = false;
        if (hasGaps)
            entries.RemoveAll(static entry => entry.Behaviour is null);
        hasGaps = false;
        foreach (var (behaviour, order) in coming)
            Insert(behaviour, order);
        coming.Clear();
    }

    public void Add(Behaviour behaviour, int order)
    {
        if (!members.TryAdd(behaviour, order))
            return;
        if (passing)
            coming.Add((behaviour, order));
        else
            Insert(behaviour, order);
    }

    public void Remove(Behaviour behaviour)
    {
        if (!members.Remove(behaviour))
            return;
        if (passing)
        {
            coming.RemoveAll(entry => ReferenceEquals(entry.Behaviour, behaviour));
            var index = entries.FindIndex(entry => ReferenceEquals(entry.Behaviour, behaviour));
            if (index >= 0)
                entries[index] = (null, entries[index].Order);
            hasGaps = true;
        }
        else
            entries.RemoveAll(entry => ReferenceEquals(entry.Behaviour, behaviour));
    }

    public void Clear()
    {
        entries.Clear();
        coming.Clear();
        members.Clear();
        passing = hasGaps = false;
    }

    private void Insert(Behaviour behaviour, int order)
    {
        var index = entries.Count;
        while (index > 0 && entries[index - 1].Order > order)
            index--;
        entries.Insert(index, (behaviour, order));
    }
}
