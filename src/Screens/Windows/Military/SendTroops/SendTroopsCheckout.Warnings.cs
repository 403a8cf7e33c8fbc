using DODezade.Enums.UIComponents.Windows.RallyPoint;
using DODezade.Map;
using Velmora.Game.Backend;
using Velmora.Rules;
using Velmora.Screens.Military;
using Velmora.Screens.Windows;

namespace DODezade.UIComponents.Windows.RallyPoint;

// What the player should know before his troops leave.
public partial class SendTroopsCheckout
{
    private IReadOnlyList<string> animalWarnings = [];
    private readonly LastOnly forecasts = new();

    private void UpdateWarningAndError()
    {
        if (sendTroopInfo?.waves?.LastOrDefault(static wave => wave.sendTroopsResponseError is not null) is { } refused)
            sendTroopsResponseError = refused.sendTroopsResponseError!;
        if (sendTroopInfo?.attackType != AttackType.Settle)
            warningMessage = WriteAll([.. animalWarnings, WarningOfFriends(), WarningOfChiefs(), WarningOfSettlers()]);
        if (sendTroopInfo is { attackType: AttackType.Settle, targetMapCell: { } cell, waves: { } settlers } && ownVillage is not null)
        {
            warningMessage = MapCellRenderer.IsCellDeathZone(cell.x, cell.y) ? Translate.DoTranslate("a2b.core_siedeln_warning") : "";
            errorMessage = string.Join('\n', SettlingObstacles.Of(ownVillage, settlers.Sum(static wave => wave.selectableAmounts.GetUnitSelectedAmount(Units.Settler))));
        }

        UpdateUIElementsStatus();
    }

    /// <summary>In one box, so that none is hidden below the end of the page.</summary>
    private static string WriteAll(IEnumerable<string> warnings) => warnings.Where(static warning => warning.Length > 0).ToList() is [_, _, ..] several
        ? string.Join('\n', several.Select(static warning => "• " + warning))
        : string.Concat(warnings);

    /// <summary>They go to take a village from somebody.</summary>
    private bool TakesChiefs => sendTroopInfo is { attackType: AttackType.Attack, targetVillage.player: not null, waves: { } waves }
        && waves.Exists(static wave => wave.selectableAmounts.GetUnitSelectedAmount(Units.Chief) > 0);

    /// <summary>Against the animals of an oasis a few men are soon dead, and so is a hero. The first of several waves clears the way for the others.</summary>
    private async Promise AskForFate()
    {
        var question = forecasts.Begin();
        animalWarnings = [];
        if (sendTroopInfo is not { targetVillage: { typeEnum: OwnVillage.Type.FreeOasis } oasis } info || ownVillage is null || (info.waves?.Find(static wave => wave.heroSelected) ?? (info.waves is [var only] ? only : null)) is not { } wave)
            return;
        var warnings = await OasisForecast.Warn(wave.selectableAmounts, oasis, ownVillage);
        if (!question.IsLast)
            return;
        animalWarnings = warnings;
        UpdateWarningAndError();
    }

    /// <summary>Whoever attacks his own side should know it; nothing if he doesn't.</summary>
    private string WarningOfFriends()
    {
        if (sendTroopInfo is not { attackType: AttackType.Attack or AttackType.Raid, targetVillage.player: { } owner })
            return "";
        var key = relationToTargetVillage is TargetRelation.OwnAlliance or TargetRelation.Friendly ? "sendTroops_friend"
            : OwnPlayer.Get().HasTruceWith(owner) ? "sendTroops_truce"
            : null;
        return key is null ? "" : Translate.DoTranslate(key, "name", owner.nameDecoded);
    }

    /// <summary>What they win follows nobody who has no place for it.</summary>
    private string WarningOfChiefs()
    {
        if (!TakesChiefs || ownVillage is null)
            return "";
        if (sendTroopInfo!.targetVillage!.typeEnum == OwnVillage.Type.MainVillage)
            return Translate.DoTranslate("sendTroops_capital");
        if (!Expansion.GetNoFetchFromOwnVillageExpansion(ownVillage.id).HasPlaceIn(ownVillage))
            return Translate.DoTranslate("sendTroops_noPlaceForVillage", new Dictionary<string, string?> { ["name"] = ownVillage.nameDecoded, ["way"] = NextPlace.Say(ownVillage) });
        return OwnPlayer.Get().culturalPointsOverview?.AllowsVillage == false ? Translate.DoTranslate("sendTroops_noCultureForVillage") : "";
    }

    /// <summary>"All troops" takes them along, and they are dear.</summary>
    private string WarningOfSettlers() =>
        sendTroopInfo is { attackType: AttackType.Attack or AttackType.Raid, waves: { } waves } && waves.Exists(static wave => wave.selectableAmounts.GetUnitSelectedAmount(Units.Settler) > 0)
            ? Translate.DoTranslate("sendTroops_settlers")
            : "";
}
