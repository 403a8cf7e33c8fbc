using Velmora.Engine;

namespace RADadedudev;

/// <summary>Keeps a line a given number of surface pixels thick, however large the canvas is shown.</summary>
public sealed class LineScaler : Behaviour
{
    public enum Direction
    {
        Horizontal,
        Vertical,
    }

    /// <summary>The way in which the thickness counts: a vertical one is a height.</summary>
    [Stored] public Direction direction { get; set; } = Direction.Vertical;

    /// <summary>The thickness in surface pixels.</summary>
    [Stored] public float multiplyBy { get; set; } = 1;

    protected override void OnEnabled()
    {
        Screen.Resized += UpdateLineThickness;
        UpdateLineThickness();
    }

    protected override void OnDisabled() => Screen.Resized -= UpdateLineThickness;

    public void UpdateLineThickness()
    {
        var thickness = multiplyBy / Screen.Scale;
        var isHeight = direction == Direction.Vertical;
        Node.GetOrAdd<Box>().SizeDelta = isHeight ? new(1, thickness) : new(thickness, 1);
        if (Node.Get<LayoutElement>() is not { } layout)
            return;
        if (isHeight && layout.PreferredHeight > 0)
            layout.PreferredHeight = thickness;
        else if (!isHeight && layout.PreferredWidth > 0)
            layout.PreferredWidth = thickness;
    }
}
