using System.Diagnostics;

namespace DODezade.Utilities;

/// <summary>
/// Shows the children of its node as one picture, drawn some time after the watched value has changed. Children that move or are
/// pressed belong into <see cref="skippedObjects"/>. Pays for panels of many parts that rarely change.
/// </summary>
public sealed class ReplaceWithStaticTexture : InjectableViewModel
{
    private readonly List<Node> bakedObjects = [];
    private ServerObject? oldObserve;
    private Image? shown;
    private LayoutElement? kept;
    private StillPicture? picture;

    [ObservableValue, InjectableValue]
    public object? changeWatcher
    {
        get;
        set
        {
            if (Set(ref field, value))
                OnInjectedValueChanged();
        }
    }

    [Stored] public List<Node> skippedObjects { get; set; } = [];

    /// <summary>In seconds.</summary>
    [Stored] public float delayToBake { get; set; }

    /// <summary>A server object that is watched counts as changed whenever anything in it is.</summary>
    [Stored] public bool observeInjectedValue { get; set; }

    public override void OnInjectedValueChanged()
    {
        StopObserving(oldObserve);
        oldObserve = null;
        RepeatedCallHelper.StopRepeatedCalling(Bake);
        RepeatedCallHelper.CallDelayed(Bake, (double)delayToBake, Node);
        if (!observeInjectedValue || changeWatcher is not ServerObject watched)
            return;
        oldObserve = watched;
        ObserveWhole(watched, OnInjectedValueChanged, deepObserve: true, instantlyCallWhenFilled: false);
    }

    /// <summary>The children themselves are back, with what is true now.</summary>
    public void Revert()
    {
        foreach (var child in bakedObjects.Where(static child => !Node.IsMissing(child)))
        {
            child.SetActive(true);
            Databinding.ReInitializeAllUnder(child);
        }

        bakedObjects.Clear();
        shown?.Node.SetActive(false);
        kept?.Enabled = false;
        picture?.Dispose();
        picture = null;
    }

    public void Bake()
    {
        Revert();
        var begun = Stopwatch.GetTimestamp();
        if (Node.Get<Box>() is not { } box || Node.GetInParents<Canvas>() is null)
            return;
        bakedObjects.AddRange(Node.Children.Where(child => child.ActiveSelf && child != shown?.Node && !skippedObjects.Contains(child)));
        var size = box.Size;
        picture = StillPicture.Of(box, bakedObjects);
        Show(picture, size);
        foreach (var child in bakedObjects)
            child.SetActive(false);
        Log.Info($"Took {(long)Stopwatch.GetElapsedTime(begun).TotalMilliseconds}ms to bake canvas");
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        picture?.Dispose();
    }

    private void Show(StillPicture baked, System.Numerics.Vector2 size)
    {
        if (shown is null)
        {
            shown = new Node("still", Node) { SiblingIndex = 0 }.Add<Image>();
            shown.IsTarget = false;
            shown.Fit = PictureFit.Stretch;
            shown.Node.Add<LayoutElement>().Ignore = true;
            kept = Node.Add<LayoutElement>();
            kept.Priority = int.MaxValue;
        }

        shown.Picture = baked;
        shown.Node.SetActive(true);
        // Without its children the panel would close up.
        (kept!.PreferredWidth, kept.PreferredHeight, kept.Enabled) = (size.X, size.Y, true);
    }
}
