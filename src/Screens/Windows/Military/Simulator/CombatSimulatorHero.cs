using RestAPI.Model;
using Velmora.Rules;

namespace DODezade.UIComponents.Popups.CombatSimulator;

/// <summary>The hero of an army that only fights on paper.</summary>
public class CombatSimulatorHero : ObservableModel
{
    public const int BaseHeroStrength = HeroPower.Bare;

    public CombatSimulatorHero() : this(OwnPlayer.TribeId.Romans)
    {
    }

    public CombatSimulatorHero(OwnPlayer.TribeId tribeId)
    {
        (this.tribeId, health) = (tribeId, 100);
        UpdateCalculatedStrength();
    }

    /// <summary>He takes part.</summary>
    [ObservableValue] public bool enabled { get; set { if (Set(ref field, value)) NotifyObservers(nameof(fights)); } }

    /// <summary>In per cent.</summary>
    [ObservableValue] public int health { get; set { if (Set(ref field, value)) NotifyObservers(nameof(fights)); } }

    /// <summary>A dead one takes part in nothing.</summary>
    [ObservableValue] public bool fights => enabled && health > 0;

    /// <summary>Points, as are the next two.</summary>
    [ObservableValue] public int strength { get; set => Set(ref field, value); }

    [ObservableValue] public int offPoints { get; set => Set(ref field, value); }

    [ObservableValue] public int defPoints { get; set => Set(ref field, value); }

    [ObservableValue] public bool horseEnabled { get; set => Set(ref field, value); }

    [ObservableValue] public OwnPlayer.TribeId tribeId { get; set => Set(ref field, value); }

    [ObservableValue] public int calculatedStrength { get; set { if (Set(ref field, value)) NotifyObservers(nameof(shownStrength)); } }

    /// <summary>What he wears adds so much; nothing where only the world knows it, which counts by itself.</summary>
    [ObservableValue] public int? strengthOfItems { get; set { if (Set(ref field, value)) NotifyObservers(nameof(shownStrength)); } } = 0;

    /// <summary>The part of it that comes from things without a place on the page, such as a helmet: nobody else tells the world of them.</summary>
    public int strengthOfOthers { get; set; }

    /// <summary>0 while it isn't known.</summary>
    [ObservableValue] public int shownStrength => strengthOfItems is { } items ? calculatedStrength + items : 0;

    /// <summary>In per cent.</summary>
    [ObservableValue] public float calculatedOffBonus { get; set => Set(ref field, value); }

    [ObservableValue] public float calculatedDefBonus { get; set => Set(ref field, value); }

    public int CombatStrengthPerLevel => HeroPower.OfPoint((int)tribeId);

    public void UpdateCalculatedStrength() => calculatedStrength = CombatStrengthPerLevel * strength + BaseHeroStrength;

    public void SetStrengthSpentPoints(int spentPoints)
    {
        strength = spentPoints;
        UpdateCalculatedStrength();
    }

    public void ChangeTribe(OwnPlayer.TribeId tribe)
    {
        tribeId = tribe;
        UpdateCalculatedStrength();
        if (tribe is OwnPlayer.TribeId.Nature or OwnPlayer.TribeId.Natives)
            enabled = false;
    }

    [UICallable]
    public void ToggleEnabled() => enabled = !enabled;

    [UICallable]
    public void ToggleHorse() => horseEnabled = !horseEnabled;

    /// <summary>Becomes as the player's own hero is now.</summary>
    [UICallable]
    public void SetupForOwnHero()
    {
        var own = OwnHero.GetFromOwnPlayerHero();
        tribeId = (OwnPlayer.TribeId)OwnPlayer.Get().tribeId;
        health = (int)own.health;
        // The attributes come as fighting strength, attack, defence.
        (offPoints, defPoints) = (PointsOf(own, 1), PointsOf(own, 2));
        (calculatedOffBonus, calculatedDefBonus) = ((float)(offPoints * HeroPower.BonusOfPoint), (float)(defPoints * HeroPower.BonusOfPoint));
        SetStrengthSpentPoints(PointsOf(own, 0));
    }

    public CombatSimulatorForceHero ConvertToApi() =>
        new(enabled, health, strength, offPoints, defPoints, selectedItems: null, horse: horseEnabled, power: calculatedStrength + strengthOfOthers);

    private static int PointsOf(OwnHero hero, int attribute) => hero.attributes?.ElementAtOrDefault(attribute)?.usedPoints ?? 0;
}

public class InjectableCombatSimulatorHero : InjectableViewModel
{
    [ObservableValue, InjectableValue(hasToBeSet = false)]
    public CombatSimulatorHero? combatSimulatorHero { get; set => SetObject(ref field, value); }
}
