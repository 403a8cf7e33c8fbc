using System.Numerics;
using SkiaSharp;

namespace Velmora.Engine;

/// <summary>What a part of a canvas looked like at some moment: it can still fade or fly away when that part is gone.</summary>
public sealed class Still : Graphic
{
    private SKPicture? picture;
    private Matrix3x2 toCanvas;

    public Still() => IsTarget = false;

    protected internal override float Overhang => 0;

    /// <summary>Remembers a node with all below it, and shows it at the same place, on top of the same canvas.</summary>
    public static Still Of(Node node)
    {
        Screen.Layout();
        var canvas = node.GetInParents<Canvas>()!.Root.Node;
        using var recorder = new SKPictureRecorder();
        Painter.Paint(recorder.BeginRecording(Screen.Area), node, Painter.WorldPlaceOf(node.Parent) * Screen.View, Screen.Area, Screen.Area);

        var still = new Node("still", canvas).Add<Still>();
        still.picture = recorder.EndRecording();
        Matrix3x2.Invert(Screen.View, out still.toCanvas);
        still.Changed();
        return still;
    }

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        // The view counts from the lower left corner, drawing from the upper left one.
        canvas.Translate(0, area.Height);
        canvas.Concat(Painter.ToSkia(toCanvas));
        canvas.DrawPicture(picture);
    }

    protected internal override void OnDestroyed()
    {
        base.OnDestroyed();
        picture?.Dispose();
    }
}
