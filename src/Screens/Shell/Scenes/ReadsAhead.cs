using Velmora.Framework;

namespace Velmora.Screens.Shell;

/// <summary>Reads the views of the main scene while the server is asked about the player, so that they are ready when it has answered.</summary>
internal sealed class ReadsAhead : Behaviour
{
    private readonly Queue<string> views = new(["main-ui", "window-layers", "village-signs"]);

    protected override void OnFrame()
    {
        if (views.Count > 0 && Sibling<IAuthorizationService>().IsLoggedIn)
            ViewLibrary.Get(views.Dequeue());
    }
}
