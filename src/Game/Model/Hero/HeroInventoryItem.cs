/*
 * Turns the raw server fields of a hero's item into values that can be observed: category, typed
 * id, translation key and decoded texts. AfterServerDataCallback fills them all, so they hold
 * their defaults until it has run. ItemResourceType reads the typed id set there, and
 * ResourcesAmong sums amounts through ItemResourceType, so both depend on that callback.
 * ConvertToInventoryItem copies raw fields only and does not.
 */
using DODezade.Enums;
using DODezade.Scripts.DataManagementHelpers;

namespace DODezade.Generated.GraphQL;

public partial class HeroInventoryItem
{
    [ObservableValue] public HeroItemCategory heroItemCategory { get; private set => Set(ref field, value); }

    /// <summary>Only items that can be used up have a member; all others are numbers without a name.</summary>
    [ObservableValue] public TypeIdEnum typeIdEnum { get; private set => Set(ref field, value); }

    [ObservableValue] public string translateKey { get; private set => Set(ref field, value); } = "";

    [ObservableValue] public string nameDecoded { get; private set => Set(ref field, value); } = "";

    [ObservableValue] public string descriptionDecoded { get; private set => Set(ref field, value); } = "";

    [ObservableValue] public string descriptionDetailsDecoded { get; private set => Set(ref field, value); } = "";

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        // The type outranks the slot: a "consumable" with the slot "helmet" is still Consumable.
        // An unknown slot keeps the category from the previous update.
        heroItemCategory = type == "consumable" ? HeroItemCategory.Consumable : slot switch
        {
            "bag" => HeroItemCategory.Consumable,
            "helmet" => HeroItemCategory.HeadGear,
            "leftHand" => HeroItemCategory.Utility,
            "rightHand" => HeroItemCategory.Weapon,
            "body" => HeroItemCategory.Armour,
            "shoes" => HeroItemCategory.Boots,
            "horse" => HeroItemCategory.Horse,
            _ => heroItemCategory,
        };
        typeIdEnum = (TypeIdEnum)typeId;
        // Needs typeIdEnum from the line above. Both bandages share one key; otherwise the key is
        // the member's name, such as "Lumber", or the plain digits for an id without a name.
        translateKey = typeIdEnum is TypeIdEnum.SmallBandage or TypeIdEnum.Bandage ? "ItemBandage" : typeIdEnum.ToString();
        nameDecoded = name.DecodeBrowserLine();
        descriptionDecoded = description.DecodeBrowserHtmlString();
        descriptionDetailsDecoded = descriptionDetails.DecodeBrowserHtmlString();
    }

    /// <summary>The resource that such an item is turned into; none for any other item.</summary>
    public ResourceTypes ItemResourceType() => typeIdEnum switch
    {
        TypeIdEnum.Lumber => ResourceTypes.Wood,
        TypeIdEnum.Clay => ResourceTypes.Clay,
        TypeIdEnum.Iron => ResourceTypes.Iron,
        TypeIdEnum.Crop => ResourceTypes.Crop,
        _ => ResourceTypes.None,
    };

    /// <summary>All resources among these things: one can lie in several places.</summary>
    public static ResourceAmounts ResourcesAmong(IEnumerable<HeroInventoryItem> things)
    {
        // Null throws, while an empty sequence gives amounts with nothing added. Two Lumber items
        // of 30 and 20 are two additions under the number of ResourceTypes.Wood.
        ArgumentNullException.ThrowIfNull(things);
        var found = new ResourceAmounts();
        foreach (var thing in things.Where(static thing => thing.ItemResourceType() != ResourceTypes.None))
            found.Add((int)thing.ItemResourceType(), thing.amount, updateAmountArray: true);
        return found;
    }

    /// <summary>The item as others see it.</summary>
    public InventoryItem ConvertToInventoryItem() => new()
    {
        attributes = attributes,
        name = name,
        quality = quality,
        type = type,
        typeId = typeId,
        isUsableIfDead = isUsableIfDead,
    };
}
