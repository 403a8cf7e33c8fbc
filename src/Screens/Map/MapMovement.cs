using System.Numerics;
using DODezade.Map;
using SkiaSharp;

namespace Velmora.Screens.Map;

/// <summary>A sign of the player's troops. Its light halo comes and goes.</summary>
public sealed class MapMovement : WorldGraphic
{
    private const float SecondsUntilBright = 0.5f;
    private const int Steps = 5;

    /// <summary>Beside the other signs of a cell it is the one that the player looks for.</summary>
    private const float SizeAmongOthers = 2;

    private CellSprite shown;
    private int step;

    public override Vector2 Extent => new(shown.Scale * (shown.Scale < 1 ? SizeAmongOthers : 1));

    public void Show(CellSprite? sprite)
    {
        Enabled = sprite is not null;
        shown = sprite ?? shown;
        Order = shown.Order;
        Changed();
    }

    protected override void OnFrame()
    {
        var share = (float)(Clock.GameTime / SecondsUntilBright % 2);
        var now = (int)MathF.Round((share > 1 ? 2 - share : share) * Steps);
        if (now == step || !Device.IsWatched)
            return;
        step = now;
        Stirred();
    }

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        Picture.Find(shown.Name)?.Draw(canvas, area, SKColors.White);
        Picture.Find(shown.Name.Replace('1', '2'))?.Draw(canvas, area, SKColors.White.WithAlpha((byte)(255 * step / Steps)));
    }
}
