using System.Collections.Concurrent;
using System.Globalization;
using System.IO;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;

namespace Velmora.Engine;

/// <summary>
/// What the device remembers: texts and numbers by key, in one file of the data folder.
/// What was set is written at the end of the frame, and again each second while that fails. Another program may use the same
/// folder: of its settings none is touched. Whoever adds to a list reads it again before. Long texts have files of their own and are
/// read when they are asked for.
/// </summary>
public sealed class Preferences
{
    private const int LongText = 16 * 1024;
    private const double PauseAfterFailure = 1;

    /// <summary>Of tries to read or to write, a twentieth of a second apart, while another program does.</summary>
    private const int Patience = 10;

    /// <summary>At the start and at the end there is no later try, and nobody is to be asked again for what he has said already.</summary>
    private const int MostPatience = 180;

    private static readonly JsonSerializerOptions Readable = new() { WriteIndented = true };

    private readonly string? folder;
    private readonly string name;

    /// <summary>Null stands for a long text in its own file, here and in the file.</summary>
    private readonly ConcurrentDictionary<string, string?> values = new(StringComparer.Ordinal);

    /// <summary>The keys that this program has set or deleted since it saved.</summary>
    private readonly HashSet<string> changed = new(StringComparer.Ordinal);

    /// <summary>Long texts that are still to be written.</summary>
    private readonly Dictionary<string, string> longTexts = new(StringComparer.Ordinal);
    private double nextTry;
    private bool isRead;

    private Preferences(string? folder, string name)
    {
        this.folder = folder;
        this.name = name;
        TakeStored(MostPatience);
    }

    /// <summary>For everything but secrets.</summary>
    public static Preferences Plain { get; private set; } = new(null, "preferences");

    /// <summary>For cookies and passwords.</summary>
    public static Preferences Protected { get; private set; } = new(null, "protected");

    public IReadOnlyCollection<string> Keys => [.. values.Keys];

    private string FilePath => Path.Combine(folder!, name + ".json");

    /// <summary>Reads both stores of a data folder; without a folder nothing outlives the process.</summary>
    public static void Open(string? folder)
    {
        if (folder is not null)
        {
            AtomicFile.Sweep(folder);
            AtomicFile.Sweep(Path.Combine(folder, "preferences"));
            AtomicFile.Sweep(Path.Combine(folder, "protected"));
        }

        Plain = new(folder, "preferences");
        Protected = new(folder, "protected");
    }

    /// <summary>Writes what has changed since the last time.</summary>
    /// <param name="isLast">There is no later try.</param>
    public static void SaveAll(bool isLast = false)
    {
        Plain.Save(isLast);
        Protected.Save(isLast);
    }

    /// <summary>Takes over what another program has set or deleted since this one began.</summary>
    /// <param name="keys">Only of keys that begin with this.</param>
    public void ReadAgain(string keys = "") => TakeStored(Patience, keys);

    /// <summary>Holds what stands under a key until it is disposed; null while another program does. A program that ends holds nothing.</summary>
    public IDisposable? Claim(string key)
    {
        try
        {
            return folder is null ? Stream.Null : FileClaim.TryTake(FileOf(key, ".lock"), options: FileOptions.DeleteOnClose);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            // Where nothing can be written, nobody else writes either.
            return Stream.Null;
        }
    }

    public bool Has(string key) => values.ContainsKey(key);

    /// <summary>As it stands now, also when another program has set it since: for lists that several add to.</summary>
    public string GetLatestText(string key, string fallback = "")
    {
        ReadAgain(key);
        return GetText(key, fallback);
    }

    public string GetText(string key, string fallback = "")
    {
        if (!values.TryGetValue(key, out var value))
            return fallback;
        if (value is not null || longTexts.TryGetValue(key, out value))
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

    public void SetInt(string key, int value) => Set(key, value.ToString(CultureInfo.InvariantCulture));

    public void SetText(string key, string value)
    {
        if (folder is null || value.Length < LongText)
        {
            Set(key, value);
            return;
        }

        longTexts[key] = value;
        values[key] = null;
        changed.Add(key);
    }

    public void Delete(string key)
    {
        longTexts.Remove(key);
        if (values.TryRemove(key, out _))
            changed.Add(key);
    }

    /// <summary>Writes it, though it is the same as ever here: another program may have set something else since.</summary>
    public void Confirm(string key) => changed.Add(key);

    public void Save(bool isLast = false)
    {
        if ((isRead && changed.Count == 0) || (Clock.RealTime < nextTry && !isLast))
            return;
        if (!isRead)
            TakeStored(patience: 0);
        if (folder is null || (isRead && TryToSave(isLast ? MostPatience : 0)))
        {
            changed.Clear();
            longTexts.Clear();
            nextTry = 0;
        }
        else
            nextTry = Clock.RealTime + PauseAfterFailure;
    }

    private void Set(string key, string value)
    {
        if (values.TryGetValue(key, out var before) && before == value)
            return;
        longTexts.Remove(key);
        values[key] = value;
        changed.Add(key);
    }

    private void TakeStored(int patience, string keys = "")
    {
        if (Read(patience) is not { } stored)
            return;
        isRead = true;
        // A file that was lost says nothing of what others have deleted.
        var known = stored.Count > 0 ? values.Keys : [];
        foreach (var key in stored.Keys.Union(known).Where(key => key.StartsWith(keys, StringComparison.Ordinal) && !changed.Contains(key)).ToArray())
        {
            if (stored.TryGetValue(key, out var value))
                values[key] = value;
            else
                values.TryRemove(key, out _);
        }
    }

    private bool TryToSave(int patience)
    {
        try
        {
            // Between reading and writing nobody else may write.
            using var claim = FileClaim.TryTake(FilePath + ".lock", patience);
            if (claim is null)
                return false;
            foreach (var (key, text) in longTexts)
                AtomicFile.Write(LongTextPath(key), text, patience);
            if (Read(patience) is not { } stored)
                return false;
            // The file is new, or was lost meanwhile.
            var isWhole = stored.Count == 0;
            foreach (var key in isWhole ? values.Keys : (IEnumerable<string>)changed)
            {
                if (values.TryGetValue(key, out var value))
                    stored[key] = value;
                else
                    stored.Remove(key);
            }

            AtomicFile.Write(FilePath, JsonSerializer.Serialize(stored, Readable), patience);
            // Until here the old text was the only one.
            foreach (var old in changed.Where(key => !stored.TryGetValue(key, out var value) || value is not null).Select(LongTextPath).Where(File.Exists))
                File.Delete(old);
            return true;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            // It is tried each second.
            if (nextTry == 0)
                Log.Error($"{FilePath} cannot be written: {exception.Message}", nameof(Preferences));
            return false;
        }
    }

    /// <summary>None while another program holds the file. One that nobody can read is put aside.</summary>
    /// <param name="patience">How many more times it tries, a twentieth of a second apart.</param>
    private Dictionary<string, string?>? Read(int patience)
    {
        var stored = new Dictionary<string, string?>(StringComparer.Ordinal);
        if (folder is null || !File.Exists(FilePath))
            return stored;
        try
        {
            using var file = JsonDocument.Parse(AtomicFile.Read(FilePath, patience));
            foreach (var member in file.RootElement.EnumerateObject())
            {
                if (member.Value.ValueKind is JsonValueKind.String or JsonValueKind.Null)
                    stored[member.Name] = member.Value.GetString();
            }
        }
        catch (Exception exception) when (exception is JsonException or InvalidOperationException)
        {
            Log.Warning($"{FilePath} is damaged and starts anew: {exception.Message}", nameof(Preferences));
            stored.Clear();
            PutAside();
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"{FilePath} cannot be read: {exception.Message}", nameof(Preferences));
            return null;
        }

        return stored;
    }

    private void PutAside()
    {
        try
        {
            File.Move(FilePath, FilePath + ".damaged", overwrite: true);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"{FilePath} cannot be put aside: {exception.Message}", nameof(Preferences));
        }
    }

    private string LongTextPath(string key) => FileOf(key, ".txt");

    // A key may hold any character, and names of worlds come from outside; a file name must not.
    private string FileOf(string key, string extension) =>
        Path.Combine(folder!, name, Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(key)))[..32] + extension);
}
