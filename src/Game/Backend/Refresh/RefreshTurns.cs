namespace DODezade.Utilities;

/// <summary>
/// When what has become old is asked for again: at once while somebody may be looking, else seldom, and all at the same moment. On a
/// phone each moment wakes the radio.
/// </summary>
internal sealed class RefreshTurns
{
    private const int SecondsUnwatched = 30;

    private int last;

    public bool IsNow
    {
        get
        {
            var turn = GameHelper.GetTimestamp() / SecondsUnwatched;
            if (turn == last && !Device.IsWatched)
                return false;
            last = turn;
            return true;
        }
    }
}
