using SkiaSharp;

namespace Velmora.Screens.Kit;

/// <summary>The line after a title, which runs out towards the edge.</summary>
public sealed class FadeLine : Graphic
{
    protected override float Overhang => 0;

    protected override void OnAdding()
    {
        base.OnAdding();
        Box.Height = 2;
        Node.GetOrAdd<LayoutElement>().FlexibleWidth = 1;
    }

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        // The opaque end lies where reading begins: at area.Right when the screen runs from right
        // to left, otherwise at area.Left.
        var (from, to) = Screen.IsRightToLeft ? (area.Right, area.Left) : (area.Left, area.Right);
        using var shader = SKShader.CreateLinearGradient(new(from, 0), new(to, 0), [Palette.CardLip, Palette.CardLip.WithAlpha(0)], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = shader };
        canvas.DrawRect(area, paint);
    }
}
