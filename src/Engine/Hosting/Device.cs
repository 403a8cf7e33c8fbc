namespace Velmora.Engine;

/// <summary>What the program asks of the machine that it runs on.</summary>
public static class Device
{
    private const string IdKey = "deviceId";
    private static IDeviceServices services = new MemoryDevice();

    /// <summary>The player closes the window. Whoever holds what he would lose asks him first, and returns true.</summary>
    public static event Func<bool>? Closing;

    /// <summary>The program ends after this.</summary>
    public static event Action? Quitting;

    /// <summary>Surface pixels to an inch; 0 when the machine doesn't say. Whoever runs the program sets this.</summary>
    public static float Dpi { get; set; }

    /// <summary>Fingers can do something here. Whoever runs the program sets this.</summary>
    public static bool HasTouch { get; set; }

    /// <summary>Over fields to write in it is a bar by itself.</summary>
    public static PointerShape Pointer { get; set; }

    /// <summary>Somebody may be looking. If not, what only decorates stands still. Whoever runs the program sets this.</summary>
    public static bool IsWatched { get; set; } = true;

    public static string Clipboard
    {
        get => services.Clipboard;
        set => services.Clipboard = value;
    }

    /// <summary>Made at the first start and kept with the preferences.</summary>
    public static string Id
    {
        get
        {
            if (!Preferences.Plain.Has(IdKey))
                Preferences.Plain.SetText(IdKey, Guid.NewGuid().ToString());
            return Preferences.Plain.GetText(IdKey);
        }
    }

    /// <summary>Set when the program should end; the frame that asks for it is still finished.</summary>
    public static bool IsQuitting { get; private set; }

    /// <summary>In the browser. Only whole http and https addresses are opened; false for anything else.</summary>
    public static bool OpenPage(string address)
    {
        if (Uri.TryCreate(address, UriKind.Absolute, out var page) && (page.Scheme == Uri.UriSchemeHttp || page.Scheme == Uri.UriSchemeHttps))
            return services.OpenPage(page);
        Log.Warning("An address that is no web page was not opened.", nameof(Device));
        return false;
    }

    /// <summary>What the window's cross does.</summary>
    public static void Close()
    {
        foreach (var asks in Delegate.EnumerateInvocationList(Closing))
        {
            try
            {
                if (asks())
                    return;
            }
            catch (Exception exception)
            {
                Log.Exception(exception, asks.Target);
            }
        }

        Quit();
    }

    /// <summary>Ends the program without a question. The system may call it from any thread.</summary>
    public static void Quit()
    {
        IsQuitting = true;
        Later.Hurry();
    }

    internal static void Use(IDeviceServices deviceServices) => services = deviceServices;

    internal static void TellQuitting()
    {
        foreach (var listener in Delegate.EnumerateInvocationList(Quitting))
            Guard.Run(listener);
    }

    internal static void Clear()
    {
        (Closing, Quitting) = (null, null);
        IsQuitting = HasTouch = false;
        IsWatched = true;
        Pointer = PointerShape.Arrow;
        Dpi = 0;
        services = new MemoryDevice();
    }
}

/// <summary>The part of the machine that a window system must do.</summary>
internal interface IDeviceServices
{
    string Clipboard { get; set; }

    bool OpenPage(Uri page);
}

/// <summary>Without a window: remembers instead of doing.</summary>
internal sealed class MemoryDevice : IDeviceServices
{
    public List<Uri> Pages { get; } = [];

    public string Clipboard { get; set; } = "";

    public bool OpenPage(Uri page)
    {
        Pages.Add(page);
        return true;
    }
}
