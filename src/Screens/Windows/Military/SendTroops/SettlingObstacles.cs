using System.Globalization;
using DODezade.Scripts.DataManagementHelpers;
using Velmora.Rules;
using Velmora.Screens.Windows;

namespace Velmora.Screens.Military;

/// <summary>What keeps settlers at home: the sheet of a free valley says it, and so does the last step before they leave.</summary>
public static class SettlingObstacles
{
    /// <param name="settlers">How many could go.</param>
    /// <returns>A sentence for each.</returns>
    public static IReadOnlyList<string> Of(OwnVillage village, int settlers)
    {
        ArgumentNullException.ThrowIfNull(village);
        List<string> obstacles = [];
        if (settlers < Settling.Settlers)
            obstacles.Add(Translate.DoTranslate("mapCell_tooFewSettlers", new Dictionary<string, string?> { ["needed"] = Count(Settling.Settlers), ["current"] = Count(settlers) }));
        var baggage = new ResourceAmounts(Settling.Baggage);
        if (village.resources is { } stocks && !stocks.resourceAmounts.IsMoreOrEqualThan(baggage))
        {
            // So the stocks are looked at again when they will do.
            stocks.AwaitEnough(baggage);
            obstacles.Add(Translate.DoTranslate("a2b.zu_wenig_rohstoffe"));
        }

        if (OwnPlayer.Get().culturalPointsOverview is { AllowsVillage: false } culture)
            obstacles.Add(string.Create(CultureInfo.InvariantCulture, $"{Translate.DoTranslate("a2b.zu_wenig_kulturpunkte")}{culture.producedForNextLevel}/{culture.diffNeededForNextLevel}"));
        if (!Expansion.GetNoFetchFromOwnVillageExpansion(village.id).HasPlaceIn(village))
            obstacles.Add(Translate.DoTranslate("mapCell_noPlaceForVillage", new Dictionary<string, string?> { ["name"] = village.nameDecoded, ["way"] = NextPlace.Say(village) }));
        return obstacles;

        static string Count(int amount) => amount.ToString(CultureInfo.InvariantCulture);
    }
}
