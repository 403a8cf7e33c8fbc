using RADadedudev.PointerExtension;

namespace Velmora.Screens.Kit;

/// <summary>One level up inside a window. Escape presses it before it closes the window.</summary>
public sealed class BackButton : IconButton, ICancel
{
    public void OnCancel()
    {
        PointerDatabinding.ForgetClick();
        Click();
    }

    protected override void OnCreated()
    {
        if (Icon.Length == 0)
            Icon = "glyphs/left";
        base.OnCreated();
    }
}
