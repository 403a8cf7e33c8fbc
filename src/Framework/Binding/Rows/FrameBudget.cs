using Velmora.Engine;

namespace Velmora.Framework;

/// <summary>The time that a component has used in the current frame, from its first work on.</summary>
internal sealed class FrameBudget
{
    private int frame = -1;
    private double start;

    public void Begin()
    {
        if (frame == Clock.FrameCount)
            return;
        frame = Clock.FrameCount;
        start = Clock.Precise;
    }

    /// <summary>0 or less is no limit.</summary>
    public bool IsSpent(int milliseconds) => milliseconds > 0 && (Clock.Precise - start) * 1000 > milliseconds;
}
