namespace Velmora.Game.Session;

/// <summary>What the device remembers of the last login, so that the next start can go on from there.</summary>
public static class StoredSession
{
    private const string CookieKey = "lastCookie";
    private const string WorldIdKey = "lastServer";
    private const string WorldNameKey = "lastServerName";
    private const string AddressKey = "lastServerBaseUrl";
    private const string StaysLoggedInKey = "stayLoggedIn";
    private const string IsTestWorldKey = "lastServerIsTestingEnvironment";

    /// <summary>Empty for none.</summary>
    public static string Cookie
    {
        get => Preferences.Protected.GetText(CookieKey);
        set
        {
            if (value.Length == 0)
            {
                Preferences.Protected.Delete(CookieKey);
                return;
            }

            Preferences.Protected.SetText(CookieKey, value);
            // Another program may have logged in to another world since, and the next start would go there with this cookie.
            Preferences.Protected.Confirm(CookieKey);
            foreach (var key in (string[])[WorldIdKey, WorldNameKey, AddressKey, IsTestWorldKey, StaysLoggedInKey])
                Preferences.Plain.Confirm(key);
        }
    }

    public static string WorldId
    {
        get => Preferences.Plain.GetText(WorldIdKey);
        set => Preferences.Plain.SetText(WorldIdKey, value);
    }

    public static string WorldName
    {
        get => Preferences.Plain.GetText(WorldNameKey);
        set => Preferences.Plain.SetText(WorldNameKey, value);
    }

    /// <summary>Host and port without a scheme; empty before the first login.</summary>
    public static string Address
    {
        get => Preferences.Plain.GetText(AddressKey);
        set => Preferences.Plain.SetText(AddressKey, value);
    }

    public static bool StaysLoggedIn
    {
        get => Preferences.Plain.GetInt(StaysLoggedInKey) != 0;
        set => Preferences.Plain.SetInt(StaysLoggedInKey, value ? 1 : 0);
    }

    /// <summary>Where the next start goes on without a login, if it does and that is on another machine.</summary>
    public static Uri? FarWorld => StaysLoggedIn && Uri.TryCreate($"https://{Address}", UriKind.Absolute, out var world) && !world.IsLoopback ? world : null;

    public static bool IsTestWorld
    {
        get => Preferences.Plain.GetInt(IsTestWorldKey) != 0;
        set => Preferences.Plain.SetInt(IsTestWorldKey, value ? 1 : 0);
    }
}
