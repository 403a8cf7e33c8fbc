using DODezade.Enums.UIComponents.Windows.RallyPoint;
using DODezade.UIComponents.Windows.RallyPoint;

namespace DODezade.Scripts.DataManagementHelpers;

/// <summary>Troops that the player is about to send: where from, where to, what for, and in which waves.</summary>
public class SendTroopInfo : ObservableModel
{
    public SendTroopInfo()
    {
    }

    public SendTroopInfo(AttackType attackType, int originVillageId, int fromMapId, int fromVillageId)
    {
        (this.originVillageId, this.fromMapId, this.fromVillageId, waves) = (originVillageId, fromMapId, fromVillageId, []);
        SetAttackType(attackType);
    }

    public enum WaveEditType
    {
        None = 0,
        Add = 1,
        Edit = 2,
    }

    /// <summary>The village that the troops belong to.</summary>
    [ObservableValue] public int originVillageId { get; set => Set(ref field, value); }

    [ObservableValue] public int fromMapId { get; set => Set(ref field, value); }

    /// <summary>The village in which they stand.</summary>
    [ObservableValue] public int fromVillageId { get; set => Set(ref field, value); }

    [ObservableValue] public AttackType attackType { get; set => Set(ref field, value); }

    [ObservableValue] public Village? targetVillage { get; set => Set(ref field, value); }

    [ObservableValue] public MapCell? targetMapCell { get; set => Set(ref field, value); }

    /// <summary>What kind of land that is, in the player's language.</summary>
    [ObservableValue] public string targetMapCellTypeName { get; set => Set(ref field, value); } = "";

    /// <summary>Catapults may aim: only an attack on a village gives them time for it.</summary>
    [ObservableValue] public bool validCatapultTarget { get; set => Set(ref field, value); }

    [ObservableValue] public ResourceAmounts? resourceAmounts { get; set => Set(ref field, value); }

    [ObservableValue] public ObservableList<SelectedAmountWithSendInfo>? waves { get; set => Set(ref field, value); }

    [ObservableValue] public WaveEditType waveEditType { get; set => Set(ref field, value); }

    [ObservableValue] public int lastEditedWaveIndex { get; set => Set(ref field, value); }

    /// <summary>The number of the cell they go to; 0 without a target.</summary>
    public int TargetMapId => targetVillage?.mapId ?? targetMapCell?.id ?? 0;

    public SendTroopInfo SetAttackType(AttackType type)
    {
        attackType = type;
        CheckCatapults();
        return this;
    }

    public SendTroopInfo SetOriginVillageId(int id)
    {
        originVillageId = id;
        return this;
    }

    public SendTroopInfo SetMapFromId(int cell)
    {
        fromMapId = cell;
        return this;
    }

    public SendTroopInfo SetVillageFromId(int id)
    {
        fromVillageId = id;
        return this;
    }

    public SendTroopInfo SetResourceAmounts(ResourceAmounts? amounts)
    {
        resourceAmounts = amounts;
        return this;
    }

    public SendTroopInfo SetTargetVillage(Village? village)
    {
        targetVillage = village;
        CheckCatapults();
        // Troops that go home or on stay what they are.
        if (village?.typeEnum == OwnVillage.Type.FreeOasis && attackType is not (AttackType.Forward or AttackType.SendHome))
            attackType = AttackType.Raid;
        return this;
    }

    public SendTroopInfo SetTargetMapCell(MapCell cell)
    {
        (targetMapCell, targetMapCellTypeName, validCatapultTarget) = (cell, cell.MapCellTypeName(), false);
        return this;
    }

    public void InitializeWaves(SelectableAmounts selectableAmounts) => waves = [new(selectableAmounts)];

    public SelectedAmountWithSendInfo? GetCurrentWaveObject() => lastEditedWaveIndex < (waves?.Count ?? 0) ? waves![lastEditedWaveIndex] : null;

    private void CheckCatapults() => validCatapultTarget = attackType == AttackType.Attack
        && targetVillage is { typeEnum: not (OwnVillage.Type.OccupiedOasis or OwnVillage.Type.FreeOasis) };
}

public class InjectableSendTroopInfo : InjectableViewModel
{
    [ObservableValue, InjectableValue(hasToBeSet = false)]
    public SendTroopInfo? sendTroopInfo { get; set => SetObject(ref field, value); }
}
