using System.Reflection;

namespace Velmora.Screens.Shell;

/// <summary>
/// Marks the method beside a window that opens it as a player would, with something of the game. Pictures and tests call it.
/// It is static and takes nothing.
/// </summary>
[AttributeUsage(AttributeTargets.Method, AllowMultiple = true)]
public sealed class WindowSampleAttribute(DetailWindows window) : Attribute
{
    public DetailWindows Window { get; } = window;
}

public static class WindowSamples
{
    private static readonly Lazy<Dictionary<DetailWindows, Action>> Samples = new(Find);

    /// <summary>A window without a sample needs none: it is just opened.</summary>
    public static void Open(DetailWindows window)
    {
        if (Samples.Value.TryGetValue(window, out var open))
            open();
        else if (DetailWindowToBlueprint.FrameOf(window) is WindowFrame.Popup or WindowFrame.Sheet)
            Opener.ShowPopup(window);
        else
            Opener.ShowWindow(window);
    }

    private static Dictionary<DetailWindows, Action> Find()
    {
        var methods = from type in typeof(WindowSamples).Assembly.GetTypes()
                      from method in type.GetMethods(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly)
                      from sample in method.GetCustomAttributes<WindowSampleAttribute>()
                      select (sample.Window, method);
        return methods.ToDictionary(static sample => sample.Window, static sample => sample.method.CreateDelegate<Action>());
    }
}
