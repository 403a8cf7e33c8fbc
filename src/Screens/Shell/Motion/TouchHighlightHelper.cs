using System.Numerics;

namespace DODezade.UIComponents;

/// <summary>Shows a light under every finger that comes down.</summary>
public sealed class TouchHighlightHelper : Behaviour
{
    [Stored] public ViewBlueprint highlightBlueprint { get; set; } = new("touch-light");

    /// <summary>Where the lights are shown; without one, the canvas around this node.</summary>
    [Stored] public Canvas? canvasParent { get; set; }

    /// <summary>The light can be stopped when the finger turns out to do something else.</summary>
    public TouchHighlight? Play(Vector2 position)
    {
        if ((canvasParent ?? Node.GetInParents<Canvas>()) is not { } canvas)
            return null;
        var light = highlightBlueprint.Make(canvas.Node).Get<TouchHighlight>()!;
        light.PlayHighlight(position, canvas);
        return light;
    }

    protected override void OnFrame()
    {
        foreach (var touch in InputState.Touches)
        {
            if (touch.Began)
                Play(touch.Position);
        }
    }
}
