using System.Runtime.CompilerServices;

namespace DODezade.UIComponents.Popups.CombatSimulator;

// The hero of the army, and what he carries.
public partial class CombatSimulatorParticipant
{
    /// <summary>What the player's own hero wears, how strong that makes him, and how much of it is for things that can't be chosen here.</summary>
    private (int Weapon, int Armour, int Utility, int Strength, int StrengthOfOthers) own;

    [ObservableValue] public CombatSimulatorHero? hero { get; set => Set(ref field, value); }

    // The hero's things by their kind and quality; 0 for none.
    [ObservableValue] public int selectedWeapon { get; set => ChangeItem(ref field, value); }

    [ObservableValue] public int selectedWeaponQuality { get; set => Set(ref field, value); }

    [ObservableValue] public int selectedUtility { get; set => ChangeItem(ref field, value); }

    [ObservableValue] public int selectedUtilityQuality { get; set => Set(ref field, value); }

    [ObservableValue] public int selectedArmor { get; set => ChangeItem(ref field, value); }

    [ObservableValue] public int selectedArmorQuality { get; set => Set(ref field, value); }

    [ObservableValue] public int selectedBagItemId { get; set => Set(ref field, value); }

    [ObservableValue] public int selectedBagItemAmount { get; set => Set(ref field, value); }

    /// <summary>When they are known, unless the army is somebody else's by then, or the player has chosen others.</summary>
    public void SetOwnHeroItems()
    {
        if (HeroEquipment.GetFromOwnPlayerHeroEquipment() is { isFilled: true } known)
        {
            Wear(known);
            return;
        }

        var before = (role, tribeId, selectedWeapon, selectedArmor, selectedUtility, hero?.horseEnabled);
        HeroEquipment.PromiseGetFromOwnPlayerHeroEquipment(forceFetch: false).Then(equipment =>
        {
            if (before == (role, tribeId, selectedWeapon, selectedArmor, selectedUtility, hero?.horseEnabled))
                Wear(equipment);
        }).Done();
    }

    [UICallable]
    public void SetupAndOpenAdjustHeroStats() => Opener.ShowPopup<CombatSimulatorHeroStatsController>(
        DetailWindows.CombatSimulatorHeroStatsPopup, popup => popup.Setup(hero!, role, HandleHeroStatusResponse));

    public void HandleHeroStatusResponse(CombatSimulatorHero changed) => hero = changed;

    private void Wear(HeroEquipment equipment)
    {
        own = (
            equipment.rightHand?.typeId ?? 0, equipment.body?.typeId ?? 0, equipment.leftHand?.typeId ?? 0,
            OwnHero.GetFromOwnPlayerHero().attributes?.FirstOrDefault()?.valueOfItems ?? 0, StrengthOf(equipment.helmet, equipment.shoes, equipment.horse));
        (selectedWeapon, selectedArmor, selectedUtility) = (own.Weapon, own.Armour, own.Utility);
        (selectedWeaponQuality, selectedArmorQuality, selectedUtilityQuality) = (equipment.rightHand?.quality ?? 0, equipment.body?.quality ?? 0, equipment.leftHand?.quality ?? 0);
        hero?.horseEnabled = equipment.horse is not null;
        MeasureItems();
    }

    private static int StrengthOf(params HeroInventoryItem?[] things) => (int)things.SelectMany(static thing => thing?.attributes?.ToArray() ?? [])
        .Where(static attribute => attribute.effectType == EffectType.MORE_FIGHTING_STRENGTH).Sum(static attribute => attribute.value ?? 0);

    /// <summary>Whoever he is now, he wears nothing.</summary>
    private void TakeEverythingOff()
    {
        own = default;
        (selectedArmor, selectedWeapon, selectedUtility) = (0, 0, 0);
        hero?.horseEnabled = false;
        MeasureItems();
    }

    /// <summary>Nobody but the world knows what other things add.</summary>
    private void MeasureItems()
    {
        hero?.strengthOfOthers = own.StrengthOfOthers;
        var worn = (selectedWeapon, selectedArmor, selectedUtility);
        hero?.strengthOfItems = worn == (own.Weapon, own.Armour, own.Utility) ? own.Strength : worn == default ? own.StrengthOfOthers : null;
    }

    private void ChangeItem(ref int item, int value, [CallerMemberName] string name = "")
    {
        if (Set(ref item, value, name))
            MeasureItems();
    }
}
