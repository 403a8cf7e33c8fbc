using DODezade.Utilities;

namespace DODezade.UIComponents.Windows.MarketplaceBuilding;

/// <summary>Where merchants may go: to one's own villages, and to those of friends and allies.</summary>
public class SendResourcesTargetSelectionController : VDMViewModel
{
    /// <summary>The player's other villages.</summary>
    [ObservableValue] public ObservableList<OwnVillage> ownVillages { get; } = [];

    [ObservableValue] public string x { get; set => Set(ref field, value); } = "";

    [ObservableValue] public string y { get; set => Set(ref field, value); } = "";

    [ObservableValue] public Village? targetVillage { get; private set => Set(ref field, value); }

    [ObservableValue] public TargetRelation relationToTarget { get; private set => Set(ref field, value); }

    [ObservableValue] public bool invalidTarget { get; private set => Set(ref field, value); }

    [ObservableValue] public bool enableConfirmButton { get; private set => Set(ref field, value); }

    [UICallable]
    public Promise ChooseOwn(OwnVillage village) => Find(village.x, village.y, confirms: true);

    [UICallable]
    public Promise FindTarget() => TypedNumber.Read(x) is { } column && TypedNumber.Read(y) is { } row ? Find(column, row, confirms: false) : Promise.Resolved();

    protected override void OnEnabled()
    {
        base.OnEnabled();
        (x, y, targetVillage, invalidTarget, enableConfirmButton) = ("", "", null, false, false);
        StageServiceProvider.Instance?.GetService<IVillageChangeService>()?.CallWithNewVillageData(ShowOwnVillages);
    }

    /// <summary>Whether merchants may go to a village of somebody with this relation to the player.</summary>
    protected virtual bool CanTrade(Village village, TargetRelation relation) => relation >= TargetRelation.Friendly;

    protected virtual void TargetChanged()
    {
    }

    private void ShowOwnVillages(OwnVillage current) =>
        ownVillages.SyncWith(OwnVillage.CollectionGetFromOwnPlayerVillages(), village => village.id != current.id);

    private async Promise Find(int column, int row, bool confirms)
    {
        var cell = await MapCell.PromiseGet(new Coordinate { x = column, y = row });
        targetVillage = cell.village;
        var player = OwnPlayer.Get();
        relationToTarget = player.GetRelationToPlayer(targetVillage?.player);
        invalidTarget = targetVillage?.player is null || targetVillage.id == player.currentVillageId || !CanTrade(targetVillage, relationToTarget);
        enableConfirmButton = !invalidTarget && (player.permissions.HasFlag(OwnPlayer.PermissionMask.SendResources) || relationToTarget == TargetRelation.Own);
        TargetChanged();
        if (confirms && enableConfirmButton)
            GetParentViewModel<SendResourcesController>()?.SelectTarget(targetVillage!);
    }
}
