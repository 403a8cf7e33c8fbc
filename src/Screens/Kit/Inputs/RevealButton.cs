using SkiaSharp;

namespace Velmora.Screens.Kit;

/// <summary>The eye in a password field: shows what was typed, and hides it again.</summary>
public sealed class RevealButton : Control
{
    [Stored] public TextField? Target { get; set; }

    protected override bool CanClick => true;

    protected override void OnAdding()
    {
        base.OnAdding();
        Box.Width = 26;
        HitMargin = 11;
    }

    protected override void OnClick()
    {
        if (Target is null)
            return;
        Target.IsPassword = !Target.IsPassword;
        Changed();
        base.OnClick();
    }

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        var eye = Signs.Around(new(area.MidX, area.MidY), 13);
        if (IsFocusShown)
            new PanelLook { Radius = 8, Ring = Palette.Focus, RingWidth = 3, RingDistance = 2 }.Draw(canvas, eye);
        var isShown = Target is { IsPassword: false };
        Picture.Get("glyphs/eye").Draw(canvas, eye, isShown || IsHovered ? Meaning.Info.TextColor() : Palette.SecondText);
    }
}
