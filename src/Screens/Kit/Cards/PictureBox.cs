using SkiaSharp;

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

    /// <summary>Not possible now: without colours, under a lock.</summary>
    [Stored] public bool IsOff { get; set => Set(ref field, value); }

    protected override float Overhang => 0;

    protected override void OnAdding()
    {
        base.OnAdding();
        Box.Size = new(68, 62);
    }

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        if (IsOff)
            canvas.SaveLayer(area, Signs.Faded);
        new PanelLook { Radius = 11, Fill = new(Building ? 0xFFCFE2DD : 0xFFA9CE6B), FillBelow = new(Building ? 0xFF9DB86A : 0xFF7FB04A) }.Draw(canvas, area);
        if (Picture.Length > 0)
            DrawPicture(canvas, area);
        if (!IsOff)
            return;
        canvas.Restore();
        var place = Signs.Around(new(Screen.IsRightToLeft ? 17 : area.Right - 17, area.Bottom - 17), 13);
        Seal.DrawDisk(canvas, place, SealKind.Grey);
        Engine.Picture.Get("symbols/padlock").Draw(canvas, SKRect.Inflate(place, -6, -6), Palette.Text);
    }

    private void DrawPicture(SKCanvas canvas, SKRect area)
    {
        using var frame = new SKRoundRect(area, 11);
        canvas.Save();
        canvas.ClipRoundRect(frame, antialias: true);
        var picture = Engine.Picture.Get(Picture);
        // Pictures are a little larger than their frame; a silhouette that stands in for one keeps clear of it.
        var width = area.Width * (picture.IsTinted ? 0.62f : 1.25f);
        var height = width * picture.Size.Height / picture.Size.Width;
        // The round sign of an oasis is no land that goes on behind the frame.
        if (Picture.StartsWith("fullOasis", StringComparison.Ordinal))
            (width, height) = (area.Height * 0.9f * picture.Size.Width / picture.Size.Height, area.Height * 0.9f);
        // Buildings stand in the lower part of their pictures, so that there is room for towers.
        var middle = Building && !picture.IsTinted ? 0.7f : 0.5f;
        picture.Draw(canvas, SKRect.Create(area.MidX - width / 2, area.MidY - height * middle, width, height), picture.IsTinted ? new(0xCC24331A) : SKColors.White);
        canvas.Restore();
    }
}
