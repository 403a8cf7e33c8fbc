/*
 * Holds the values of one side of a simulated battle and fills them from a village of the player,
 * from the bonuses of his alliance and from dropdown lists. Setup has to run first: it creates
 * simulatorSide, which nearly all other methods use without a check, and observes it with
 * ClampValues. SetupForOwnVillage copies the village at once, then waits for the alliance's
 * bonuses, which TakeAllianceBonus enters when they are there. The methods that open a list share
 * popupSelection and hand it a callback, such as UpdateVillage, that writes the choice into the
 * side.
 */
using System.Globalization;
using DODezade.UIComponents.Popups.DropdownList;
using DODezade.Utilities;
using Role = DODezade.UIComponents.Popups.CombatSimulator.CombatSimulatorParticipant.Role;

namespace DODezade.UIComponents.Popups.CombatSimulator;

/// <summary>One side of the simulator: fills it from a village of the player, and lets him choose all of its values.</summary>
public partial class CombatSimulatorSideController : VDMViewModel
{
    private const int CurrentVillage = -1;
    private const float Thousandth = 0.001f;

    // Below 100 whole factors, from 100 on thousandths.
    private static readonly (int Value, string Title)[] EagleEyes = [(0, "0x"), (3, "3x"), (5, "5x"), (10, "10x"), (330, "0.33x"), (200, "0.20x"), (100, "0.10x")];
    /// <summary>
    /// FactorOf turns an entry into a factor, 330 into 0.33, and the opening method turns the
    /// factor back into 330 to find the current entry. A new entry has to survive both ways.
    /// </summary>
    private static readonly (int Value, string Title)[] Architects = [(0, "0x"), (3, "3x"), (4, "4x"), (5, "5x"), (330, "0.33x"), (250, "0.25x"), (200, "0.20x")];

    /// <summary>
    /// Set only while its answer is awaited; StopAwaitingBonuses ends the observation and clears it
    /// in one go.
    /// </summary>
    private OwnAllianceBonuses? awaitedBonuses;
    /// <summary>
    /// The id chosen last in the village list, against which UpdateVillage checks each answer.
    /// </summary>
    private int chosenVillage;

    [ObservableValue] public CombatSimulatorSide? simulatorSide { get; private set => Set(ref field, value); }

    /// <summary>Whose values were taken last.</summary>
    [ObservableValue] public OwnVillage? selectedVillage { get; private set => Set(ref field, value); }

    public DropdownListController popupSelection => field ??= Node.GetOrAdd<DropdownListController>();

    /// <summary>On which side the player fights, here or on the other one.</summary>
    public Role yourRole { get; private set; }

    /// <summary>
    /// Can be called again: the observations of the former side end before a new one takes its
    /// place.
    /// </summary>
    public void Setup(Role playerRole, Role role)
    {
        // An answer still on its way would otherwise write its bonus into the new side.
        StopAwaitingBonuses();
        StopObserving(simulatorSide);
        yourRole = playerRole;
        simulatorSide = new(playerRole, role, OwnPlayer.TribeId.Romans);
        ObserveWhole(simulatorSide, ClampValues, deepObserve: true, instantlyCallWhenFilled: true);
    }

    /// <summary>The player has changed sides.</summary>
    public void SetPlayerRole(Role playerRole)
    {
        yourRole = playerRole;
        // Derived from the role of the main participant, so it has to be worked out anew whenever
        // the player's role changes.
        simulatorSide!.isPlayer = simulatorSide.mainParticipant!.role == playerRole;
    }

    /// <summary>A side of somebody else, without troops.</summary>
    internal void ResetSide(Role role, OwnPlayer.TribeId tribe)
    {
        // The player's alliance bonus must not arrive later in a side that is no longer his.
        StopAwaitingBonuses();
        simulatorSide!.Reset(yourRole, role, tribe);
    }

    /// <summary>Whoever attacks from now on must be able to: animals are not.</summary>
    public void SetRole(Role role)
    {
        // Only the tribe is changed here, and only from Nature to Romans; the role isn't written
        // into the participant.
        if (role == Role.Attacker && simulatorSide!.mainParticipant!.tribeId == OwnPlayer.TribeId.Nature)
            simulatorSide.mainParticipant.SetTribe(OwnPlayer.TribeId.Romans);
    }

    /// <summary>
    /// With null the village taken last is read again; if there has been none, nothing changes.
    /// </summary>
    public void SetupForOwnVillage(OwnVillage? village)
    {
        selectedVillage = village ?? selectedVillage;
        if (selectedVillage is null)
            return;
        simulatorSide!.participants![0].SetupForOwnVillage(selectedVillage);
        SetupVillageLevels(selectedVillage);
        simulatorSide.architectBonus = ArtefactBonus(Artefact.Type.Architect);
        simulatorSide.eagleEyeBonus = ArtefactBonus(Artefact.Type.EagleEyes);

        // Comes before the check for an alliance, so that no earlier wait goes on when the player
        // has none.
        StopAwaitingBonuses();
        if (OwnPlayer.Get().alliance is not { } alliance)
            return;
        awaitedBonuses = OwnAllianceBonuses.GetFromOwnAllianceBonuses(alliance.id);
        // Later only this one value is set: the player may have changed all others by then.
        ObserveWhole(awaitedBonuses, TakeAllianceBonus, deepObserve: false, instantlyCallWhenFilled: true);
    }

    /// <summary>
    /// Also callable alone, without touching troops or bonuses. Null sets the levels back but
    /// leaves selectedVillage as it is.
    /// </summary>
    public void SetupVillageLevels(OwnVillage? village)
    {
        if (village is null)
        {
            ResetVillageLevels();
            return;
        }

        selectedVillage = village;
        var side = simulatorSide!;
        side.population = village.population;
        side.wallLevel = LevelOf(static building => Building.IsWall((Building.TypeId)building.buildingTypeId));
        side.breweryLevel = LevelOf(static building => building.buildingTypeId == (int)Building.TypeId.Brewery);
        // The three buildings share one value; the first of them found in the village counts.
        side.palaceLevel = LevelOf(static building => building.buildingTypeId is (int)Building.TypeId.Residence or (int)Building.TypeId.Palace or (int)Building.TypeId.CommandCenter);
        side.stonemasonLevel = LevelOf(static building => building.buildingTypeId == (int)Building.TypeId.StonemasonsLodge);
        side.traps = LevelOf(static building => building.buildingTypeId == (int)Building.TypeId.Trapper);

        // Gives the level of the first building that meets the condition, or 0 when none does or
        // the village has no list of buildings.
        int LevelOf(Predicate<Building> condition) => village.buildings?.Find(condition)?.level ?? 0;
    }

    public void ResetVillageLevels() => simulatorSide!.ResetVillageLevels();

    /// <summary>
    /// The village and the values taken from it change places together, so that selectedVillage
    /// still tells where the values of each side come from. Both controllers need their Setup
    /// before.
    /// </summary>
    internal void ExchangeVillages(CombatSimulatorSideController other)
    {
        (selectedVillage, other.selectedVillage) = (other.selectedVillage, selectedVillage);
        simulatorSide!.ExchangeVillages(other.simulatorSide!);
    }

    public OwnVillage? GetLastSelectedVillage() => selectedVillage;

    /// <summary>
    /// Romans stand in when there is no participant at this index.
    /// </summary>
    public int GetTribeId(int index) => (int)(GetParticipant(index)?.tribeId ?? OwnPlayer.TribeId.Romans);

    /// <summary>
    /// Null for a negative index, for one past the end, and before Setup.
    /// </summary>
    public CombatSimulatorParticipant? GetParticipant(int index) =>
        index < 0 ? null : simulatorSide?.participants?.ElementAtOrDefault(index);

    /// <summary>In the place of another one, or after all others.</summary>
    public void SetParticipant(CombatSimulatorParticipant participant, int index)
    {
        // Any index outside the list appends: with two participants, -1 and 2 both make a third,
        // while 1 replaces the second.
        var all = simulatorSide!.participants!;
        if (index < 0 || index >= all.Count)
            all.Add(participant);
        else
            all[index] = participant;
        // The first participant is also held as mainParticipant, and both have to be the same
        // object, because role and tribe are read from there.
        if (index == 0)
            simulatorSide.mainParticipant = participant;
    }

    [UICallable]
    public void ToggleCelebration() => simulatorSide!.celebration = !simulatorSide.celebration;

    /// <summary>An army without troops; with the main one the village begins anew too.</summary>
    [UICallable]
    public void ResetEverything(CombatSimulatorParticipant? participant)
    {
        // Null stands for the main participant. For any other one the side keeps its values, and
        // only that army is cleared.
        var main = GetParticipant(0)!;
        if (participant is null || participant == main)
            simulatorSide!.Reset(yourRole, main.role, main.tribeId);
        participant?.Clear();
    }

    [UICallable]
    public void RemoveParticipant(CombatSimulatorParticipant participant) => simulatorSide!.participants!.Remove(participant);

    [UICallable]
    public void SetupAndOpenVillageSelection()
    {
        var icons = StageServiceProvider.Get<ISharedSpriteService>().GeneralIcons;
        // The id of the village is the option's value; UpdateVillage reads it from there to fetch
        // the village.
        var options = OwnVillage.CollectionGetFromOwnPlayerVillages().Select(village => new DropdownOption(
            village.id, village.nameDecoded, icons.sprites[1], ignoreTranslate: true, rightSideIcon: icons.sprites[0],
            rightSideText: village.population.ToString(CultureInfo.InvariantCulture)));
        popupSelection.OpenDropdown("search_select_village", options, selectedVillage?.id, UpdateVillage);
    }

    /// <param name="buildingType">A wall, or another building with a level of its own here.</param>
    [UICallable]
    public void SetupAndOpenBuildingLevelSelection(int buildingType)
    {
        // Here and in the callback below the same types have to be handled. A type without a value
        // of its own starts at 0, and choosing a level for it changes nothing.
        var type = (Building.TypeId)buildingType;
        var level = type switch
        {
            Building.TypeId.Palace => simulatorSide!.palaceLevel,
            Building.TypeId.StonemasonsLodge => simulatorSide!.stonemasonLevel,
            Building.TypeId.Brewery => simulatorSide!.breweryLevel,
            _ => Building.IsWall(type) ? simulatorSide!.wallLevel : 0,
        };
        // The callback reads simulatorSide when the player chooses, not when the list opens.
        popupSelection.OpenDropdown(FormattableString.Invariant($"combatSimulator_selectBuildingLevel_{buildingType}"), MakeLevels(), level, chosen =>
        {
            if (type == Building.TypeId.Palace)
                simulatorSide!.palaceLevel = chosen.value;
            else if (type == Building.TypeId.StonemasonsLodge)
                simulatorSide!.stonemasonLevel = chosen.value;
            else if (type == Building.TypeId.Brewery)
                simulatorSide!.breweryLevel = chosen.value;
            else if (Building.IsWall(type))
                simulatorSide!.wallLevel = chosen.value;
        });
    }

    /// <summary>The wall is that of the tribe; some build none.</summary>
    [UICallable]
    public void OpenWallLevelSelection()
    {
        // For a tribe without a wall no list opens.
        if (Building.GetWallOf(simulatorSide!.mainParticipant!.tribeId) is { } wall)
            SetupAndOpenBuildingLevelSelection((int)wall);
    }

    /// <summary>
    /// Offers 0, 2, 4, 6, 8 and 10 per cent. The side holds a fraction, so 0.06 is multiplied by
    /// 100 to mark the entry 6; rounding is needed because a float product may lie just below the
    /// whole number, and the cast alone would cut it to 5.
    /// </summary>
    [UICallable]
    public void SetupAndOpenMetallurgyBonusSelection() => popupSelection.OpenDropdown(
        "combatSimulator_metallurgyBonus",
        Enumerable.Range(0, 6).Select(static step => Make(step * 2, Translate.DoTranslate("valueWithPercent", new Dictionary<string, string?> { ["value"] = FormattableString.Invariant($"{step * 2}") }))),
        (int)MathF.Round(simulatorSide!.metallurgyBonus * 100),
        UpdateMetallurgyBonus);

    /// <summary>
    /// Finds the current entry by undoing FactorOf: 0.25 becomes 250, while 4 stays 4. A factor of
    /// 1 matches no entry.
    /// </summary>
    [UICallable]
    public void SetupAndOpenArchitectSecretSelection() => popupSelection.OpenDropdown(
        "combatSimulator_architectSecretTitle",
        Architects.Select(static entry => Make(entry.Value, entry.Title)),
        (int)MathF.Round(simulatorSide!.architectBonus < 1 ? simulatorSide.architectBonus / Thousandth : simulatorSide.architectBonus),
        UpdateArchitectSecret);

    /// <summary>
    /// Undoes FactorOf as the architect's list does: 0.2 becomes 200 and 10 stays 10. Rounding
    /// removes what the division of floats leaves over.
    /// </summary>
    [UICallable]
    public void SetupAndOpenEagleEyeSelection() => popupSelection.OpenDropdown(
        "combatSimulator_eagleEyeTitle",
        EagleEyes.Select(static entry => Make(entry.Value, entry.Title)),
        (int)MathF.Round(simulatorSide!.eagleEyeBonus <= 1 ? simulatorSide.eagleEyeBonus / Thousandth : simulatorSide.eagleEyeBonus),
        UpdateEaglesEyes);

    public void UpdateVillage(DropdownOption option)
    {
        // Has to be set before the request. If the player chooses village 7 and then 9, a late
        // answer for 7 meets 9 here and is dropped.
        chosenVillage = option.value;
        // Only the village on the screen is kept fresh.
        OwnVillage.PromiseGet(option.value).Then(village =>
        {
            // An answer that was lost comes again, and by then the player may have chosen another one.
            if (chosenVillage == village.id)
                SetupForOwnVillage(village);
        }).Done();
    }

    /// <summary>
    /// The option counts in per cent, the side in fractions: 6 becomes 0.06.
    /// </summary>
    public void UpdateMetallurgyBonus(DropdownOption option) => simulatorSide!.metallurgyBonus = option.value / 100f;

    public void UpdateArchitectSecret(DropdownOption option) => simulatorSide!.architectBonus = FactorOf(option);

    public void UpdateEaglesEyes(DropdownOption option) => simulatorSide!.eagleEyeBonus = FactorOf(option);

    /// <summary>
    /// One entry more than HighestLevel, since level 0 can be chosen too. The troop selection uses
    /// the same list.
    /// </summary>
    internal static ObservableList<DropdownOption> MakeLevels() =>
        [.. Enumerable.Range(0, CombatSimulatorParticipant.HighestLevel + 1).Select(static level => Make(level, level.ToString(CultureInfo.InvariantCulture)))];

    /// <summary>
    /// The titles are finished text, not keys, hence ignoreTranslate.
    /// </summary>
    private static DropdownOption Make(int value, string title) => new(value, title, icon: null, ignoreTranslate: true);

    /// <summary>
    /// 5 stays 5, and 330 becomes 0.33. The limit of 100 has to fit the values in EagleEyes and
    /// Architects.
    /// </summary>
    private static float FactorOf(DropdownOption option) => option.value < 100 ? option.value : option.value * Thousandth;

    /// <summary>
    /// A negative answer of the service counts as 0.
    /// </summary>
    private static float ArtefactBonus(Artefact.Type type) =>
        Math.Max(0, StageServiceProvider.Get<IArtefactService>().GetActiveBonus(type, CurrentVillage));

    private void TakeAllianceBonus()
    {
        // The current level serves as the index into the list of levels. If any part is missing or
        // the index lies outside, metallurgyBonus stays as it is; an effect of 4 becomes 0.04.
        var progress = awaitedBonuses?.overview?.metallurgy?.progress;
        // The alliance counts in per cent.
        if (simulatorSide is not null && progress?.levels?.ElementAtOrDefault(progress.currentLevel) is { } level)
            simulatorSide.metallurgyBonus = level.effectValue / 100f;
        // Ends the wait even when no bonus was found, so a later change of the alliance can't
        // overwrite what the player has chosen since.
        StopAwaitingBonuses();
    }

    private void StopAwaitingBonuses()
    {
        StopObserving(awaitedBonuses);
        awaitedBonuses = null;
    }

    /// <summary>
    /// Writes into the same side that it observes. That comes to rest, because a second run finds
    /// each level within 0 to HighestLevel and leaves it unchanged.
    /// </summary>
    private void ClampValues()
    {
        var side = simulatorSide!;
        side.breweryLevel = Clamp(side.breweryLevel);
        side.palaceLevel = Clamp(side.palaceLevel);
        side.stonemasonLevel = Clamp(side.stonemasonLevel);
        side.wallLevel = Clamp(side.wallLevel);

        static int Clamp(int level) => Math.Clamp(level, 0, CombatSimulatorParticipant.HighestLevel);
    }
}
