/*
 * Shapes a world's card into the anonymous objects that clients receive: ListEntry for a line of
 * the world list, Details for its figures. Both work from the card and the moment they are given
 * and change nothing. ListEntry takes its identifier from WorldIdentifier and its subtitle from
 * Describe.
 */
using Velmora.LocalWorld.Data;
using Velmora.LocalWorld.Saving;
using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Server;

/// <summary>What a world tells everybody, logged in or not.</summary>
internal static class WorldInfo
{
    /// <summary>One line of the world list.</summary>
    public static object ListEntry(WorldCard world, Uri address, long now) => new
    {
        uuid = WorldIdentifier.Of(world),
        languages = new[] { "en", "de" },
        type = 0,
        name = world.Settings.Name,
        // Clients leave out what hasn't begun, and the clock may be behind.
        start = Math.Min(world.FoundedAt, now),
        end = Calendar.EndOf(world.FoundedAt, world.Victory) is var end && end <= now ? end : 0,
        domain = "Europe",
        flags = new { showInApp = "1", registrationClosed = "0", registrationKeyRequired = "0" },
        metadata = new
        {
            speed = world.Settings.Speed,
            mainpageGroups = Array.Empty<string>(),
            url = address.ToString(),
            name = world.Settings.Name,
            type = "",
            subtitle = Describe(world).ToString(),
        },
        isTestEnvironment = false,
    };

    /// <summary>
    /// The dates are moments counted from the founding, while the fields ending in InDays count
    /// down from the age and stop at 0 once the day has come.
    /// </summary>
    public static object Details(WorldCard world, long now)
    {
        // Where the clock is behind, a world can be ahead of it.
        var age = (int)(Math.Max(0, now - world.FoundedAt) / Duration.Day);
        // The age is in whole days: a day and a half after the founding gives 1. Distinct counts a
        // player once whose name is also among the neighbours' names.
        return new
        {
            tribes = Tribes.Playable.Count,
            ageInDays = age,
            speed = world.Settings.Speed,
            playersCount = Names.Players.Append(world.Settings.PlayerName).Distinct().Count(),
            mapSize = new { width = world.Settings.Size, height = world.Settings.Size },
            artefactsDate = world.FoundedAt + Calendar.Artefacts * Duration.Day,
            artefactsInDays = Math.Max(0, Calendar.Artefacts - age),
            constructionPlansDate = world.FoundedAt + Calendar.Plans * Duration.Day,
            constructionPlansInDays = Math.Max(0, Calendar.Plans - age),
        };
    }

    /// <summary>
    /// The first arm that fits wins, so the grown world stands before the untouched one, which
    /// would fit it too. IsUntouched ends when a login code is turned into the first cookie.
    /// </summary>
    private static Wording Describe(WorldCard world)
    {
        var tribe = Names.Tribe(world.Settings.Tribe);
        return world switch
        {
            { IsUntouched: true, Settings.IsGrown: true } => new("Two months old: three villages are yours already", "Zwei Monate alt: Drei Dörfer gehören dir schon"),
            { IsUntouched: true } => new($"New: it begins when you come. Your tribe: {tribe.English}", $"Neu: Sie beginnt, wenn du kommst. Dein Volk: {tribe.German}"),
            _ => new($"You are playing here already. Your tribe: {tribe.English}", $"Hier spielst du schon. Dein Volk: {tribe.German}"),
        };
    }
}
