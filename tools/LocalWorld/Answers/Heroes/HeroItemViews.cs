/*
 * Shows a hero's things: worn ones by slot, in a full shape for the owner and a plain one for
 * others, and single items with what can be done with them. HeroInventoryItemView joins the item,
 * with its place and amount, to its ItemType, which holds what is common to the kind. HeroOrders
 * tells which things are used singly or need a rest.
 */
using Velmora.LocalWorld.Data;
using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Answers;

/// <summary>What the player's own hero wears.</summary>
internal sealed class HeroEquipmentView(Player player)
{
    public HeroInventoryItemView? helmet => On("helmet");
    public HeroInventoryItemView? leftHand => On("leftHand");
    public HeroInventoryItemView? rightHand => On("rightHand");
    public HeroInventoryItemView? body => On("body");
    public HeroInventoryItemView? horse => On("horse");
    public HeroInventoryItemView? shoes => On("shoes");
    public HeroInventoryItemView? bag => On("bag");

    /// <summary>
    /// The slot belongs to the type, so a carried item fits it too; IsWorn keeps those out. An
    /// empty slot gives null.
    /// </summary>
    private HeroInventoryItemView? On(string slot) =>
        player.Hero.Items.Find(item => item.IsWorn && ItemType.All[item.Type].Slot == slot) is { } worn ? new HeroInventoryItemView(player, worn) : null;
}

/// <summary>What a hero wears, as others see it.</summary>
internal sealed class EquipmentView(Player player)
{
    public InventoryItemView? helmet => On("helmet");
    public InventoryItemView? leftHand => On("leftHand");
    public InventoryItemView? rightHand => On("rightHand");
    public InventoryItemView? body => On("body");
    public InventoryItemView? horse => On("horse");
    public InventoryItemView? shoes => On("shoes");

    /// <summary>
    /// Only the kind is passed on, so others see neither the item's id nor its amount, and the bag
    /// isn't asked for.
    /// </summary>
    private InventoryItemView? On(string slot) => player.Hero.Items.Where(item => item.IsWorn).Select(item => ItemType.All[item.Type])
        .FirstOrDefault(type => type.Slot == slot) is { } worn ? new InventoryItemView(worn) : null;
}

/// <summary>Something that the player's own hero carries or wears.</summary>
internal sealed class HeroInventoryItemView(Player player, HeroItem item)
{
    private readonly ItemType kind = ItemType.All[item.Type];

    public int typeId => kind.Id;
    public string name => kind.Name;
    public string type => kind.Type;
    public bool isUsableIfDead => kind.Use is "use when dead" or "transfer";
    public IEnumerable<InventoryItemAttributesView> attributes => InventoryItemAttributesView.Of(kind);
    public int quality => kind.Quality;
    public int id => item.Id;
    public int placeId => item.Place;
    public string place => item.IsWorn ? kind.Slot : "inventory";
    public string slot => kind.Slot;
    public int amount => item.Amount;
    public string description => kind.Description;
    public string descriptionDetails => kind.Description;
    /// <summary>
    /// A living hero can use all but "use when dead", a dead one only that and "transfer", which
    /// thus works in both states.
    /// </summary>
    public bool canBeUsed => player.Hero.IsDead ? isUsableIfDead : kind.Use != "use when dead";
    public int minInput => 1;
    public int maxInput => HeroOrders.IsSingle(item.Type) ? 1 : item.Amount;
    /// <summary>
    /// From the number of Bag.Wood upwards the whole stack is proposed: 300 pieces give 300, while
    /// 300 of a lower type give 1.
    /// </summary>
    public int defaultInput => item.Type >= Bag.Wood ? item.Amount : 1;
    public bool isEquipped => item.IsWorn;
    public bool canBeClicked => true;
    /// <summary>
    /// The wait goes by type and not by item, so two stacks of one type share it. Null where no
    /// rest is needed.
    /// </summary>
    public InventoryItemCooldownView? cooldown => HeroOrders.NeedsRest(item.Type) ? new(HeroOrders.Rest, HeroOrders.ReadyAt(player, item.Type)) : null;
}

/// <summary>How long to wait between two uses.</summary>
internal sealed record InventoryItemCooldownView(int duration, long nextUsageAt);
