using UUIDLibrary;

namespace DODezade;

/// <summary>An entry of the world list as it comes over the wire.</summary>
public sealed class ServerData
{
    private ParsedUuid? parsedUuid;

    public string? uuid { get; set; }

    public List<string>? languages { get; set; }

    public int type { get; set; }

    /// <summary>Not shown; see <see cref="Metadata.name"/>.</summary>
    public string? name { get; set; }

    /// <summary>Unix time in seconds.</summary>
    public long start { get; set; }

    /// <summary>0 while the world runs.</summary>
    public long end { get; set; }

    public string? domain { get; set; }

    public Dictionary<string, string>? flags { get; set; }

    public Metadata? metadata { get; set; }

    public bool isTestEnvironment { get; set; }

    public bool hasParseError { get; init; }

    public string? parseError { get; init; }

    public ParsedUuid ParsedUuid => parsedUuid ??= string.IsNullOrEmpty(uuid)
        ? throw new InvalidOperationException("uuid is null. Please first initialize the ServerData instance correctly.")
        : UuidParser.Parse(uuid);

    public bool HasFlag(string flag) => flags?.GetValueOrDefault(flag) is "1" or "true";

    /// <summary>How the world presents itself.</summary>
    public sealed class Metadata
    {
        public int speed { get; set; }

        /// <summary>The regions of a local world.</summary>
        public List<string>? mainpageGroups { get; set; }

        /// <summary>With its scheme.</summary>
        public string? url { get; set; }

        public string? name { get; set; }

        public string? type { get; set; }

        public string? mainpageBackground { get; set; }

        public string? subtitle { get; set; }
    }
}
