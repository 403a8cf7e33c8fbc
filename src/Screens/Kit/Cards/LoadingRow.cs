using SkiaSharp;

namespace Velmora.Screens.Kit;

/// <summary>The shape of a row that is still on its way. It stands still: what moves draws the eye.</summary>
public sealed class LoadingRow : Graphic
{
    private static readonly SKColor Shape = new(0xFFE6D9BE);

    /// <summary>Which row of the list it stands for, so that not all are alike.</summary>
    [Stored] public int Number { get; set; }

    protected override float Overhang => 18;

    protected override void OnAdding()
    {
        base.OnAdding();
        Box.Height = 78;
    }

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        CardKind.Plain.Look(14).Draw(canvas, area);
        if (Screen.IsRightToLeft)
            canvas.Scale(-1, 1, area.MidX, 0);
        using var paint = new SKPaint { Color = Shape, IsAntialias = true };
        canvas.DrawCircle(38, area.MidY, 25, paint);
        var share = Number % 2 == 0 ? 1 : 0.78f;
        DrawLine(75, 18, 210 * share);
        DrawLine(75, 44, 300 * share);
        DrawLine(area.Width - 75, 31, 62);

        void DrawLine(float x, float y, float width) => canvas.DrawRoundRect(SKRect.Create(x, y, width, 16), 8, 8, paint);
    }
}
