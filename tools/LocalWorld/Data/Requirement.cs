using System.Globalization;

namespace Velmora.LocalWorld.Data;

/// <summary>A building that must stand at a level; a negative type must not stand at all.</summary>
public readonly record struct Requirement(int Type, int Level)
{
    /// <summary>Reads "15:4;19:2/20:1": groups that must all be met, each by one of its alternatives.</summary>
    public static Requirement[][] ReadGroups(string text) =>
        [.. text.Split(';', StringSplitOptions.RemoveEmptyEntries).Select(group => group.Split('/').Select(Read).ToArray())];

    private static Requirement Read(string text)
    {
        var parts = text.Split(':');
        return new Requirement(
            int.Parse(parts[0], CultureInfo.InvariantCulture), int.Parse(parts[1], CultureInfo.InvariantCulture));
    }
}
