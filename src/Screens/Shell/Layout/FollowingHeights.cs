namespace DODezade.Utilities;

/// <summary>Asks for the height of another box, between the least one of its own and a greatest one.</summary>
public sealed class LayoutElementHeightScaler : Behaviour
{
    private const float Noticed = 0.01f;

    private float previousHeight;

    [Stored] public Box? rectToObserve { get; set; }

    /// <summary>0 for none.</summary>
    [Stored] public float maxHeight { get; set; }

    protected override void OnAdding() => Node.GetOrAdd<LayoutElement>();

    protected override void OnFrame()
    {
        if (rectToObserve is not { } observed || MathF.Abs(observed.Height - previousHeight) < Noticed)
            return;
        previousHeight = observed.Height;
        var element = Sibling<LayoutElement>();
        var height = MathF.Max(previousHeight, element.MinHeight);
        element.PreferredHeight = maxHeight > 0 ? MathF.Min(height, maxHeight) : height;
    }
}

/// <summary>As high as the scroll view that it lies in: one page of it.</summary>
public sealed class PreferredHeightToScrollViewHeight : Behaviour
{
    private Box? scrollView;
    private float oldHeight;

    protected override void OnAdding() => Node.GetOrAdd<LayoutElement>();

    protected override void OnCreated()
    {
        scrollView = Node.GetInParents<ScrollView>()?.Node.Get<Box>();
        if (scrollView is not null)
            return;
        LogsHelper.LogError("Could not find ScrollRect in parent. Destroying self!", nameof(PreferredHeightToScrollViewHeight));
        Destroy();
    }

    protected override void OnFrame()
    {
        if (scrollView is null || scrollView.Height == oldHeight)
            return;
        oldHeight = scrollView.Height;
        Sibling<LayoutElement>().PreferredHeight = oldHeight;
    }
}

/// <summary>As many times as wide as its parent as it has children: the content of a pager.</summary>
public sealed class ContentResizer : Behaviour
{
    protected override void OnCreated()
    {
        var box = Node.Get<Box>()!;
        box.AnchorMax = box.AnchorMax with { X = Node.Children.Count };
        Destroy();
    }
}

/// <summary>Scrolls to the top whenever it appears.</summary>
public sealed class ScrollRectResetter : Behaviour
{
    public void Reset() => Sibling<ScrollView>().Position = 1;

    protected override void OnEnabled() => Reset();
}
