/*
 * Edits health and two kinds of points of a paper hero without touching him before the save. Setup
 * copies his values into combatSimulatorHealth and two rows, strength first and the bonus that
 * fits his role second; other methods rely on that order. Changes to a row or to the health are
 * observed and brought back into range. SaveHeroStats writes everything into the same hero object
 * and then calls the callback.
 */
using DODezade.Scripts.UIComponents.Windows.Hero;
using DODezade.UIComponents.Windows;
using Role = DODezade.UIComponents.Popups.CombatSimulator.CombatSimulatorParticipant.Role;

namespace DODezade.UIComponents.Popups.CombatSimulator;

/// <summary>Health and points of a hero on paper. He stays as he is until the player saves.</summary>
public class CombatSimulatorHeroStatsController : DetailWindowController
{
    private Role role;
    private OwnHero? realHero;
    private Action<CombatSimulatorHero>? callback;

    [ObservableValue] public CombatSimulatorHero? combatSimulatorHero { get; private set => Set(ref field, value); }

    [ObservableValue] public int combatSimulatorHealth { get; set => Set(ref field, value); }

    /// <summary>Fighting strength, then attack or defence.</summary>
    [ObservableValue] public ObservableList<HeroAttributeItem> heroAttributes { get; private set => Set(ref field, value); } = [];

    public void Setup(CombatSimulatorHero hero, Role ownRole, Action<CombatSimulatorHero> whenSaved)
    {
        ArgumentNullException.ThrowIfNull(hero);
        // The old rows are about to be replaced; without this they would go on calling
        // AttributePointInputChanged.
        foreach (var row in heroAttributes)
            StopObserving(row);
        (role, callback, combatSimulatorHero, realHero) = (ownRole, whenSaved, hero, OwnHero.GetFromOwnPlayerHero());
        combatSimulatorHealth = hero.health;
        heroAttributes = role == Role.Attacker
            ? [MakeStrength(hero), MakeRow("offBonus", 1, hero.offPoints)]
            : [MakeStrength(hero), MakeRow("defBonus", 2, hero.defPoints)];
        // Observing starts after the rows are filled and doesn't call at once, so the hero's
        // points stand as given until something changes.
        foreach (var row in heroAttributes)
            ObserveWhole(row, AttributePointInputChanged, deepObserve: true, instantlyCallWhenFilled: false);
    }

    public void AttributePointInputChanged()
    {
        heroAttributes.StopNotifying();
        foreach (var row in heroAttributes)
        {
            // The upper end is never below the lower one, as Math.Clamp throws otherwise. With 0
            // used and at most 40, an input of 55 becomes 40 and -3 becomes 0.
            row.SetPoint(Math.Clamp(row.modifiedUsedPoints, row.attribute.usedPoints, Math.Max(row.attribute.usedPoints, row.attribute.maxPoints)));
            row.UpdatePointAddDisabled(availablePoints: 1);
        }

        heroAttributes.ResumeNotifying();
    }

    /// <summary>
    /// Corrects the property whose change called it, so it waits for the next frame instead of
    /// writing in the middle of that change.
    /// </summary>
    public void HealthInputChanged() => GameHelper.PleaseCallNextFrame(() => combatSimulatorHealth = Math.Clamp(combatSimulatorHealth, 0, 100));

    /// <summary>Health and points as the player's own hero has them now.</summary>
    [UICallable]
    public void TakeOwnHero()
    {
        // A second hero takes the values, so the edited one stays untouched until the save and
        // keeps his own tribe, even if the player's is another.
        var own = new CombatSimulatorHero(combatSimulatorHero!.tribeId);
        own.SetupForOwnHero();
        combatSimulatorHealth = own.health;
        heroAttributes[0].modifiedUsedPoints = own.strength;
        heroAttributes[1].modifiedUsedPoints = role == Role.Attacker ? own.offPoints : own.defPoints;
    }

    [UICallable]
    public void SaveHeroStats()
    {
        Hide();
        var (hero, bonus) = (combatSimulatorHero!, heroAttributes[1]);
        // Limited once more, because the correction in HealthInputChanged may still be waiting for
        // its frame.
        hero.health = Math.Clamp(combatSimulatorHealth, 0, 100);
        hero.SetStrengthSpentPoints(heroAttributes[0].selectedPoints);
        // The row holds a fraction and the hero a percentage with one decimal: 0.1234 becomes
        // 12.3. The bonus of the other role stays as it was.
        var percent = MathF.Round(bonus.modifiedAttributeValue * 100, 1);
        if (role == Role.Attacker)
            (hero.offPoints, hero.calculatedOffBonus) = (bonus.selectedPoints, percent);
        else
            (hero.defPoints, hero.calculatedDefBonus) = (bonus.selectedPoints, percent);
        callback?.Invoke(hero);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        ObserveProperty(nameof(combatSimulatorHealth), HealthInputChanged);
    }

    /// <summary>
    /// Strength is shown as a base plus a worth per point that depends on the tribe, so both are
    /// passed on; the bonus rows leave them at zero.
    /// </summary>
    private HeroAttributeItem MakeStrength(CombatSimulatorHero hero) => MakeRow("power", 0, hero.strength, hero.CombatStrengthPerLevel, CombatSimulatorHero.BaseHeroStrength);

    // How far the points go is what the player's own hero can reach.
    private HeroAttributeItem MakeRow(string code, int attribute, int points, int worth = 0, int atFirst = 0)
    {
        // The attribute is the place in the own hero's list: 0 strength, 1 attack, 2 defence. If
        // it isn't there, the most is 0.
        var most = realHero?.attributes?.ElementAtOrDefault(attribute)?.maxPoints ?? 0;
        var row = new HeroAttributeItem(new() { code = code, maxPoints = most, valueBonus = worth, value = atFirst });
        row.SetPoint(points);
        return row;
    }

    [WindowSample(DetailWindows.CombatSimulatorHeroStatsPopup)]
    private static void ShowSample() => Opener.ShowPopup<CombatSimulatorHeroStatsController>(
        DetailWindows.CombatSimulatorHeroStatsPopup,
        static popup =>
        {
            var hero = new CombatSimulatorHero(OwnPlayer.TribeId.Gauls) { health = 80, strength = 10, offPoints = 7 };
            popup.Setup(hero, Role.Attacker, static _ => { });
        });
}
