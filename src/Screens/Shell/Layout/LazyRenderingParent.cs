/*
 * Decides which registered rows are in sight and tells each of them how many of its corners are.
 * Scrolling checks at once, while enabling and registering ask for a check in the next frame,
 * repeated until the scroll view has stopped moving. Each check widens the visible area by Margin
 * and passes it to Update, which goes through the rows and calls back when the first or last one
 * has newly appeared. Rows that come or go during that pass wait in two side sets, as the main set
 * must not change while it is looped over.
 */
namespace DODezade.Utilities;

/// <summary>Beside a scroll view: rows below it with a <see cref="LazyRenderingObject"/> hold their content only near the part that is seen.</summary>
public sealed class LazyRenderingParent : Behaviour
{
    /// <summary>Content is there a little before it comes into view.</summary>
    private const float Margin = 24;

    private readonly HashSet<LazyRenderingObject> children = [];
    private readonly HashSet<LazyRenderingObject> childrenToAdd = [];
    private readonly HashSet<LazyRenderingObject> childrenToRemove = [];
    private bool requestedNextFrameCheck;
    private bool duringUpdate;
    private bool isAtRest;
    private Rect lastSeen;

    /// <summary>The last row has just come into view.</summary>
    public Action? lastElementVisibleCallback { get; set; }

    public Action? firstElementVisibleCallback { get; set; }

    public void Register(LazyRenderingObject row)
    {
        (duringUpdate ? childrenToAdd : children).Add(row);
        CheckAfterOneFrame();
    }

    public void Unregister(LazyRenderingObject row)
    {
        // A row that was only waiting to be added is simply forgotten; one from the main set is
        // noted for removal after the loop.
        if (!duringUpdate)
            children.Remove(row);
        else if (!childrenToAdd.Remove(row))
            childrenToRemove.Add(row);
    }

    public void CheckAfterOneFrame()
    {
        if (requestedNextFrameCheck)
            return;
        requestedNextFrameCheck = true;
        GameHelper.PleaseCallNextFrame(CheckVisibility);
    }

    public void CheckVisibility()
    {
        // Cleared before the early return, so that a disabled view can ask again once it is
        // enabled.
        requestedNextFrameCheck = false;
        if (IsDestroyed || !IsRunning)
            return;
        var seen = Node.Get<Box>()!.WorldRect;
        var isSeen = seen is { Width: >= 20, Right: >= 0, Top: >= 0 };
        // A view of 300 × 500 at 0, 0 is checked as 348 × 548 at -24, -24.
        if (isSeen)
            Update(new(seen.X - Margin, seen.Y - Margin, seen.Width + 2 * Margin, seen.Height + 2 * Margin));
        // Until then its window is growing, or on its way.
        isAtRest |= isSeen && seen == lastSeen;
        // Two checks in a row with the same place mean rest: after places A, B, B the third check
        // is the last that asks for another.
        lastSeen = seen;
        if (!isAtRest)
            CheckAfterOneFrame();
    }

    protected override void OnEnabled()
    {
        Sibling<ScrollView>().PositionChanged += Scrolled;
        isAtRest = false;
        CheckAfterOneFrame();
    }

    protected override void OnDisabled()
    {
        if (TrySibling<ScrollView>(out var view))
            view.PositionChanged -= Scrolled;
    }

    private void Scrolled(float position) => CheckVisibility();

    private void Update(Rect seen)
    {
        duringUpdate = true;
        var (lowest, highest) = (float.MaxValue, float.MinValue);
        var (isLastNew, isFirstNew) = (false, false);
        foreach (var row in children)
        {
            if (IsMissing(row) || !row.Node.Active)
                continue;
            var (corners, place) = row.Node.Get<Box>()!.GetScreenSpaceIntersection(seen);
            // True only in the pass that makes the row visible, so a row that stays in sight does
            // not call back again.
            var isNew = row.UpdateVisibleCorners(place is { Width: 0, Height: 0 } ? 0 : corners) && row.isVisible;
            // Y grows upwards, so the last row has the smallest. If a new row at 300 is followed
            // by an old one at 100, the flag ends as false.
            if (place.Y < lowest)
                (lowest, isLastNew) = (place.Y, isNew);
            if (place.Top > highest)
                (highest, isFirstNew) = (place.Top, isNew);
        }

        if (isLastNew)
            lastElementVisibleCallback?.Invoke();
        if (isFirstNew)
            firstElementVisibleCallback?.Invoke();
        // Only now, after the callbacks, so that rows they add are queued too and merged below.
        duringUpdate = false;
        children.UnionWith(childrenToAdd);
        children.ExceptWith(childrenToRemove);
        childrenToAdd.Clear();
        childrenToRemove.Clear();
    }
}
