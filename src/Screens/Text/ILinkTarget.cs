using DODezade.UIComponents.Windows;

namespace Velmora.Screens.Texts;

/// <summary>
/// A window or view that can show what a text leads to. Links know no windows: they open one by its id and hand it the thing,
/// if it takes such things.
/// </summary>
public interface ILinkTarget<in T>
{
    void Setup(T thing);
}

public static class LinkTargets
{
    public static void Open<T>(DetailWindows window, T thing) =>
        Opener.ShowPopup<DetailWindowController>(
            window, opened => (opened as ILinkTarget<T>)?.Setup(thing));
}
