using DODezade.UIComponents.Windows.RallyPoint;

namespace DODezade.UIComponents.Windows.MarketplaceBuilding;

/// <summary>Where merchants may go: to one's own villages, and to those of friends and allies.</summary>
public class SendResourcesTargetSelectionController : GenericTargetSelection
{
    /// <summary>The own village that was tapped, until the world has said whether anybody can go there; otherwise 0.</summary>
    [ObservableValue] public int chosenId { get; private set => Set(ref field, value); }

    /// <summary>The player's other villages.</summary>
    [ObservableValue] public ObservableList<OwnVillage> ownVillages { get; } = [];

    [ObservableValue] public bool invalidTarget { get; private set => Set(ref field, value); }

    /// <summary>One tap is enough for one's own.</summary>
    [UICallable]
    public void ChooseOwn(OwnVillage village)
    {
        chosenId = village.id;
        GoTo(village.x, village.y);
        ConfirmChosen();
    }

    public override void DoAfterChangeChecks()
    {
        var player = OwnPlayer.Get();
        var isSitterWithoutRight = relationToTarget != TargetRelation.Own && !player.permissions.HasFlag(OwnPlayer.PermissionMask.SendResources);
        var obstacle = targetVillage switch
        {
            null => null,
            // An oasis has an owner, but nobody who would unload.
            { player: null } or { population: 0 } => "mapCell_noMarket",
            { id: var id } when id == player.currentVillageId => "targetSelection_alreadyThere_merchants",
            _ when ObstacleTo(targetVillage) is { } refusal => refusal,
            _ => isSitterWithoutRight ? "mapCell_sitterMerchants" : null,
        };
        invalidTarget = targetVillage is null || obstacle is not (null or "mapCell_sitterMerchants");
        enableConfirmButton = targetVillage is not null && obstacle is null;
        if (obstacle is not null)
            villageFetchServerError = Translate.DoTranslate(obstacle);
        ConfirmChosen();
    }

    protected override void OnEnabled()
    {
        clickOnDisabledVillageTranslationKey = "targetSelection_alreadyThere_merchants";
        base.OnEnabled();
        chosenId = 0;
        Setup(target: null);
        StageServiceProvider.Get<IVillageChangeService>().CallWithNewVillageData(ShowOwnVillages);
    }

    /// <summary>The key of the reason why merchants can't go to somebody's village; none when they can.</summary>
    protected virtual string? ObstacleTo(Village village) => relationToTarget >= TargetRelation.Friendly ? null : "gid17.cannot_send_resources_to_strangers";

    protected virtual void Confirm(Village village) => GetParentViewModel<SendResourcesController>()?.SelectTarget(village);

    private void ShowOwnVillages(OwnVillage current)
    {
        ownVillages.SyncWith(OwnVillage.CollectionGetFromOwnPlayerVillages(), village => village.id != current.id);
        CheckAgain();
    }

    private void ConfirmChosen()
    {
        if (chosenId == 0 || (targetVillage is null && villageFetchServerError is null))
            return;
        var canGo = enableConfirmButton && targetVillage?.id == chosenId;
        chosenId = 0;
        if (canGo)
            Confirm(targetVillage!);
    }
}
