/*
 * Switches its Target between hidden and readable text through one stored preference, where 0
 * means hidden. Apply copies that preference to the field when the Target is set, when the button
 * is enabled and after a click, so another button already on screen keeps its state until one of
 * these happens to it.
 */
using SkiaSharp;

namespace Velmora.Screens.Kit;

/// <summary>The eye in a password field: shows what was typed, and hides it again. The choice holds for all such fields.</summary>
public sealed class RevealButton : Control
{
    private const string Choice = "showPassword";

    [Stored] public TextField? Target { get; set { field = value; Apply(); } }

    protected override bool CanClick => true;

    protected override void OnAdding()
    {
        base.OnAdding();
        Box.Width = 26;
        HitMargin = 11;
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Apply();
    }

    protected override void OnClick()
    {
        if (Target is null)
            return;
        // IsPassword still holds the old state here: a hidden field stores 1, and Apply then reads
        // that as "show".
        Preferences.Plain.SetInt(Choice, Target.IsPassword ? 1 : 0);
        Apply();
        base.OnClick();
    }

    private void Apply()
    {
        Target?.IsPassword = Preferences.Plain.GetInt(Choice) == 0;
        Changed();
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
