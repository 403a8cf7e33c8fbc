namespace Velmora.Screens.Kit;

/// <summary>The round button at the end of a head. Escape presses the topmost one.</summary>
public sealed class CloseButton : IconButton, ICancel
{
    public void OnCancel() => Click();

    protected override void OnCreated()
    {
        if (Icon.Length == 0)
            Icon = "glyphs/close";
        (Kind, Round) = (ButtonKind.OnInk, true);
        base.OnCreated();
    }
}
