using System.Security.Cryptography;

namespace Velmora.Game.Session;

/// <summary>The player's name in one world and, if they want, the password. It is stored enciphered with a key that only this device has.</summary>
/// <param name="worldName">What is stored goes by it.</param>
/// <param name="worldId">Another world can have the same name: it never sees the password of this one.</param>
public sealed class Credentials(string worldName, string worldId)
{
    private const string DeviceKey = "passwordKey";

    public string Name
    {
        get => Preferences.Plain.GetText("username" + worldName);
        set => Preferences.Plain.SetText("username" + worldName, value);
    }

    public bool IsPasswordKept
    {
        get => Preferences.Plain.GetInt("RememberPW" + worldName) == 1;
        set => Preferences.Plain.SetInt("RememberPW" + worldName, value ? 1 : 0);
    }

    /// <summary>Empty when none is kept, or when what is kept can no longer be read.</summary>
    public string Password
    {
        get => Preferences.Plain.GetText(PasswordKey) is { Length: > 0 } stored && Preferences.Plain.GetText(WorldKey, worldId) == worldId ? Decrypt(stored) : "";
        set
        {
            Preferences.Plain.SetText(PasswordKey, value.Length > 0 ? StringCipher.Encrypt(value, PassPhrase) : "");
            Preferences.Plain.SetText(WorldKey, worldId);
        }
    }

    /// <summary>Unless they belong to another world of this name by now.</summary>
    public void Forget()
    {
        if (Preferences.Plain.GetText(WorldKey, worldId) != worldId)
            return;
        foreach (var key in (string[])[PasswordKey, WorldKey, "username" + worldName, "RememberPW" + worldName])
            Preferences.Plain.Delete(key);
    }

    private static string PassPhrase
    {
        get
        {
            // With a second key, what another window has enciphered could never be read again.
            if (!Preferences.Protected.Has(DeviceKey))
                Preferences.Protected.ReadAgain(DeviceKey);
            if (!Preferences.Protected.Has(DeviceKey))
                Preferences.Protected.SetText(DeviceKey, Convert.ToBase64String(RandomNumberGenerator.GetBytes(32)));
            return Preferences.Protected.GetText(DeviceKey);
        }
    }

    private string PasswordKey => "worldPassword" + worldName;

    /// <summary>Older versions did not write down whose password it is.</summary>
    private string WorldKey => "passwordWorld" + worldName;

    private static string Decrypt(string stored)
    {
        try
        {
            return StringCipher.Decrypt(stored, PassPhrase);
        }
        catch (Exception exception) when (exception is CryptographicException or FormatException)
        {
            LogsHelper.LogWarning("A remembered password cannot be read any more.", nameof(Credentials));
            return "";
        }
    }
}
