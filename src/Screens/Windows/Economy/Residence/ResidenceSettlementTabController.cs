/*
 * Works out how many village slots the player has used and has left, and when culture production
 * will open the next one. OnOpen asks the village service for the current village;
 * CurrentVillageChanged keeps it and fetches the list of villages anew, and ShowSlots fills the
 * observable values from that list, the player's culture overview and the hero. The opener below
 * shows the same controller in a popup, where it has to call OnOpen itself.
 */
using RADadedudev.GraphQL;

namespace DODezade.UIComponents.Windows;

/// <summary>How many villages the player may have, and when there can be one more.</summary>
public class ResidenceSettlementTabController : DetailWindowTabController
{
    private GraphQLFetchableList<OwnVillage>? villages;
    private OwnVillage? currentVillage;

    [ObservableValue] public CulturalPointsOverview? cpOverview { get; private set => Set(ref field, value); }

    [ObservableValue] public int tribe { get; private set => Set(ref field, value); }

    [ObservableValue] public int slotsUsedByVillages { get; private set => Set(ref field, value); }

    [ObservableValue] public int slotsUsedByCities { get; private set => Set(ref field, value); }

    [ObservableValue] public int slotsUsed { get; private set => Set(ref field, value); }

    [ObservableValue] public int slotsFree { get; private set => Set(ref field, value); }

    [ObservableValue] public int cpProductionHere { get; private set => Set(ref field, value); }

    [ObservableValue] public int cpProductionOtherVillages { get; private set => Set(ref field, value); }

    [ObservableValue] public int totalCpProduction { get; private set => Set(ref field, value); }

    /// <summary>Server time; 0 when nothing leads there.</summary>
    [ObservableValue] public int nextSlotPrediction { get; private set => Set(ref field, value); }

    public override void OnOpen(int tabNumber) => StageServiceProvider.Get<IVillageChangeService>().CallWithNewVillageData(CurrentVillageChanged);

    private void CurrentVillageChanged(OwnVillage village)
    {
        (currentVillage, tribe) = (village, village.tribeId);
        // What was built elsewhere brings culture, too.
        villages = OwnVillage.CollectionGetFromOwnPlayerVillages(forceRefresh: true);
        ObserveWholeOnly(villages, ShowSlots);
    }

    private void ShowSlots()
    {
        // Both fields come from CurrentVillageChanged; without them nothing is touched and the
        // former values stay.
        if (currentVillage is not { } village || villages is null)
            return;

        cpOverview = OwnPlayer.Get().culturalPointsOverview;
        (slotsUsedByVillages, slotsUsedByCities) = (villages.Count, 0);
        slotsUsed = slotsUsedByVillages + slotsUsedByCities;
        // Without an overview the limit counts as 0, so two villages then give -2.
        slotsFree = (cpOverview?.maxControllableVillages ?? 0) - slotsUsed;
        var production = villages.Sum(static other => other.cpProduction);
        cpProductionHere = village.cpProduction;
        // With 30 here and 50 and 20 elsewhere, production is 100 and the others make 70.
        cpProductionOtherVillages = production - village.cpProduction;
        // Hero and bonus count only in the total: with 5 and 10 on top of 100 it is 115, more than
        // the two parts together. The prediction needs this full sum.
        totalCpProduction = production + OwnHero.GetFromOwnPlayerHero().cpProduction + (cpOverview?.cpProductionBonus?.value ?? 0);
        nextSlotPrediction = cpOverview?.WhenNextVillage(totalCpProduction) ?? 0;
    }
}

public static class SettlementInfoOpener
{
    /// <summary>How many villages the player may have, wherever that matters.</summary>
    public static ResidenceSettlementTabController? OpenResidenceSettleInfoPopup(this DetailWindowsShowController opener)
    {
        // Null when the popup isn't shown or holds no such controller; inactive nodes are
        // searched, too.
        var info = opener.ShowPopup(DetailWindows.ResidenceSettleInfoPopup)?.Node.GetInChildren<ResidenceSettlementTabController>(includeInactive: true).FirstOrDefault();
        // OnOpen doesn't read the number, so 0 does for a popup without tabs.
        info?.OnOpen(0);
        return info;
    }

    [WindowSample(DetailWindows.ResidenceSettleInfoPopup)]
    private static void ShowSample() => Opener.OpenResidenceSettleInfoPopup();
}
