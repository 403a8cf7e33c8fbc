using DODezade.UIComponents.Windows;

namespace DODezade.Scripts.UIComponents.Windows.Hero;

/// <summary>How many of a thing the hero uses up, puts into his bag or takes out of it.</summary>
public class HeroConsumableItemPopupController : DetailWindowController
{
    private OwnHero? hero;
    private HeroEquipment? equipment;

    [ObservableValue] public HeroInventoryItem? consumableItem { get; private set => Set(ref field, value); }

    /// <summary>Whatever is written is put right: from none to all there are.</summary>
    [ObservableValue]
    public int selectedAmount
    {
        get;
        set
        {
            if (Set(ref field, value))
                SelectedAmountChanged();
        }
    }

    /// <summary>Of some things one does all that several could do; the server says so.</summary>
    [ObservableValue] public int most { get; private set => Set(ref field, value); }

    /// <summary>Where it will be used, if that isn't with the hero.</summary>
    [ObservableValue] public string use { get; private set => Set(ref field, value); } = "";

    /// <summary>What stays where it is.</summary>
    [ObservableValue] public int amountLeft { get; private set => Set(ref field, value); }

    /// <summary>What would be in the bag then.</summary>
    [ObservableValue] public int equippedAmount { get; private set => Set(ref field, value); }

    [ObservableValue] public string? errorMessage { get; private set { if (Set(ref field, value)) NotifyObservers(nameof(whyNot)); } }

    /// <summary>What is missing before anything can be done.</summary>
    [ObservableValue] public string whyNot => errorMessage ?? Translate.DoTranslate("hero_chooseAmount");

    [ObservableValue] public Purpose purpose { get; private set => Set(ref field, value); }

    public void Setup(HeroInventoryItem item, Purpose purpose)
    {
        ArgumentNullException.ThrowIfNull(item);
        StopObserveObjectProperties(consumableItem);
        (consumableItem, this.purpose) = (item, purpose);
        most = purpose is Purpose.Use or Purpose.Consume && item.maxInput > 0 ? Math.Min(item.maxInput, item.amount) : item.amount;
        if (item.Loyalty is { } loyalty)
            (most, use) = (Math.Min(most, loyalty.Missing), Translate.DoTranslate("hero_forLoyalty", "name", loyalty.Village));
        else
            use = "";
        selectedAmount = most;
        SetError();
        SelectedAmountChanged();
        // A new list fills the old objects: this one may be another thing now.
        ObserveObjectProperty(item, nameof(HeroInventoryItem.id), Hide);
    }

    [UICallable]
    public void FillAmount() => selectedAmount = most;

    [UICallable]
    public async Promise Use()
    {
        var begun = Begun;
        if (purpose is Purpose.Equip or Purpose.Move)
            await consumableItem!.Move(target: null, selectedAmount);
        else
            await consumableItem!.Use(selectedAmount);

        StopObserveObjectProperties(consumableItem);
        HeroInventoryItem.CollectionGetFromOwnPlayerHeroInventory(forceRefresh: true);
        HeroEquipment.GetFromOwnPlayerHeroEquipment(forceRefresh: true);
        hero!.Update((int)OwnHero.Query.All);
        HideIfStill(begun);
    }

    public void SetError() => errorMessage = consumableItem!.GetError(hero!);

    protected override void OnCreated()
    {
        base.OnCreated();
        (hero, equipment) = (OwnHero.GetFromOwnPlayerHero(), HeroEquipment.GetFromOwnPlayerHeroEquipment());
    }

    protected override void OnDisabled()
    {
        StopObserveObjectProperties(consumableItem);
        base.OnDisabled();
    }

    private void SelectedAmountChanged()
    {
        if (consumableItem is not { } item)
            return;
        selectedAmount = Math.Clamp(selectedAmount, 0, most);
        amountLeft = item.amount - selectedAmount;
        equippedAmount = selectedAmount + (equipment?.bag is { } bag && bag.typeIdEnum == item.typeIdEnum ? bag.amount : 0);
    }
}
