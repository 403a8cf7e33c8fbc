using Velmora.Framework;
using Velmora.Game.Session;

namespace Velmora.Screens.Shell;

/// <summary>
/// Reads the views of the main scene while the server is asked about the player, so that they are ready when it has answered. Its
/// parts come first, one a frame: what they need is known then, and no answer waits for all of it.
/// </summary>
internal sealed class ReadsAhead : Behaviour
{
    private static readonly string[] Views = ["top-bar", "bottom-bar", "movements", "left-panel", "right-panel", "main-ui", "toast-message", "window-layers", "village-signs"];

    private readonly Queue<string> views = new(Views);

    /// <summary>What can be done on another thread.</summary>
    public static void Learn() => ViewLibrary.Learn(Views);

    protected override void OnFrame()
    {
        // With a session, the login is never shown.
        if (views.Count > 0 && (Sibling<IAuthorizationService>().IsLoggedIn || (StoredSession.StaysLoggedIn && StoredSession.Cookie.Length > 0)))
            ViewLibrary.Get(views.Dequeue());
    }
}
