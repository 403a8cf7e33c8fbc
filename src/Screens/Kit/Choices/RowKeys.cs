namespace Velmora.Screens.Kit;

/// <summary>Up and down go from row to row of the list around which it stands, and Enter opens one. Before the first and behind the last the page scrolls.</summary>
public sealed class RowKeys : Behaviour, IKeys, IRowKeys
{
    /// <summary>Where the keys led last: rows are made anew, also while the player reads what he opened there.</summary>
    private int last = -1;

    private ScrollView? Page => Node.GetInParents<ScrollView>();

    void IRowKeys.OnRowKey(KeyEvent key) => OnKey(key);

    public void OnKey(KeyEvent key)
    {
        if (key.Key is not (Key.Up or Key.Down))
            return;
        var rows = Node.GetInChildren<ListRow>().Where(static row => row is { IsRunning: true } and IFocusable { CanFocus: true }).ToList();
        var now = rows.FindIndex(static row => Focus.Current is { } place && (place == row.Node || place.GetInParents<ListRow>() == row));
        if (now < 0 && Focus.Current is null && last < rows.Count)
            now = last;
        // Whoever comes from elsewhere begins at what he sees.
        var next = key.Key == Key.Up ? now - 1 : now >= 0 ? now + 1 : rows.FindIndex(IsSeen);
        if (next < 0 || next >= rows.Count)
            return;
        key.Used = true;
        last = next;
        Focus.Set(rows[next].Node, byKeyboard: true);
        Page?.Reveal(rows[next].Box);
    }

    protected override void OnDisabled() => last = -1;

    private bool IsSeen(ListRow row) => Page?.Sibling<Box>().WorldRect is not { } view || view.Contains(row.Box.WorldRect.Center);
}
