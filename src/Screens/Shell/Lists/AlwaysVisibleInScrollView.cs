namespace DODezade.UIComponents;

/// <summary>Brings its node into sight when the list it stands in opens: the entry that is chosen.</summary>
public sealed class AlwaysVisibleInScrollView : Behaviour
{
    /// <summary>So long the rows of a list may come one after the other.</summary>
    private const int Frames = 8;

    private int left;

    public bool IsWanted
    {
        get;
        set
        {
            if (value && !field)
                left = Frames;
            field = value;
        }
    }

    protected override void OnEnabled() => left = IsWanted ? Frames : 0;

    protected override void OnLateFrame()
    {
        if (left == 0)
            return;
        left--;
        Node.GetInParents<ScrollView>()?.Reveal(Sibling<Box>());
    }
}
