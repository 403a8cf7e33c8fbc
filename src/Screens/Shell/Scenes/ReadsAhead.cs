using Velmora.Framework;

namespace Velmora.Screens.Shell;

/// <summary>
/// Reads the views of the main scene while the server is asked about the player, so that they are ready when it has answered. Its
/// parts come first, one a frame: what they need is known then, and no answer waits for all of it.
/// </summary>
internal sealed class ReadsAhead : Behaviour
{
    private readonly Queue<string> views = new(["top-bar", "bottom-bar", "movements", "left-panel", "right-panel", "main-ui", "window-layers", "village-signs"]);

    protected override void OnFrame()
    {
        if (views.Count > 0 && Sibling<IAuthorizationService>().IsLoggedIn)
            ViewLibrary.Get(views.Dequeue());
    }
}
