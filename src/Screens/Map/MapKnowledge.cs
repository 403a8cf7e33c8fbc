using DODezade.VillageView;
using SkiaSharp;

namespace Velmora.Screens.Map;

/// <summary>What all blocks of the map share beside its cells.</summary>
public sealed class MapKnowledge
{
    /// <summary>The hero's adventures by the id of their cell.</summary>
    public Dictionary<int, Adventure> Adventures { get; } = [];

    /// <summary>The player's marks, flags and movements, likewise.</summary>
    public Dictionary<int, MapPlayerData> PlayerData { get; } = [];

    /// <summary>What the server's hash was when the villages of a block came, by its first cell.</summary>
    public Dictionary<(int X, int Y), string?> Hashes { get; } = [];

    public bool IsZoomedOut { get; set; }

    /// <summary>White by day, that of the moon at night.</summary>
    public SKColor Light { get; set; } = SKColors.White;

    public bool IsNight => Light == DayNightController.Moonlight;
}
