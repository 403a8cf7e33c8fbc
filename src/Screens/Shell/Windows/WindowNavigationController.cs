using DODezade.Utilities;
using Velmora.Screens.Kit;

namespace DODezade.UIComponents.Windows;

/// <summary>
/// The open windows, the topmost last. A window takes the place of all that is open; a popup lies on top, and what is below
/// comes back when it closes.
/// </summary>
public class WindowNavigationController
{
    private readonly List<DetailWindowController> navigationStack = [];
    private bool haveWindowsOpen;

    public IReadOnlyList<DetailWindowController> GetNavigationStack => Alive();

    public virtual void Show(DetailWindowController window, bool deactivateLastWindow)
    {
        if (EngineObject.IsMissing(window))
            throw new ArgumentNullException(nameof(window), "window parameter is null! Please provide a valid parameter!");
        if (deactivateLastWindow)
        {
            // The window itself too, if it is open: whoever opens it again finds it as it is when it opens.
            foreach (var open in Alive().ToArray())
                open.Node.SetActive(false);

            navigationStack.Clear();
            haveWindowsOpen = true;
        }
        else
        {
            // Who opens it with a key has the mouse on something that lies below it now.
            TooltipLayer.Hide();
            window.Node.SiblingIndex = int.MaxValue;
            window.Node.GetInChildren<PopupWindow>(includeInactive: true).FirstOrDefault()?.DoAnimation();
        }

        RemoveIfExists(window);
        Push(window);
        window.Node.SetActive(true);
    }

    /// <summary>Closes the window on this node, or the topmost one.</summary>
    public virtual void Back(Node? currentlyOpenWindow)
    {
        if (Alive().Count == 0)
        {
            LogsHelper.LogWarning("Stack is empty and you are trying to pop something out of it!", nameof(WindowNavigationController));
            return;
        }

        if (currentlyOpenWindow is not null && !ReferenceEquals(currentlyOpenWindow, Peek().Node))
        {
            if (navigationStack.Find(window => ReferenceEquals(window.Node, currentlyOpenWindow)) is { } below)
                RemoveIfExists(below);
            return;
        }

        Pop().Node.SetActive(false);
        if (navigationStack.Count > 0)
            Peek().Node.SetActive(true);
        else
            haveWindowsOpen = false;
    }

    public void Push(DetailWindowController window) => navigationStack.Add(window);

    public DetailWindowController Pop()
    {
        var top = Peek();
        navigationStack.RemoveAt(navigationStack.Count - 1);
        return top;
    }

    public DetailWindowController Peek() => navigationStack[^1];

    public void RemoveIfExists(DetailWindowController window) => navigationStack.Remove(window);

    /// <summary>Without popups it is 1 or 0: there is never more than one window.</summary>
    public int GetOpenWindowAmount(bool ignorePopups)
    {
        var count = Alive().Count;
        return ignorePopups ? haveWindowsOpen ? 1 : 0 : count;
    }

    // Windows end with their scene, which tells nobody here.
    private List<DetailWindowController> Alive()
    {
        if (navigationStack.RemoveAll(static window => window.IsDestroyed) > 0 && navigationStack.Count == 0)
            haveWindowsOpen = false;
        return navigationStack;
    }
}
