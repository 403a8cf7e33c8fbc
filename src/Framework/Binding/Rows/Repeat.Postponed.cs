using Velmora.Engine;

namespace RADadedudev;

// A window that opens resets its lists and is then filled, often in several steps. Rows for the steps between are never seen.
public partial class Repeat
{
    private static readonly Queue<Repeat> Postponed = [];
    private static int postponements;

    private bool isPostponed;

    /// <summary>Until the result is disposed of, no list makes rows; then each one that changed does so once, for how it is by then.</summary>
    public static Postponement PostponeRows()
    {
        postponements++;
        return default;
    }

    private bool TryPostpone()
    {
        if (postponements == 0)
            return false;
        if (!isPostponed)
            Postponed.Enqueue(this);
        return isPostponed = true;
    }

    /// <summary>Of several inside each other, the end of the outermost counts.</summary>
    public readonly ref struct Postponement : IDisposable
    {
        public void Dispose()
        {
            postponements--;
            while (postponements == 0 && Postponed.TryDequeue(out var repeat))
            {
                repeat.isPostponed = false;
                if (!repeat.IsDestroyed)
                    Guard.Run(repeat.reRender, repeat);
            }
        }
    }
}
