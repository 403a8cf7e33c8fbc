using System.Globalization;
using System.IO;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Velmora.Engine;

/// <summary>
/// What the device remembers: texts and numbers by key, in one file of the data folder.
/// What was set is written at the end of the frame. Long texts have files of their own and are read when they are asked for.
/// </summary>
public sealed class Preferences
{
    private const int LongText = 16 * 1024;

    private readonly string? folder;
    private readonly string name;
    private readonly bool isPrivate;

    /// <summary>Null stands for a long text in its own file, here and in the file.</summary>
    private readonly Dictionary<string, string?> values = new(StringComparer.Ordinal);
    private bool isChanged;

    private Preferences(string? folder, string name, bool isPrivate)
    {
        this.folder = folder;
        this.name = name;
        this.isPrivate = isPrivate;
        Read();
    }

    /// <summary>For everything but secrets.</summary>
    public static Preferences Plain { get; private set; } = new(null, "preferences", isPrivate: false);

    /// <summary>For cookies and passwords: only the user of the device can read its files.</summary>
    public static Preferences Protected { get; private set; } = new(null, "protected", isPrivate: true);

    private string FilePath => Path.Combine(folder!, name + ".json");

    /// <summary>Reads both stores of a data folder; without a folder nothing outlives the process.</summary>
    public static void Open(string? folder)
    {
        Plain = new(folder, "preferences", isPrivate: false);
        Protected = new(folder, "protected", isPrivate: true);
    }

    /// <summary>Writes what has changed since the last time.</summary>
    public static void SaveAll()
    {
        Plain.Save();
        Protected.Save();
    }

    public IReadOnlyCollection<string> Keys => values.Keys;

    public bool Has(string key) => values.ContainsKey(key);

    public string GetText(string key, string fallback = "")
    {
        if (!values.TryGetValue(key, out var value))
            return fallback;
        if (value is not null)
            return value;
        try
        {
            return File.ReadAllText(LongTextPath(key));
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The long text of \"{key}\" cannot be read: {exception.Message}", nameof(Preferences));
            return fallback;
        }
    }

    public int GetInt(string key, int fallback = 0) =>
        values.TryGetValue(key, out var value) && int.TryParse(value, CultureInfo.InvariantCulture, out var number) ? number : fallback;

    public float GetFloat(string key, float fallback = 0) =>
        values.TryGetValue(key, out var value) && float.TryParse(value, CultureInfo.InvariantCulture, out var number) ? number : fallback;

    public void SetInt(string key, int value) => Set(key, value.ToString(CultureInfo.InvariantCulture));

    public void SetFloat(string key, float value) => Set(key, value.ToString("R", CultureInfo.InvariantCulture));

    public void SetText(string key, string value)
    {
        if (folder is null || value.Length < LongText)
            Set(key, value);
        else if (Write(LongTextPath(key), value))
            Set(key, null);
    }

    public void Delete(string key)
    {
        if (!values.Remove(key, out var before))
            return;
        isChanged = true;
        if (before is null)
            File.Delete(LongTextPath(key));
    }

    public void Save()
    {
        if (!isChanged)
            return;
        isChanged = false;
        if (folder is null)
            return;
        var file = new JsonObject();
        foreach (var (key, value) in values)
            file[key] = value;
        Write(FilePath, file.ToJsonString(new() { WriteIndented = true }));
    }

    private void Set(string key, string? value)
    {
        if (values.TryGetValue(key, out var before) && before == value)
            return;
        var hadFile = before is null && values.ContainsKey(key);
        values[key] = value;
        isChanged = true;
        if (hadFile)
            File.Delete(LongTextPath(key));
    }

    private void Read()
    {
        if (folder is null || !File.Exists(FilePath))
            return;
        try
        {
            using var file = JsonDocument.Parse(File.ReadAllBytes(FilePath));
            foreach (var member in file.RootElement.EnumerateObject())
                values[member.Name] = member.Value.GetString();
        }
        catch (Exception exception) when (exception is JsonException or InvalidOperationException or IOException or UnauthorizedAccessException)
        {
            values.Clear();
            Log.Warning($"{FilePath} is damaged and starts anew: {exception.Message}", nameof(Preferences));
        }
    }

    // A key may hold any character, and names of worlds come from outside; a file name must not.
    private string LongTextPath(string key) =>
        Path.Combine(folder!, name, Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(key)))[..32] + ".txt");

    private bool Write(string path, string text)
    {
        try
        {
            AtomicFile.Write(path, text, isPrivate);
            return true;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Error($"{path} cannot be written: {exception.Message}", nameof(Preferences));
            return false;
        }
    }
}
