using Velmora.Framework;
using Velmora.Screens.Texts;

namespace Velmora.Screens.Shell;

/// <summary>What the screens need beside the connection.</summary>
public static class ScreenServices
{
    /// <summary>Adds the services of the windows to the registry's node, which is still asleep.</summary>
    public static void AddTo(Node node)
    {
        GameTextFilters.Add();
        node.Add<BBCodesService>();
        node.Add<SharedUIService>();
        node.Add<SharedSpriteService>();
        node.Add<AnimationToolboxService>();
        node.Add<WindowsService>();
    }

    /// <summary>The last thing on a scene's canvas: places for windows and popups, messages, and the sign that asks to wait.</summary>
    public static Node AddWindowLayers(Node canvas) => ViewLibrary.Make("window-layers", canvas);
}
