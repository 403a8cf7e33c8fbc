using SkiaSharp;
using Velmora.Framework;

namespace Velmora.Screens.Main;

/// <summary>
/// A dark ground over the whole screen from which one control stands out, and what can be tapped in it most of all. It keeps every
/// press from what lies below; one on its <see cref="Target"/> is told, and so is Enter.
/// </summary>
public sealed class Spotlight : Graphic, IPointerClick, ISubmit, IClickable
{
    private const float Margin = 6;
    private const float Radius = 16;
    private const float Reach = 14;

    private SKRect hole;
    private SKRect brightest;

    public event Action? Clicked;

    /// <summary>A press on something that doesn't answer.</summary>
    public event Action? Missed;

    public bool Interactable { get; set; } = true;

    public bool IsBusy { get; set; }

    /// <summary>Wherever it goes, it stays bright.</summary>
    public Box? Lifted { get; set; }

    /// <summary>What can be tapped.</summary>
    public Box? Target { get; set; }

    /// <summary>Everything stays bright, and still nothing below can be pressed.</summary>
    public bool IsClear { get; set => Set(ref field, value); }

    protected override float Overhang => 0;

    public void OnPointerClick(PointerEvent pointer)
    {
        if (!IsMissing(Target) && Grown(Target.WorldRect, Reach).Contains(pointer.Position))
            Clicked?.Invoke();
        else
            Missed?.Invoke();
    }

    public void OnSubmit()
    {
        if (!IsMissing(Target))
            Clicked?.Invoke();
    }

    protected override void OnLateFrame()
    {
        var now = (HoleFor(Lifted), HoleFor(Target));
        if (now == (hole, brightest))
            return;
        (hole, brightest) = now;
        Changed();
    }

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        if (IsClear)
            return;
        using var ground = new SKPaint { Color = SKColors.Black.WithAlpha(178), IsAntialias = true };
        canvas.Save();
        if (!hole.IsEmpty)
        {
            using var edge = new SKPaint { Color = Kit.Palette.Focus, IsAntialias = true, IsStroke = true, StrokeWidth = 3 };
            canvas.DrawRoundRect(hole, Radius, Radius, edge);
            DrawVeil(canvas);
            canvas.ClipRoundRect(new(hole, Radius), SKClipOperation.Difference, antialias: true);
        }
        canvas.DrawRect(area, ground);
        canvas.Restore();
    }

    /// <summary>Over what stands out, but can't be tapped now.</summary>
    private void DrawVeil(SKCanvas canvas)
    {
        using var veil = new SKPaint { Color = SKColors.Black.WithAlpha(105), IsAntialias = true };
        canvas.Save();
        canvas.ClipRoundRect(new(hole, Radius), antialias: true);
        if (!brightest.IsEmpty)
            canvas.ClipRoundRect(new(brightest, Radius), SKClipOperation.Difference, antialias: true);
        canvas.DrawRect(hole, veil);
        canvas.Restore();
    }

    private SKRect HoleFor(Box? box) => IsMissing(box) || !box.Node.Active ? SKRect.Empty : OnScreen(Grown(box.WorldRect, Margin));

    private static Rect Grown(Rect rect, float by) => new(rect.X - by, rect.Y - by, rect.Width + 2 * by, rect.Height + 2 * by);

    private SKRect OnScreen(Rect rect)
    {
        var own = Box.WorldRect;
        return new(rect.X - own.X, own.Top - rect.Top, rect.Right - own.X, own.Top - rect.Y);
    }
}
