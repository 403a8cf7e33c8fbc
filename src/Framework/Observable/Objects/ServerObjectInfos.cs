using System.Text.RegularExpressions;

namespace RADadedudev;

/// <summary>Which object of the server a model object stands for, and how fresh it is. Times are Unix seconds of the server's clock; 0 is never.</summary>
public sealed partial class ServerObjectInfos
{
    /// <summary>The object's key in the cache, which for fetched objects is their request path.</summary>
    public string serverId { get; set; } = "";

    /// <summary>The key for logs. Texts are left out of it: one can be what a player looked for, or what lets others read a report.</summary>
    public string loggedId => Texts().Replace(serverId, "\"...\"");

    /// <summary>The object holds data of the server.</summary>
    public bool isFilled { get; set; }

    public long lastRequestedTime { get; set; }

    public long lastFilledTime { get; set; }

    /// <summary>Counts up with each change that was pushed; 0 for none.</summary>
    public int serialNumber { get; set; }

    /// <summary>The server said that the object is gone.</summary>
    public bool isDeleted { get; set; }

    [GeneratedRegex("\"(?:[^\"\\\\]|\\\\.)*\"")]
    private static partial Regex Texts();
}
