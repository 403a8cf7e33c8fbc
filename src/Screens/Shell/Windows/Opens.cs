using Velmora.Framework;

namespace Velmora.Screens.Shell;

/// <summary>Lets any button of a view open a window: <c>Opens.popup="GoldShop"</c>, <c>Opens.window="RallyPoint" Opens.tab="2"</c>.</summary>
public sealed class Opens : Behaviour
{
    [Stored] public DetailWindows Window { get; set; }

    [Stored] public DetailWindows Popup { get; set; }

    /// <summary>The page of the window, counted from 0; the usual one when it is not said.</summary>
    [Stored] public int Tab { get; set; } = -1;

    protected override void OnEnabled() => Sibling<IClickable>().Clicked += Open;

    protected override void OnDisabled()
    {
        if (TrySibling<IClickable>(out var control))
            control.Clicked -= Open;
    }

    private void Open()
    {
        var opened = Popup != 0 ? Opener.ShowPopup(Popup) : Opener.ShowWindow(Window);
        if (Tab >= 0)
            opened?.SetWindowTab(Tab);
    }
}
