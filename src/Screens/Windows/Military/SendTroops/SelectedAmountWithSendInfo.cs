using DODezade.Enums.UIComponents.Windows.RallyPoint;
using DODezade.Scripts.DataManagementHelpers;
using RestAPI.Client;
using Velmora.Game.Backend;

namespace DODezade.UIComponents.Windows.RallyPoint;

public enum ScoutingTarget
{
    NoSelection = 0,
    ResourcesAndTroops = 1,
    DefencesAndTroops = 2,
}

/// <summary>One of several groups of troops that leave together.</summary>
public partial class SelectedAmountWithSendInfo : ObservableModel
{
    private readonly LastOnly questions = new();

    public SelectedAmountWithSendInfo() : this(new())
    {
    }

    public SelectedAmountWithSendInfo(SelectableAmounts selectableAmounts) => this.selectableAmounts = selectableAmounts;

    [ObservableValue] public SelectableAmounts selectableAmounts { get; set => Set(ref field, value); }

    /// <summary>Only scouts are chosen, so they must be told what to look for.</summary>
    [ObservableValue] public bool scoutingOptionsAvailable { get; set => Set(ref field, value); }

    /// <summary>In seconds, as the server counts it.</summary>
    [ObservableValue] public int duration { get; set => Set(ref field, value); }

    [ObservableValue] public int arrivalTime { get; set => Set(ref field, value); }

    [ObservableValue] public bool catapultsSelected { get; set => Set(ref field, value); }

    [ObservableValue] public bool heroSelected { get; set => Set(ref field, value); }

    [ObservableValue] public ScoutingTarget scoutingTarget { get; set => Set(ref field, value); }

    /// <summary>The kind of building that catapults aim at; 99 for any, 0 for none.</summary>
    [ObservableValue] public int selectedKata { get; set => Set(ref field, value); }

    [ObservableValue] public int selectedKata2 { get; set => Set(ref field, value); }

    /// <summary>Why the server lets them walk nowhere; it wouldn't let them leave either.</summary>
    [ObservableValue] public string? sendTroopsResponseError { get; set => Set(ref field, value); }

    /// <returns>Settled when the server has told how long they walk.</returns>
    public Promise UpdateInfos(SendTroopInfo info)
    {
        catapultsSelected = selectableAmounts.GetUnitSelectedAmount(TroopInfo.CatapultTroopId) > 0;
        heroSelected = selectableAmounts.TryGetUnit(TroopInfo.HeroUid)?.selectedAmount > 0;
        return info is { TargetMapId: not 0, originVillageId: not 0, fromMapId: not 0 } && selectableAmounts.GetTotalSelectedUnits() > 0
            ? UpdateArrivalTime(info.originVillageId, info.fromMapId, info.TargetMapId)
            : Promise.Resolved();
    }

    public void SetScoutingMissionOptionsAvailable(AttackType attackType, int tribeId)
    {
        scoutingOptionsAvailable = attackType is AttackType.Attack or AttackType.Raid
            && selectableAmounts.selectableUnits.TrueForAll(unit => unit.selectedAmount <= 0 || unit.info?.tid == TroopInfo.GetScoutingTroopUnitId(tribeId));
    }

    public async Promise UpdateArrivalTime(int originVillageId, int fromMapId, int targetId)
    {
        var question = questions.Begin();
        try
        {
            var answer = await StageServiceProvider.Get<IRestApiService>().TroopApi.TroopGetDistanceSpeedAndDuration(
                new(originVillageId, fromMapId, targetId, SendTroopsRestApiDataHelper.TransformToRestApiInput(selectableAmounts.selectableUnits), useShip: false));
            // The player has chosen others since: these would arrive at another time.
            if (!question.IsLast)
                return;
            sendTroopsResponseError = null;
            (duration, arrivalTime) = (answer.ResponseBody!.Data!.Duration, answer.ResponseBody.Data.TimeOfArrival);
        }
        catch (ApiException exception)
        {
            SendTroopsRestApiDataHelper.LogFailure(exception, nameof(SelectedAmountWithSendInfo));
            if (question.IsLast)
                (duration, arrivalTime, sendTroopsResponseError) = (0, 0, SendTroopsRestApiDataHelper.MessageOf(exception));
        }
        catch (IrregularApiException exception)
        {
            // Without an answer nobody knows the time, but they may go.
            SendTroopsRestApiDataHelper.LogFailure(exception, nameof(SelectedAmountWithSendInfo));
        }
    }
}

public class InjectableSelectedAmountWithSendInfo : InjectableViewModel
{
    [ObservableValue, InjectableValue(hasToBeSet = false)]
    public SelectedAmountWithSendInfo? selectedAmountWithSendInfo { get; set => SetObject(ref field, value); }
}
