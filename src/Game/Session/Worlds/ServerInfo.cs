/*
 * Turns a raw ServerData entry into an observable model of one world for the list of choices. The
 * constructor fills in what the list itself tells, replacing missing texts by empty ones. Describe
 * adds the details and the tribe numbers once the world's own answer is there; until then
 * detailedInfo is null and tribes is empty.
 */
using Velmora.Rules;

namespace DODezade;

/// <summary>A game world that the player can choose.</summary>
public sealed class ServerInfo : ObservableModel
{
    public ServerInfo()
    {
    }

    public ServerInfo(ServerData data)
    {
        // An entry without metadata gets an empty one, so the speed is then 0 and serverSpeed
        // reads "x0".
        var metadata = data.metadata ?? new();
        (uuid, url, name, type, subtitle) = (data.uuid ?? "", metadata.url ?? "", metadata.name ?? "", metadata.type ?? "", metadata.subtitle ?? "");
        hasEnded = data.end > 0;
        registrationClosed = data.HasFlag("registrationClosed");
        keyRequired = data.HasFlag("registrationKeyRequired");
        daysStarted = GetDaysStarted(data.start);
        // Stops the count at the end of the world. One that started on day 100 and ended on day
        // 300 shows 200 on day 400, not 300. A running world has end 0 and skips this.
        if (data.end > data.start)
            daysStarted = (int)Math.Min(daysStarted, (data.end - data.start) / Duration.Day);
        serverSpeed = $"x{metadata.speed}";
        // Only a missing background leads to a default; an empty text is kept.
        mainpageBackground = metadata.mainpageBackground?.ToLowerInvariant() ?? (metadata.speed > 1 ? "defaultSpeed" : "default");
        isTestEnvironment = data.isTestEnvironment;
    }

    [ObservableValue] public string uuid { get; set => Set(ref field, value); } = "";

    [ObservableValue] public string url { get; set => Set(ref field, value); } = "";

    [ObservableValue] public string name { get; set => Set(ref field, value); } = "";

    [ObservableValue] public string type { get; set => Set(ref field, value); } = "";

    [ObservableValue] public bool hasEnded { get; set => Set(ref field, value); }

    [ObservableValue] public bool registrationClosed { get; set => Set(ref field, value); }

    [ObservableValue] public bool keyRequired { get; set => Set(ref field, value); }

    /// <summary>
    /// The constructor leaves this at None; whoever knows the domain has to set it.
    /// </summary>
    [ObservableValue] public ServerDomain domain { get; set => Set(ref field, value); } = ServerDomain.None;

    /// <summary>Until its end, if it has ended; negative before the start.</summary>
    [ObservableValue] public int daysStarted { get; set => Set(ref field, value); }

    /// <summary>
    /// shownSpeed is computed from this value and has no setter, so its change is announced here.
    /// </summary>
    [ObservableValue] public string serverSpeed { get; set { if (Set(ref field, value)) NotifyObservers(nameof(shownSpeed)); } } = "";

    /// <summary>With the sign for "times" in place of the letter.</summary>
    [ObservableValue] public string shownSpeed => serverSpeed.Replace('x', '×');

    /// <summary>The player has opened the entry in the list.</summary>
    [ObservableValue] public bool detailsOpen { get; set => Set(ref field, value); }

    [ObservableValue] public ServerDetailedInfo? detailedInfo { get; set => Set(ref field, value); }

    [ObservableValue] public string mainpageBackground { get; set => Set(ref field, value); } = "";

    [ObservableValue] public string subtitle { get; set => Set(ref field, value); } = "";

    /// <summary>The numbers of those that one can play here.</summary>
    [ObservableValue] public ObservableList<int> tribes { get; } = [];

    [ObservableValue] public bool isTestEnvironment { get; set => Set(ref field, value); }

    /// <summary>
    /// Rounds down, not towards zero: half a day before the start gives -1, half a day after it
    /// gives 0. A negative start counts as 1970.
    /// </summary>
    public static int GetDaysStarted(long serverDataStart) =>
        (int)Math.Floor((Clock.UtcNow - DateTime.UnixEpoch).TotalDays - Math.Max(0, serverDataStart) / (double)Duration.Day);

    /// <summary>
    /// Can be called again: the list is emptied and refilled, and observers keep the same instance.
    /// A count of 6 or more gives six numbers, 4 or 5 gives five, and anything lower, even 0, gives
    /// three.
    /// </summary>
    public void Describe(ServerDetailedInfo info)
    {
        detailedInfo = info;
        tribes.Clear();
        tribes.AddRange(info.tribes switch
        {
            > 5 => [1, 2, 3, 6, 7, 8],
            >= 4 => [1, 2, 3, 6, 7],
            _ => [1, 2, 3],
        });
    }
}

/// <summary>Lets a view be pointed at one.</summary>
public sealed class InjectableServerInfo : InjectableViewModel
{
    [ObservableValue, InjectableValue(hasToBeSet = false)] public ServerInfo? serverInfo { get; set => SetObject(ref field, value); }
}
