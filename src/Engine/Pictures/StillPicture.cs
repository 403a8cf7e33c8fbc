using System.Numerics;
using SkiaSharp;

namespace Velmora.Engine;

/// <summary>Parts of a canvas as one picture of the size of the node that they belong to.</summary>
public sealed class StillPicture : Picture, IDisposable
{
    private static readonly SKRect Everywhere = new(-100_000, -100_000, 100_000, 100_000);

    private readonly SKPicture drawing;
    private readonly Matrix3x2 toPicture;

    private StillPicture(SKPicture drawing, Matrix3x2 toPicture, SKSize size) => (this.drawing, this.toPicture, Size) = (drawing, toPicture, size);

    public override SKSize Size { get; }

    public static StillPicture Of(Box whole, IEnumerable<Node> parts)
    {
        ArgumentNullException.ThrowIfNull(whole);
        ArgumentNullException.ThrowIfNull(parts);
        Screen.Layout();
        using var recorder = new SKPictureRecorder();
        var canvas = recorder.BeginRecording(Everywhere);
        foreach (var part in parts)
            Painter.Paint(canvas, part, Painter.WorldPlaceOf(part.Parent) * Screen.View, Everywhere, Everywhere);
        Matrix3x2.Invert(Screen.View, out var toCanvas);
        // The view counts from the lower left corner of the screen, the picture from its own upper left one.
        var place = whole.WorldRect;
        return new(recorder.EndRecording(), toCanvas * Matrix3x2.CreateTranslation(-place.X, place.Top), new(place.Width, place.Height));
    }

    public override void Paint(SKCanvas canvas, SKRect target, SKColor color)
    {
        using var paint = new SKPaint { Color = color };
        canvas.Save();
        canvas.Translate(target.Left, target.Top);
        canvas.Scale(target.Width / Size.Width, target.Height / Size.Height);
        canvas.Concat(Painter.ToSkia(toPicture));
        canvas.DrawPicture(drawing, paint);
        canvas.Restore();
    }

    public void Dispose() => drawing.Dispose();
}
