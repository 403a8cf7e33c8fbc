/*
 * Prepares what an adventure brought, and its title, after each server answer. The base callback
 * runs first and already calls DescribeTitle, so the title can't rely on the values set after it.
 */
using System.Globalization;
using DODezade.Scripts.DataManagementHelpers;

namespace DODezade.Generated.GraphQL;

public partial class AdventureReport
{
    /// <summary>The units that the hero found.</summary>
    [ObservableValue] public TroopInfo? troopInfo { get; set => Set(ref field, value); }

    [ObservableValue] public ResourceAmounts? resourceAmounts { get; set => Set(ref field, value); }

    [ObservableValue] public bool nothingFound { get; set => Set(ref field, value); }

    /// <summary>
    /// Read from the village itself and not from the stored info, so a new name appears when the
    /// title is next written.
    /// </summary>
    protected override string? VillageInTitle => sourceVillage?.nameDecoded;

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        if (unit is { } found)
            troopInfo = new(found.tribeId, found.unitId, found.amount);
        iconIndex = ReportIconUtil.GetCorrectIndex(ReportIcon.HERO_ADVENTURE);
        resourceAmounts = new(addedResources);
        // Tests the raw fields, since resourceAmounts is an object even when addedResources is
        // null.
        nothingFound = addedResources is null && silver is null && item is null && unit is null;
    }

    protected override string DescribeTitle(ReportTranslationInformation info)
    {
        var place = Sent(adventure);
        info.villageName = sourceVillage?.nameDecoded;
        info.coordX = place.x.ToString(CultureInfo.InvariantCulture);
        info.coordY = place.y.ToString(CultureInfo.InvariantCulture);
        // Without a source village there is no name to fill in, so another sentence is chosen.
        return sourceVillage is null ? "report_icon_21" : "bestreitet_abenteuer";
    }
}
