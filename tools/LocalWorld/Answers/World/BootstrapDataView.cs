/*
 * Gathers the fixed rules that clients need: tribes, buildings, prices, map, features and
 * languages. BootstrapDataView draws on the Catalogue and on the world's settings, and passes the
 * world's speed to the views whose durations or yields depend on it. The features are constants,
 * and the prices come from GoldPrices. The languages are read once from a resource inside the
 * assembly and then shared by all answers.
 */
using System.Text.Json;
using Velmora.LocalWorld.Data;
using Velmora.LocalWorld.Land;
using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Answers;

/// <summary>The rules of the world, which clients keep.</summary>
internal sealed class BootstrapDataView(GameWorld world)
{
    /// <summary>
    /// Tribes get the speed because their units and merchants scale with it: a merchant speed of 16
    /// is 48 in a world of speed 3.
    /// </summary>
    public IEnumerable<TribeView> tribes => Catalogue.Tribes.Select(tribe => new TribeView(tribe, world.Speed));
    public IEnumerable<BootstrapBuildingView> buildings => Catalogue.Buildings.Select(type => new BootstrapBuildingView(type, world.Speed));
    public GoldActionPricesView goldActionPrices => new();
    public MapConfigurationView mapConfiguration => new(world.Settings.Size);
    public ServerSupportedFeaturesView serverSupportedFeatures => new();
    public ServerConfigurationView serverConfiguration => new(world.Speed);
    public IEnumerable<LanguageView> languages => LanguageView.All;
    public long timestamp => world.Now;
    public string serverTimezoneOffset => world.UtcOffset;
}

/// <summary>
/// The map is square, so one size serves as both width and height.
/// </summary>
internal sealed class MapConfigurationView(int size)
{
    public int width => size;
    public int height => size;
    public int coreRadius => Terrain.CoreRadius;
}

internal sealed class ServerConfigurationView(int value)
{
    public int speed => value;
}

/// <summary>What this world has. All that is not named here it has not.</summary>
internal sealed class ServerSupportedFeaturesView
{
    public bool allianceBonus => true;
    public bool tribesEgyptiansAndHuns => true;
    public bool tribesSpartans => true;
    public bool resourcesInHeroBag => true;
    public bool travelOverTheWorldEdge => true;
    public bool forwardingTroops => true;

    /// <summary>A village keeps its tribe, whoever takes it.</summary>
    public bool keepVidOnConquer => true;
    public MergingTroopsFeatureView mergingTroops => new();
}

internal sealed class MergingTroopsFeatureView
{
    public bool enabled => true;
    /// <summary>
    /// Taken from Merger, as are the next two, so that clients reckon with the constants of the
    /// simulation itself.
    /// </summary>
    public int goldLimit => Merger.GoldADay;
    public int minimumCost => Merger.Minimum;
    public int costDivider => Merger.Divider;
    public int costMultiplier => 1;
}

/// <summary>
/// Prices in gold. Actions without a price of their own share AnythingElse, so changing that
/// constant changes them all at once.
/// </summary>
internal sealed class GoldActionPricesView
{
    public int plus => GoldPrices.Plus;
    public int resourceBonusLumber => GoldPrices.ProductionBonus;
    public int resourceBonusClay => GoldPrices.ProductionBonus;
    public int resourceBonusIron => GoldPrices.ProductionBonus;
    public int resourceBonusCrop => GoldPrices.ProductionBonus;
    public int immediateConstruction => GoldPrices.FinishAtOnce;
    public int npcMerchant => GoldPrices.Exchange;
    public int goldClub => GoldPrices.GoldClub;
    public int masterBuilder => GoldPrices.MasterBuilder;
    public int troopsReturnNow => GoldPrices.AnythingElse;
    public int troopsEscape => GoldPrices.AnythingElse;
    public int tradeRoute => GoldPrices.AnythingElse;
    public int troopsRestore => GoldPrices.AnythingElse;
    public int silver => GoldPrices.AnythingElse;
    public int activeToGold => GoldPrices.AnythingElse;
    public int accountNameChange => GoldPrices.AnythingElse;
    public int demolishNow => GoldPrices.AnythingElse;
    public int remoteArtifact => GoldPrices.AnythingElse;
    public int vacationModeAbort => GoldPrices.AnythingElse;
    public int villageRemoteArtifact => GoldPrices.AnythingElse;
    public int mergeTroops => GoldPrices.AnythingElse;
    public int allianceBonusDonation => GoldPrices.AnythingElse;
    public int waveBuilder => GoldPrices.AnythingElse;
    public int rearrangeBuildings => GoldPrices.AnythingElse;
    public int heroAppearance => GoldPrices.AnythingElse;
    public int hospitalBonus => GoldPrices.AnythingElse;
}

/// <summary>The languages that players can name in their profiles, from the list that the client offers.</summary>
internal sealed record LanguageView(
    string id, string flag, string langNative, string langEnglish, string countryNative, string countryEnglish, string direction)
{
    /// <summary>
    /// Filled when the type is first initialised and kept from then on, so a failure in Read
    /// surfaces as a type initialisation error.
    /// </summary>
    public static IReadOnlyList<LanguageView> All { get; } = Read();

    private static List<LanguageView> Read()
    {
        // The name must match the embedded resource exactly; otherwise the stream is null and
        // deserialising throws.
        using var stream = typeof(LanguageView).Assembly.GetManifestResourceStream("languages.json")!;
        // The file is keyed by language id, so the key is copied into id and replaces whatever the
        // entry itself holds there. The other names must match the JSON in case as well.
        return [.. JsonSerializer.Deserialize<Dictionary<string, LanguageView>>(stream)!.Select(static entry => entry.Value with { id = entry.Key })];
    }
}
