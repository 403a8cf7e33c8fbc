using DODezade.UIComponents.Windows;

namespace Velmora.Screens.Shell;

/// <summary>The opener of windows, known everywhere in this project as <c>Opener</c>.</summary>
public static class WindowOpener
{
    // Between two scenes there is nowhere to open anything.
    private static readonly DetailWindowsShowController Nowhere = new();

    public static DetailWindowsShowController Opener => StageServiceProvider.Get<ISharedUIService>().DetailWindowsShowController ?? Nowhere;
}
