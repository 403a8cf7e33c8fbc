/*
 * Holds the village values of one side together with its armies and converts them for the
 * simulation. The constructor with arguments makes mainParticipant the first of participants, and
 * this must stay so: Reset changes the first entry, while the conversions read mainParticipant. An
 * attacker is sent as that one army, a defender usually with those who help him. ExchangeVillages
 * swaps the village values of two sides and leaves the armies, and isPlayer, where they are.
 */
using DODezade.Enums.UIComponents.Windows.RallyPoint;
using RestAPI.Model;
using Role = DODezade.UIComponents.Popups.CombatSimulator.CombatSimulatorParticipant.Role;

namespace DODezade.UIComponents.Popups.CombatSimulator;

/// <summary>One side of a battle on paper: the village that fights, and all armies on its side.</summary>
public class CombatSimulatorSide : ObservableModel
{
    public const int UsualPopulation = 500;

    /// <summary>
    /// Leaves participants and mainParticipant null; Reset and both conversions need them.
    /// </summary>
    public CombatSimulatorSide()
    {
    }

    public CombatSimulatorSide(Role playerRole, Role role, OwnPlayer.TribeId tribeId)
    {
        mainParticipant = new(role, tribeId);
        // The list must be filled before Reset, which works on its first entry.
        participants = [mainParticipant];
        Reset(playerRole, role, tribeId);
    }

    /// <summary>The main one first.</summary>
    [ObservableValue] public ObservableList<CombatSimulatorParticipant>? participants { get; set => Set(ref field, value); }

    [ObservableValue] public CombatSimulatorParticipant? mainParticipant { get; set => Set(ref field, value); }

    [ObservableValue] public int population { get; set => Set(ref field, value); }

    [ObservableValue] public int wallLevel { get; set => Set(ref field, value); }

    [ObservableValue] public int breweryLevel { get; set => Set(ref field, value); }

    /// <summary>Of residence or palace.</summary>
    [ObservableValue] public int palaceLevel { get; set => Set(ref field, value); }

    [ObservableValue] public int stonemasonLevel { get; set => Set(ref field, value); }

    /// <summary>The level of the trapper.</summary>
    [ObservableValue] public int traps { get; set => Set(ref field, value); }

    /// <summary>A fraction: 0.02 is 2 %.</summary>
    [ObservableValue] public float metallurgyBonus { get; set => Set(ref field, value); }

    /// <summary>A factor, as is the next one; 0 without an artefact.</summary>
    [ObservableValue] public float architectBonus { get; set => Set(ref field, value); }

    [ObservableValue] public float eagleEyeBonus { get; set => Set(ref field, value); }

    [ObservableValue] public bool celebration { get; set => Set(ref field, value); }

    [ObservableValue] public bool isPlayer { get; set => Set(ref field, value); }

    /// <summary>Begins anew: an ordinary village of that tribe without troops.</summary>
    public void Reset(Role playerRole, Role role, OwnPlayer.TribeId tribeId)
    {
        // Set first, because it decides below whose hero the army gets.
        isPlayer = playerRole == role;
        ResetVillageLevels();
        (metallurgyBonus, architectBonus, eagleEyeBonus, celebration) = (0, 0, 0, false);
        // Nothing of the army that stood here before may stay: the tribe alone would make an enemy of the player's own troops.
        var main = participants![0];
        // SetTribe keeps the number of soldiers and takes off what the hero wears, so Clear has to
        // remove the soldiers and their levels afterwards.
        main.SetTribe(tribeId);
        main.Clear();
        (main.selectedBagItemId, main.selectedBagItemAmount) = (0, 0);
        // The player's things are put back after SetTribe took them off, perhaps later, once they
        // are loaded. The other side gets a new hero, so no values of the former one remain.
        if (isPlayer)
            main.SetOwnHeroItems();
        else
            main.hero = new(tribeId);
    }

    /// <summary>All but the armies.</summary>
    internal void ExchangeVillages(CombatSimulatorSide other)
    {
        (population, other.population) = (other.population, population);
        (wallLevel, other.wallLevel) = (other.wallLevel, wallLevel);
        (breweryLevel, other.breweryLevel) = (other.breweryLevel, breweryLevel);
        (palaceLevel, other.palaceLevel) = (other.palaceLevel, palaceLevel);
        (stonemasonLevel, other.stonemasonLevel) = (other.stonemasonLevel, stonemasonLevel);
        (traps, other.traps) = (other.traps, traps);
        (metallurgyBonus, other.metallurgyBonus) = (other.metallurgyBonus, metallurgyBonus);
        (architectBonus, other.architectBonus) = (other.architectBonus, architectBonus);
        (eagleEyeBonus, other.eagleEyeBonus) = (other.eagleEyeBonus, eagleEyeBonus);
        (celebration, other.celebration) = (other.celebration, celebration);
    }

    public void ResetVillageLevels()
    {
        // The bonuses and the celebration are not touched here; Reset clears them itself.
        population = UsualPopulation;
        (wallLevel, breweryLevel, palaceLevel, stonemasonLevel, traps) = (0, 0, 0, 0, 0);
    }

    /// <summary>
    /// Helpers in participants are not sent. For Natives the brewery goes out as 0, whatever
    /// breweryLevel says.
    /// </summary>
    public CombatSimulatorBattleSide ConvertToApiAttacker(AttackType attackType) => new(
        [mainParticipant!.Convert(attackType)], population, (decimal)metallurgyBonus, celebration, (decimal)eagleEyeBonus,
        brewery: mainParticipant.tribeId == OwnPlayer.TribeId.Natives ? 0 : breweryLevel);

    public CombatSimulatorBattleSide ConvertToApiDefender()
    {
        // Nobody helps animals or the old people.
        var isAlone = mainParticipant!.tribeId is OwnPlayer.TribeId.Nature or OwnPlayer.TribeId.Natives;
        // Helpers left out of the request stay in participants. The armies are converted as
        // reinforcements, so they carry no catapult targets, and a trapper level kept from another
        // tribe is sent as 0 if this one has no traps.
        return new(
            [.. participants!.Take(isAlone ? 1 : participants!.Count).Select(static army => army.Convert(AttackType.Reinforcement))],
            population, (decimal)metallurgyBonus, celebration, (decimal)eagleEyeBonus,
            palace: palaceLevel, stonemason: stonemasonLevel, wall: wallLevel, traps: mainParticipant.hasTraps ? traps : 0, buildingMasterArtefact: (decimal)architectBonus);
    }
}

public class InjectableCombatSimulatorSide : InjectableViewModel
{
    [ObservableValue, InjectableValue(hasToBeSet = false)]
    public CombatSimulatorSide? combatSimulatorSide { get; set => SetObject(ref field, value); }
}
