using SkiaSharp;
using Velmora.Engine;

namespace Velmora.Screens.Shell;

/// <summary>A village seen from above, growing dark towards its lower edge, where a title stands.</summary>
public sealed class Backdrop : Graphic
{
    private const float VillageHeight = 470;
    private static readonly SKColor Ink = new(0xFF1A2435);

    public Backdrop() => IsTarget = false;

    /// <summary>Below the village the rest is ink.</summary>
    [Stored]
    public bool IsWhole
    {
        get;
        set
        {
            field = value;
            Changed();
        }
    }

    protected override float Overhang => 0;

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        canvas.ClipRect(area);
        canvas.DrawColor(Ink);
        // The middle of the same picture, whatever is seen of it.
        var village = SKRect.Create(0, IsWhole ? 0 : (area.Height - VillageHeight) / 2, Screen.Width, VillageHeight);
        Baked.Draw(canvas, Baked.Get("login village", village.Size, static (canvas, size, _) => VillageDrawing.Paint(canvas, size)), village.Location);
        var end = IsWhole ? VillageHeight : area.Height;
        using var dusk = SKShader.CreateLinearGradient(new(0, end * 0.25f), new(0, end), [Ink.WithAlpha(0), Ink.WithAlpha(IsWhole ? (byte)255 : (byte)235)], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = dusk, IsDither = true };
        canvas.DrawRect(new(0, 0, area.Right, end), paint);
    }
}
