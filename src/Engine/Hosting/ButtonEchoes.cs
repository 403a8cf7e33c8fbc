namespace Velmora.Engine;

/// <summary>
/// Some desktops tell a short press twice: once from the mouse, once more when the window manager has looked at it.
/// No hand presses again so soon after it let go, and a worn button that does isn't meant either.
/// </summary>
public sealed class ButtonEchoes
{
    private const double Soonest = 0.04;

    private readonly Dictionary<int, double> releases = [];
    private readonly HashSet<int> echoing = [];

    /// <summary>What the button is said to do now, in seconds since some moment, has happened already.</summary>
    public bool IsEcho(int button, bool down, double time)
    {
        if (!down)
        {
            releases[button] = time;
            return echoing.Remove(button);
        }

        if (!releases.TryGetValue(button, out var released) || time - released >= Soonest)
            return false;
        echoing.Add(button);
        return true;
    }
}
