using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Server;

/// <summary>What a world tells everybody, logged in or not.</summary>
internal static class WorldInfo
{
    /// <summary>One line of the world list.</summary>
    public static object ListEntry(GameWorld world, Uri address) => new
    {
        uuid = WorldIdentifier.Of(world.State),
        languages = new[] { "en", "de" },
        type = 0,
        name = world.Settings.Name,
        start = world.State.FoundedAt,
        end = 0,
        domain = "Europe",
        flags = new { showInApp = "1", registrationClosed = "0", registrationKeyRequired = "0" },
        metadata = new
        {
            speed = world.Speed,
            mainpageGroups = Array.Empty<string>(),
            url = address.ToString(),
            name = world.Settings.Name,
            type = "",
            subtitle = "On this device",
        },
        isTestEnvironment = true,
    };

    public static object Details(GameWorld world) => new
    {
        tribes = Tribes.Playable.Count,
        ageInDays = world.Age,
        speed = world.Speed,
        playersCount = world.State.Players.Count,
        mapSize = new { width = world.Settings.Size, height = world.Settings.Size },
        artefactsDate = world.State.FoundedAt + Calendar.Artefacts * 86_400,
        artefactsInDays = Math.Max(0, Calendar.Artefacts - world.Age),
        constructionPlansDate = world.State.FoundedAt + Calendar.Plans * 86_400,
        constructionPlansInDays = Math.Max(0, Calendar.Plans - world.Age),
    };
}
