/*
 * Shows one inventory item, the action that suits it and the reason if the hero can't do it now.
 * Setup stores the item and the hero, watches both, and derives the purpose from the item.
 * InteractWithItem then either hands a consumable over to another window or sends the use or move
 * itself. Afterwards it refreshes the hero, clears the caller's selection through the callback and
 * hides the popup.
 */
using DODezade.UIComponents.Windows;
using Category = DODezade.Generated.GraphQL.HeroInventoryItem.HeroItemCategory;
using Kind = DODezade.Generated.GraphQL.HeroInventoryItem.TypeIdEnum;

namespace DODezade.Scripts.UIComponents.Windows.Hero;

/// <summary>One of the hero's things, and what can be done with it.</summary>
public class EquipmentTooltipPopupController : DetailWindowController
{
    private Action? deselectEquipment;
    private OwnHero? ownHero;

    [ObservableValue] public HeroInventoryItem? heroInventoryItem { get; private set => Set(ref field, value); }

    /// <summary>Why nothing can be done with it now.</summary>
    [ObservableValue] public string? errorMessage { get; private set => Set(ref field, value); }

    [ObservableValue] public Purpose heroInventoryItemPurpose { get; private set => Set(ref field, value); }

    public virtual void Setup(HeroInventoryItem heroInventoryItem, Action? deselectEquipment)
    {
        // Both observations must end before the fields are overwritten, since the old item could
        // no longer be reached through them afterwards.
        StopObserveObjectProperties(this.heroInventoryItem);
        StopObserving(ownHero);
        this.deselectEquipment = deselectEquipment;
        ownHero = OwnHero.GetFromOwnPlayerHero();
        this.heroInventoryItem = heroInventoryItem;
        // Called directly because the observation below doesn't report at once; it needs the item
        // and the hero set above.
        JudgeHero();
        // He may come home meanwhile.
        ObserveWhole(ownHero, JudgeHero, deepObserve: true, instantlyCallWhenFilled: false);
        SetSelectedItemActionPurpose();
        // A new list fills the old objects: before the player uses up something else, he is asked to choose again.
        ObserveObjectProperty(heroInventoryItem, nameof(HeroInventoryItem.id), Hide);
    }

    [UICallable]
    public async Promise InteractWithItem(Purpose purpose)
    {
        var begun = Begun;
        var item = heroInventoryItem!;
        // The category decides here, whatever the purpose is: consumables need an amount, or a
        // transfer, that this window doesn't ask for.
        if (item.heroItemCategory == Category.Consumable)
        {
            OpenConsumable(item, purpose);
            deselectEquipment?.Invoke();
            return;
        }

        switch (purpose)
        {
            case Purpose.Use:
                await item.Use(amount: 1);
                break;
            // Only Equip is checked against what is worn. If the guard fails, Equip falls to the
            // next case and is sent as a move, while a worn item ends here with the popup left
            // open.
            case Purpose.Equip when IsWornAlready(item):
                Toasts.Warning("hero_inventory_already_equipped");
                deselectEquipment?.Invoke();
                return;
            case Purpose.Equip or Purpose.Move:
                await item.Move(target: null, amount: 1);
                break;
            // Consume and Transfer do nothing for an item that isn't a consumable.
            default:
                return;
        }

        // Reached only after the server call succeeded; if it throws, the selection and the popup
        // stay as they are.
        ownHero!.Update((int)OwnHero.Query.All);
        deselectEquipment?.Invoke();
        HideIfStill(begun);
    }

    /// <summary>
    /// The order matters: a negative placeId wins over the kind, so a Scroll with placeId -1 gets
    /// Move, while one with placeId 3 gets Use. Kinds not named here end as Equip.
    /// </summary>
    public void SetSelectedItemActionPurpose() => heroInventoryItemPurpose = heroInventoryItem! switch
    {
        { placeId: < 0 } => Purpose.Move,
        { typeIdEnum: Kind.Scroll or Kind.LawTablets or Kind.BookOfWisdom or Kind.ArtWork } => Purpose.Use,
        { typeIdEnum: Kind.BucketOfWater } => Purpose.Consume,
        { typeIdEnum: Kind.Lumber or Kind.Clay or Kind.Iron or Kind.Crop } => Purpose.Transfer,
        _ => Purpose.Equip,
    };

    protected override void OnDisabled()
    {
        StopObserveObjectProperties(heroInventoryItem);
        StopObserving(ownHero);
        base.OnDisabled();
    }

    private void JudgeHero() => errorMessage = heroInventoryItem!.GetError(ownHero!);

    private void OpenConsumable(HeroInventoryItem item, Purpose purpose)
    {
        Hide();
        if (item.ItemResourceType() != ResourceTypes.None)
            Opener.ShowPopup(DetailWindows.HeroResourceTransferPopup);
        else
            Opener.ShowPopup<HeroConsumableItemPopupController>(DetailWindows.HeroConsumableItemPopup, popup => popup.Setup(item, purpose));
    }

    /// <summary>
    /// Compares names, not ids, so another piece with the same name counts as worn too.
    /// </summary>
    private static bool IsWornAlready(HeroInventoryItem item) =>
        HeroEquipment.GetFromOwnPlayerHeroEquipment().GetAsArray().Exists(worn => worn.name == item.name);
}
