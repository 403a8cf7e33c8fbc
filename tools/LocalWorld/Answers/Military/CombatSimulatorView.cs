/*
 * Lists what a client can choose from when it tries out a battle: fixed steps for the bonuses, and
 * for each playable tribe the things a hero can carry. The equipment is drawn from the item
 * catalogue, filtered by slot and tribe, and grouped by kind.
 */
using Velmora.LocalWorld.Data;

namespace Velmora.LocalWorld.Answers;

/// <summary>What a battle can be tried out with.</summary>
internal sealed class CombatSimulatorView
{
    public CombatSimulatorBonusesView bonuses => new();
    public IEnumerable<CombatSimulatorEquipmentView> equipment => Tribes.Playable.Select(tribe => new CombatSimulatorEquipmentView(tribe));
}

internal sealed class CombatSimulatorBonusesView
{
    public IEnumerable<string> alliance => ["0", "2", "4", "6", "8", "10"];
    public IEnumerable<string> buildingMasterArtefact => ["1", "3", "4", "5"];
    public IEnumerable<string> spyArtefact => ["1", "3", "5", "10"];
}

internal sealed class CombatSimulatorEquipmentView(int tribe)
{
    /// <summary>
    /// A thing with tribe 0 suits everyone; the others are offered to their own tribe alone.
    /// </summary>
    public int tribeId => tribe;
    public IEnumerable<CombatSimulatorEquipmentSlotView> leftHand => Of("leftHand");
    public IEnumerable<CombatSimulatorEquipmentSlotView> rightHand => Of("rightHand");
    public IEnumerable<CombatSimulatorEquipmentSlotView> body => Of("body");
    /// <summary>
    /// Consumables are grouped under the slot's name instead of their kind, so those in the bag
    /// form a single entry. First takes the first group and throws if the catalogue has nothing for
    /// this slot.
    /// </summary>
    public CombatSimulatorEquipmentSlotView bag => Of("bag").First();

    /// <summary>Things of one kind in all their qualities.</summary>
    private IEnumerable<CombatSimulatorEquipmentSlotView> Of(string slot) => ItemType.All.Values
        .Where(item => item.Slot == slot && (item.Tribe == 0 || item.Tribe == tribe)).GroupBy(item => item.IsConsumable ? slot : item.Kind)
        .Select(kind => new CombatSimulatorEquipmentSlotView(kind.Key, kind.Select(item => new InventoryItemView(item))));
}

/// <summary>
/// The category is the items' kind or, for consumables, the name of the slot.
/// </summary>
internal sealed record CombatSimulatorEquipmentSlotView(string category, IEnumerable<InventoryItemView> items);
