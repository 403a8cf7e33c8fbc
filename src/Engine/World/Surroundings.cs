using SkiaSharp;

namespace Velmora.Engine;

/// <summary>
/// What lies behind and before one graphic that stirs all day, as pixels: so smoke costs no more than itself, however full the
/// village is.
/// </summary>
internal sealed class Surroundings
{
    private SKRectI part;
    private SKImage? behind, before;
    private int known;

    public bool IsKept => behind is not null;

    /// <summary>Whether this state of the world was asked for before: what changes all the time isn't worth keeping.</summary>
    public bool IsKnown(int state)
    {
        if (known == state)
            return true;
        known = state;
        Forget();
        return false;
    }

    public void Forget()
    {
        behind?.Dispose();
        before?.Dispose();
        behind = before = null;
    }

    public void Keep(SKRectI area, Action<SKCanvas> paintBehind, Action<SKCanvas> paintBefore)
    {
        part = area;
        behind = Paint(paintBehind, Screen.Background);
        before = Paint(paintBefore, SKColors.Transparent);
    }

    public void Draw(SKCanvas surface, Action draw)
    {
        surface.Save();
        surface.ResetMatrix();
        surface.ClipRect(part);
        surface.DrawImage(behind, part.Left, part.Top, SKSamplingOptions.Default);
        draw();
        surface.ResetMatrix();
        surface.DrawImage(before, part.Left, part.Top, SKSamplingOptions.Default);
        surface.Restore();
    }

    private SKImage Paint(Action<SKCanvas> paint, SKColor ground)
    {
        // Whoever paints sets places on the whole surface, and a record can be moved.
        using var recorder = new SKPictureRecorder();
        paint(recorder.BeginRecording(part));
        using var record = recorder.EndRecording();
        using var target = SKSurface.Create(new SKImageInfo(part.Width, part.Height, SKImageInfo.PlatformColorType, SKAlphaType.Premul));
        target.Canvas.Clear(ground);
        target.Canvas.DrawPicture(record, -part.Left, -part.Top);
        return target.Snapshot();
    }
}
