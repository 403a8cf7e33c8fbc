using System.IO;
using System.Text.Json;
using Velmora.Engine;

/// <summary>
/// A list of the steps of a frame, each with a flag whether it is wanted. It is kept as a file of the data folder, so that somebody
/// who looks for what costs time can leave steps out without building the program anew.
/// </summary>
public sealed class VelmoraPlayerLoop(string name)
{
    private static readonly JsonSerializerOptions Plain = new() { IncludeFields = true };

    public VelmoraPlayerLoopData data { get; private set; } = new();

    public int Count => data.keys.Count;

    public int CountActive => data.usages.Count(static usage => usage);

    public IReadOnlyList<string> Keys => data.keys;

    /// <summary>Lists a step before those that it holds.</summary>
    public void RecursiveInit(FrameStep step, int depth = 0)
    {
        ArgumentNullException.ThrowIfNull(step);
        Log.Info(depth > 0 ? step.Name : "null");
        if (depth > 0)
            add(step, depth);
        foreach (var inner in step.Inner)
            RecursiveInit(inner, depth + 1);
    }

    public void add(FrameStep step, int depth)
    {
        ArgumentNullException.ThrowIfNull(step);
        if (data.keys.Contains(step.Name))
            return;
        data.keys.Add(step.Name);
        data.usages.Add(true);
        data.depths.Add(depth);
    }

    public (int Depth, bool IsUsed) Get(string step) => (data.depths[IndexOf(step)], data.usages[IndexOf(step)]);

    public void SetActive(string step, bool enable) => data.usages[IndexOf(step)] = enable;

    public string ToJson() => JsonSerializer.Serialize(data, Plain);

    /// <summary>A text that can't be read leaves the list as it is.</summary>
    public void OverrideFromJson(string json)
    {
        try
        {
            data = JsonSerializer.Deserialize<VelmoraPlayerLoopData>(json, Plain) is { } read && read.keys.Count == read.usages.Count && read.keys.Count == read.depths.Count
                ? read
                : throw new JsonException("Its three lists are not of one length.");
        }
        catch (JsonException exception)
        {
            Log.Exception(exception, nameof(VelmoraPlayerLoop));
        }
    }

    public string getFullpath(string? filename = null)
    {
        var folder = Path.Combine(Host.DataFolder ?? throw new InvalidOperationException("Nothing is kept without a data folder."), "PlayerLoops");
        Directory.CreateDirectory(folder);
        // A name, never a way out of the folder.
        return Path.Combine(folder, Path.GetFileName(string.IsNullOrEmpty(filename) ? name : filename) + ".json");
    }

    public void SaveToFile(string? filename = null) => Access(
        filename, path => File.WriteAllText(path, ToJson() + Environment.NewLine), "File was saved to: ", "Could not save file: ");

    public void LoadFromFile(string? filename = null) => Access(
        filename, path => OverrideFromJson(File.ReadAllText(path)), "Object was loaded from: ", "Could not load file: ");

    // Whoever asked is told of a failure, and so is the log.
    private void Access(string? filename, Action<string> work, string done, string failed)
    {
        var path = getFullpath(filename);
        try
        {
            work(path);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Exception(exception, failed + path);
            throw;
        }

        Log.Info(done + path);
    }

    private int IndexOf(string step) => data.keys.IndexOf(step) is >= 0 and var index ? index : throw new ArgumentException($"There is no step \"{step}\".");

    public sealed class VelmoraPlayerLoopData
    {
        public List<string> keys = [];
        public List<bool> usages = [];
        public List<int> depths = [];
    }
}

/// <summary>Puts a list of steps in force when it starts.</summary>
public sealed class PlayerLoopOverride : Behaviour
{
    public VelmoraPlayerLoop? playerLoop { get; set; }

    protected override void OnStarted()
    {
        if (playerLoop is null)
            return;
        if (playerLoop.Count == 0)
            playerLoop.RecursiveInit(FrameSteps.All);
        FrameSteps.LeaveOut(playerLoop.Keys.Where(step => !playerLoop.Get(step).IsUsed));
        Log.Info(string.Join(Environment.NewLine, playerLoop.Keys.Where(step => playerLoop.Get(step).IsUsed).Select(step => new string('\t', playerLoop.Get(step).Depth) + step).Prepend("ROOT NODE")));
    }
}
