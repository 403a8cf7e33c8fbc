using DODezade.Scripts.DataManagementHelpers;
using DODezade.UIComponents.Windows;
using RestAPI.Model;
using Velmora.Game.Backend.Rest;
using Velmora.Rules;

namespace DODezade.Scripts.UIComponents.Popups.Cancel;

public enum CancelType
{
    Improvement,
    Research,
    Construction,
}

/// <summary>Asks before an order is cancelled, and says what comes back of its cost.</summary>
public class CancelPopupController : DetailWindowController
{
    private Dictionary<string, string> translations = [];
    private IRestApiService? restApiService;
    private int eventID;

    /// <summary>0 for what waits for the master builder.</summary>
    private int endsAt;

    [ObservableValue] public CancelType type { get; private set => Set(ref field, value); }

    [ObservableValue] public string objectName { get; private set => Set(ref field, value); } = "";

    [ObservableValue] public int objectLevel { get; private set => Set(ref field, value); }

    /// <summary>The master builder pays when he begins, so what waits for him gives nothing back.</summary>
    [ObservableValue] public bool isPaid { get; private set => Set(ref field, value); }

    [ObservableValue] public int refundPercentage { get; private set => Set(ref field, value); }

    /// <summary>No level can be built on one that never comes: so many go with it.</summary>
    [ObservableValue] public int laterOrders { get; private set => Set(ref field, value); }

    /// <summary>These.</summary>
    [ObservableValue] public string laterLevels { get; private set => Set(ref field, value); } = "";

    [ObservableValue] public ResourceAmounts? resourceAmounts { get; private set => Set(ref field, value); }

    public void Init(UnitInDevelopment unit, CancelType cancelType)
    {
        (type, eventID, endsAt, objectLevel, isPaid) = (cancelType, unit.eventId, unit.finishedAt, unit.upgradeToLevel, true);
        objectName = TextOf(unit.troopInfo?.translateKey ?? "");
        if (cancelType == CancelType.Research)
        {
            ShowLater([]);
            (resourceAmounts, refundPercentage) = (unit.troopInfo?.unitInfo?.researchCostObject, 100);
            return;
        }

        var baseCost = unit.troopInfo?.unitInfo?.upgradeCostObject ?? new();
        unit.troopInfo?.upgradeCost = CalculateUnitRefundedResources(baseCost, unit.upgradeToLevel);
        List<int> later = [.. (Smithy.GetNoFetchFromOwnVillageSmithy(OwnPlayer.Get().currentVillageId).unitsUnderResearch ?? [])
            .Where(other => other.id == unit.id && other.upgradeToLevel > unit.upgradeToLevel).Select(static other => other.upgradeToLevel).Order()];
        ShowLater(later);
        SetRefund(later.Prepend(unit.upgradeToLevel), level => CalculateUnitRefundedResources(baseCost, level));
    }

    public void Init(BuildEvent activity, CancelType cancelType)
    {
        (type, eventID, objectLevel) = (cancelType, activity.id, activity.aspiredLevel);
        isPaid = activity.typeEnum != BuildEvent.BuildEventType.MasterBuilderTask;
        endsAt = isPaid ? activity.timestamp : 0;
        objectName = TextOf($"allgemein.gid{activity.buildingTypeId}");
        List<BuildEvent> later = [.. (OwnVillage.GetCurrent()?.buildEvents ?? [])
            .Where(other => other.slotId == activity.slotId && other.aspiredLevel > activity.aspiredLevel).OrderBy(static other => other.aspiredLevel)];
        ShowLater(later.ConvertAll(static order => order.aspiredLevel));
        if (BootstrapData.Get().GetBuilding(activity.buildingTypeId)?.levels is { } levels)
        {
            SetRefund(
                later.Where(static order => order.typeEnum != BuildEvent.BuildEventType.MasterBuilderTask).Select(static order => order.aspiredLevel).Prepend(activity.aspiredLevel),
                level => levels.ElementAtOrDefault(Math.Max(level, 1) - 1)?.buildCostObject ?? new());
        }
    }

    /// <summary>
    /// The question is closed at once; a refusal is told like every other error. Then too the lists are asked for again: what can't be
    /// cancelled is done or gone, and it is they that are old.
    /// </summary>
    [UICallable]
    public void CancelUpgrade() => CancelUpgrade(eventID);

    public void CancelUpgrade(int id)
    {
        (type == CancelType.Construction ? CancelConstruction(id) : CancelUnit(id, type)).Done();
        Hide();
    }

    /// <summary>What a level of an improvement costs; level 0 stands for the base cost.</summary>
    public static ResourceAmounts CalculateUnitRefundedResources(ResourceAmounts amounts, int level) =>
        new([.. amounts.GetAsArray().Select(amount => Amounts.AtUnitLevel(amount, level))]);

    protected override void OnCreated()
    {
        base.OnCreated();
        translations = StageServiceProvider.Instance?.GetService<ILanguageService>()?.GetLanguageDictionary() ?? [];
        restApiService = StageServiceProvider.Instance?.GetService<IRestApiService>();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        endsAt = 0;
        RepeatedCallHelper.RepeatedCallingUnique(CloseAtTheEnd, 1.0, Node);
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        RepeatedCallHelper.StopRepeatedCalling(CloseAtTheEnd);
    }

    /// <summary>What is done can't be cancelled any more.</summary>
    private void CloseAtTheEnd()
    {
        if (endsAt > 0 && endsAt <= GameHelper.GetTimestamp())
            Hide();
    }

    private async Promise CancelConstruction(int id)
    {
        try { await restApiService!.BuildingApi.BuildingCancel(id); }
        finally { OwnVillage.Get(forceRefresh: true, OwnPlayer.Get().currentVillageId, OwnVillage.Query.FinishedImmediately); }
    }

    private async Promise CancelUnit(int id, CancelType cancelled)
    {
        var body = new CancelUnitResearchRequestBody(id, CancelUnitResearchRequestBody.ActionEnum.Research);
        var units = restApiService!.UnitsApi;
        try
        {
            await TwoStepCommand.Send(units.CancelUnitResearchGetOneTimeToken(body), nonce => units.CancelUnitResearchConfirmAction(nonce, body));
        }
        finally
        {
            var village = OwnPlayer.Get().currentVillageId;
            OwnVillage.Get(forceRefresh: true, village, OwnVillage.Query.FinishedImmediately);
            if (cancelled == CancelType.Research)
                Academy.GetFromOwnVillageAcademy(forceRefresh: true, village);
            else
                Smithy.GetFromOwnVillageSmithy(forceRefresh: true, village);
        }
    }

    private void ShowLater(List<int> levels) => (laterOrders, laterLevels) = (levels.Count, string.Join(", ", levels));

    // Of each level comes back what the one before it costs. The share is that of the clay; what costs none has no share to speak of.
    private void SetRefund(IEnumerable<int> dropped, Func<int, ResourceAmounts> costOf)
    {
        var levels = dropped.ToList();
        var (refund, cost) = (Sum(levels.Select(level => costOf(level - 1))), Sum(levels.Select(costOf)));
        (resourceAmounts, refundPercentage) = (refund, cost.clay > 0 ? (int)((double)refund.clay / cost.clay * 100) : 0);
    }

    private static ResourceAmounts Sum(IEnumerable<ResourceAmounts> amounts) =>
        amounts.Aggregate(new ResourceAmounts(), static (sum, next) => new([.. sum.GetAsArray().Zip(next.GetAsArray(), static (a, b) => a + b)]));

    private string TextOf(string key) => translations.GetValueOrDefault(key, key);
}
