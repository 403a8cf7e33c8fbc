/*
 * Carries the battle of a report over into the combat simulator. Of takes the sides, helpers and
 * attack type from the report, or gives null for kinds it doesn't handle. CopyInto first sets the
 * player's role, then the troops, then what is known of the opponent, and last the levels of the
 * player's own village. Those may be set a second time, once the village that fought has loaded.
 */
using DODezade.Enums.UIComponents.Windows.RallyPoint;
using DODezade.Scripts.DataManagementHelpers;
using DODezade.UIComponents.Popups.CombatSimulator;
using Role = DODezade.UIComponents.Popups.CombatSimulator.CombatSimulatorParticipant.Role;

namespace DODezade.UIComponents.Windows.Reports;

/// <summary>What the simulator can take from a report: who met whom, and with how many. Things are not in it, and houses only where scouts looked for them.</summary>
internal sealed record ReportedBattle(
    ReportParticipant? Attacker, TroopInBattle? Attackers, ReportParticipant? Defender, TroopInBattle? Defenders, IEnumerable<TroopInBattle>? Helpers, AttackType Type, bool HasHeroes = true, IReadOnlyCollection<RequiredBuilding>? Buildings = null)
{
    /// <summary>
    /// Scouting is treated as an attack without heroes, and its buildings are passed on only if no
    /// resources were scouted.
    /// </summary>
    public static ReportedBattle? Of(ReportInterface? report) => report switch
    {
        RaidReport it => new(it.attacker, it.attackerTroop, it.defender, it.defenderTroop, it.reinforcements, AttackType.Raid),
        AttackReport it => new(it.attacker, it.attackerTroop, it.defender, it.defenderTroop, it.reinforcements, AttackType.Attack),
        AttackSupportReport it => new(it.attacker, it.attackerTroop, it.defender, it.defenderTroop, it.reinforcements, AttackType.Attack),
        ScoutingReport it => new(it.attacker, it.attackerTroop, it.defender, it.defenderTroop, it.reinforcements, AttackType.Attack, HasHeroes: false, it.scoutedResources is null ? it.buildings : null),
        _ => null,
    };

    public void CopyInto(CombatSimulatorController simulator)
    {
        var player = OwnPlayer.Get();
        // Whoever isn't the named defender gets the attacker's role, also when the report has no
        // defender.
        var role = Defender?.playerData?.id == player.id ? Role.Defender : Role.Attacker;
        simulator.Setup(role, (OwnPlayer.TribeId)player.tribeId);
        simulator.SetAttackType(Type);
        Copy(Attackers, Role.Attacker);
        Copy(Defenders, Role.Defender);
        foreach (var helper in Helpers ?? [])
        {
            simulator.AddReinforcement((OwnPlayer.TribeId)helper.tribeId);
            // The helper just added is the last participant, so his troops must be set before the
            // next one is added.
            simulator.defenderController.simulatorSide!.participants![^1].SetTroops(Count(helper), includeHero: false);
        }

        if (role == Role.Attacker)
        {
            simulator.SetupTargetVillage(Defender?.village);
            simulator.SetupTargetBuildings(Buildings);
        }
        else if (Attacker?.village?.population is > 0 and var people)
        {
            simulator.attackerController.simulatorSide!.population = people;
        }

        var own = role == Role.Attacker ? simulator.attackerController : simulator.defenderController;
        // The current village gives levels at once; they remain if the village that fought isn't
        // among the player's own.
        if (OwnVillage.GetCurrent() is { } current)
            own.GetParticipant(0)!.TakeLevels(current);
        // The wall, the traps and the smithy that counted are those of the village that fought, whichever is on the screen.
        var fought = (role == Role.Attacker ? Attacker : Defender)?.village?.id ?? 0;
        if (fought != player.currentVillageId && OwnVillage.CollectionGetNoFetchFromOwnPlayerVillages().Any(village => village.id == fought))
        {
            OwnVillage.PromiseGet(fought).Then(village =>
            {
                own.SetupVillageLevels(village);
                own.GetParticipant(0)!.TakeLevels(village);
            }).Done();
        }

        void Copy(TroopInBattle? troop, Role side)
        {
            // A side without troops is skipped. When t11 is null the comparison is false, so the
            // flag is false too.
            if (troop is not null)
                simulator.SetupTroops(side, Count(troop), HasHeroes && troop.units?.t11 > 0);
        }
    }

    /// <summary>
    /// The hero is left out of the counts because the callers pass it as a flag of its own.
    /// </summary>
    private static TroopAmounts Count(TroopInBattle troop) => new(troop.units, troop.tribeId, filterZero: false, includeHero: false, allowUnknown: false);
}
