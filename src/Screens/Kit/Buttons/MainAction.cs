namespace Velmora.Screens.Kit;

/// <summary>Enter presses the button beside it, wherever the focus is in the window.</summary>
public sealed class MainAction : Behaviour, ISubmit
{
    public void OnSubmit()
    {
        if (Sibling<Button>().Kind == ButtonKind.Main)
            Sibling<Button>().Click();
    }
}
