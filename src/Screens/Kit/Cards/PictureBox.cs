using SkiaSharp;
using Velmora.Engine;

namespace Velmora.Screens.Kit;

/// <summary>A building or village on its meadow, cut by the frame; from 60 units on, below that a seal shows it better.</summary>
public sealed class PictureBox : Graphic
{
    [Stored] public string Picture { get; set => Set(ref field, value ?? ""); } = "";

    /// <summary>A building in a row stands on paler ground than a village.</summary>
    [Stored]
    public bool Building
    {
        get;
        set
        {
            field = value;
            Box.Size = value ? new(92, 84) : new(68, 62);
            Changed();
        }
    }

    protected override float Overhang => 0;

    protected override void OnAdding()
    {
        base.OnAdding();
        Box.Size = new(68, 62);
    }

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        new PanelLook { Radius = 11, Fill = new(Building ? 0xFFCFE2DD : 0xFFA9CE6B), FillBelow = new(Building ? 0xFF9DB86A : 0xFF7FB04A) }.Draw(canvas, area);
        if (Picture.Length == 0)
            return;
        using var frame = new SKRoundRect(area, 11);
        canvas.ClipRoundRect(frame, antialias: true);
        var picture = Engine.Picture.Get(Picture);
        // Pictures are a little larger than their frame; a silhouette that stands in for one keeps clear of it.
        var width = area.Width * (picture.IsTinted ? 0.62f : 1.2f);
        var height = width * picture.Size.Height / picture.Size.Width;
        picture.Draw(canvas, SKRect.Create(area.MidX - width / 2, area.MidY - height / 2, width, height), picture.IsTinted ? new(0xCC24331A) : SKColors.White);
    }
}
