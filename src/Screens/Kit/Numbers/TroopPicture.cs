using SkiaSharp;

namespace Velmora.Screens.Kit;

/// <summary>The picture of a unit at the head of its column.</summary>
public sealed class TroopPicture : Graphic
{
    [Stored] public string Picture { get; set => Set(ref field, value ?? ""); } = "";

    protected override float Overhang => 0;

    protected override void OnAdding()
    {
        base.OnAdding();
        Box.Height = 42;
        var element = Node.GetOrAdd<LayoutElement>();
        (element.PreferredWidth, element.FlexibleWidth) = (0, 1);
    }

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        if (Picture.Length == 0)
            return;
        canvas.ClipRect(area);
        var picture = Engine.Picture.Get(Picture);
        var size = picture.IsTinted ? 30 : 46;
        var top = picture.IsTinted ? area.MidY - size / 2 : area.Top;
        picture.Draw(canvas, SKRect.Create(area.MidX - size / 2, top, size, size), picture.IsTinted ? Palette.SecondText : SKColors.White);
    }
}
