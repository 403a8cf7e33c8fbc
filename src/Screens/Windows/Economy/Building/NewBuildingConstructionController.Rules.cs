/*
 * Works out which buildings the player can put on the chosen place and sorts them into ready and
 * locked ones by category. PrepareCategories drops definitions that MayStand refuses, has the rest
 * judged, and then counts and orders them per category. ShowCategory splits the current category
 * into the two lists on display. The verdict travels in each entry's upgradeError: Forbidden
 * removes it, RequirementMissing locks it. currentVillage must be set before any of this runs.
 */
using DODezade.Utilities;
using DODezade.VillageView;
using TypeId = DODezade.Generated.GraphQL.Building.TypeId;

namespace DODezade.UIComponents.Windows;

// Which buildings may stand on the free place, and what they need first.
public partial class NewBuildingConstructionController
{
    /// <summary>
    /// The tribe is part of the key, so a village of another tribe gets entries of its own.
    /// </summary>
    private readonly Dictionary<(int Type, int Tribe), BuildingInfo> entries = [];

    private void PrepareCategories()
    {
        var village = currentVillage!;
        // Observers are held back until lists, counts and category agree again; otherwise they
        // would see half-built categories.
        StopNotifying();
        // The lists are emptied but their keys stay, so a category that has lost its last building
        // still gets counts of 0 below.
        foreach (var list in buildingsInCategory.Values)
            list.Clear();
        foreach (var definition in BootstrapData.Get().buildings ?? [])
        {
            if (!MayStand(definition, village))
                continue;
            var entry = EntryOf(definition.type, village.tribeId);
            Judge(entry);
            if (entry.upgradeError == GeneralErrorType.Forbidden)
                continue;
            if (!buildingsInCategory.TryGetValue(definition.category, out var list))
                buildingsInCategory.Add(definition.category, list = []);
            list.Add(entry);
        }

        foreach (var (key, list) in buildingsInCategory.ToArray())
        {
            // ToArray makes the copy before the list is cleared; a lazy ordering would read the
            // list only after it was empty.
            var sorted = list.OrderBy(static entry => entry.currentBuildingData!.sortIndex).ToArray();
            list.Clear();
            foreach (var entry in sorted)
                list.Add(entry);
            // Of 5 entries with 2 lacking a requirement, 3 are available, 2 unavailable and 5 in
            // total.
            var available = sorted.Count(IsReady);
            numberOfAvailableBuildingsInCategory[key] = available;
            numberOfUnavailableBuildingsInCategory[key] = sorted.Length - available;
            totalNumberOfBuildingsInCategory[key] = sorted.Length;
        }

        // Keeps the player's category while it has something to show, else takes the first that
        // has. If all are empty the first key is used, so at least one category must exist here.
        if (!buildingsInCategory.TryGetValue(category, out var shown) || shown.Count == 0)
            category = buildingsInCategory.FirstOrDefault(static pair => pair.Value.Count > 0, buildingsInCategory.First()).Key;
        ResumeNotifying();
        ShowCategory();
    }

    /// <summary>Kept from one look to the next, and with it its row.</summary>
    private BuildingInfo EntryOf(int type, int tribe)
    {
        if (!entries.TryGetValue((type, tribe), out var entry))
            entries.Add((type, tribe), entry = new(tribe, type));
        return entry;
    }

    private void ShowCategory()
    {
        var shown = buildingsInCategory.GetValueOrDefault(category)?.ToArray() ?? [];
        readyBuildings.SyncWith(shown, IsReady);
        lockedBuildings.SyncWith(shown, static entry => !IsReady(entry));
    }

    /// <summary>
    /// Only missing prerequisites lock an entry. Any other upgradeError leaves it among the ready
    /// ones.
    /// </summary>
    private static bool IsReady(BuildingInfo entry) => entry.upgradeError != GeneralErrorType.RequirementMissing;

    /// <summary>
    /// A definition without a list of tribes or village types is refused, since a missing list
    /// never compares equal to true.
    /// </summary>
    private bool MayStand(BootstrapBuilding definition, OwnVillage village)
    {
        if (!IsValidSlot(definition.type, village.isWW, village.isShore)
            || definition.validTribes?.Contains(village.tribeId) != true
            || definition.validVillageTypes?.Contains(village.type) != true
            || CheckIfBuildingIsRestricted(definition))
            return false;

        var standing = (village.buildings ?? []).Where(building => building.buildingTypeId == definition.type).ToList();
        // A maximum below 1 means no limit. Another one of the same type is allowed only once one
        // has reached its highest level: with a maxLevel of 20, a single one at 12 blocks the
        // next, and at 20 it opens the way.
        return (definition.maxPerVillage < 1 || standing.Count < definition.maxPerVillage)
            && (standing.Count == 0 || standing.Exists(building => building.level == definition.maxLevel));
    }

    private bool IsValidSlot(int buildingTypeId, bool isWWVillage, bool isShore)
    {
        var type = (TypeId)buildingTypeId;
        // Fixed places take only their own kind. Where a "when" condition fails, the place counts
        // as an ordinary one, so a Harbour place inland falls to the last arm. That arm refuses
        // only the wonder, and only outside a WW village.
        return !Building.IsResourceField(type) && CurrentSlotId switch
        {
            VillageSlotIds.MainBuilding => type == TypeId.MainBuilding,
            VillageSlotIds.WonderOfTheWorld when isWWVillage => type == TypeId.WonderOfTheWorld,
            VillageSlotIds.RallyPoint => type == TypeId.RallyPoint,
            VillageSlotIds.CityWall => Building.IsWall(type),
            VillageSlotIds.Harbour when isShore => type == TypeId.Harbour,
            _ => isWWVillage || type != TypeId.WonderOfTheWorld,
        };
    }

    /// <summary>Such buildings have one place in every village, wherever the player has tapped.</summary>
    private static int? SlotOf(TypeId type) => type switch
    {
        TypeId.MainBuilding => VillageSlotIds.MainBuilding,
        TypeId.WonderOfTheWorld => VillageSlotIds.WonderOfTheWorld,
        TypeId.RallyPoint => VillageSlotIds.RallyPoint,
        _ when Building.IsWall(type) => VillageSlotIds.CityWall,
        _ => null,
    };

    /// <summary>
    /// One restriction that applies is enough. The loop still visits the others, so an unknown
    /// value throws even after an earlier one has already applied.
    /// </summary>
    private bool CheckIfBuildingIsRestricted(BootstrapBuilding definition)
    {
        var isCapital = currentVillage!.typeEnum == OwnVillage.Type.MainVillage;
        var isRestricted = false;
        foreach (var restriction in definition.restrictions ?? [])
        {
            isRestricted |= restriction switch
            {
                BuildingRestriction.ONCE_IN_ACCOUNT => villages?.Any(village => village.buildings?.Exists(building => building.buildingTypeId == definition.type) == true) == true,
                BuildingRestriction.ONLY_CAPITAL => !isCapital,
                BuildingRestriction.NOT_CAPITAL => isCapital,
                BuildingRestriction.SPECIAL_CASE => !hasStorageArtefact,
                // Inland it would be offered only to be refused.
                BuildingRestriction.HARBOUR => !currentVillage.isShore,
                BuildingRestriction.NONE or BuildingRestriction.CITY => false,
                _ => throw new NotImplementedException($"Restriction: {restriction} is not implemented yet!"),
            };
        }

        return isRestricted;
    }

    /// <summary>Each group of needs is met by any one of its buildings; a building that must not stand there forbids it altogether.</summary>
    private void CalculateBuildingPrerequisitesAvailable(BuildingInfo entry, bool hasStorageArtefact)
    {
        // The artefact replaces the prerequisites of the great stores, so their groups are not
        // examined at all.
        if (hasStorageArtefact && (TypeId)entry.adjustedBuildingType is TypeId.GreatWarehouse or TypeId.GreatGranary)
            return;

        var isMissing = false;
        foreach (var group in entry.currentBuildingData?.requiredBuildings ?? [])
        {
            var isMet = group.Count == 0;
            foreach (var needed in group)
            {
                // A negative type id marks a building that must not stand, hence Math.Abs for the
                // search. If -5 at level 1 is listed and type 5 stands at level 1 or higher, the
                // entry becomes Forbidden.
                var stands = currentVillage!.buildings?.Exists(building => building.buildingTypeId == Math.Abs(needed.buildingTypeId) && building.level >= needed.level) == true;
                if (needed.buildingTypeId < 0 && stands)
                {
                    entry.upgradeError = GeneralErrorType.Forbidden;
                    return;
                }

                // Stored for each need, not just for the group. A forbidden building that is
                // absent counts as met.
                needed.requiredBuildingAvailable = stands || needed.buildingTypeId < 0;
                isMet |= needed.requiredBuildingAvailable;
            }

            // All groups must be met, yet the loop goes on after a failure: later needs still get
            // their mark, and a forbidden building found later still outweighs a missing one.
            isMissing |= !isMet;
        }

        // When everything is met, upgradeError keeps what was judged before.
        if (!isMissing)
            return;
        entry.upgradeError = GeneralErrorType.RequirementMissing;
        entry.masterBuilderButtonActivated = false;
    }

    /// <summary>
    /// Must cover the same four collections as ResumeNotifying; a collection added to one belongs
    /// in the other.
    /// </summary>
    private void StopNotifying()
    {
        buildingsInCategory.StopNotifying();
        numberOfAvailableBuildingsInCategory.StopNotifying();
        numberOfUnavailableBuildingsInCategory.StopNotifying();
        totalNumberOfBuildingsInCategory.StopNotifying();
    }

    private void ResumeNotifying()
    {
        buildingsInCategory.ResumeNotifying();
        numberOfAvailableBuildingsInCategory.ResumeNotifying();
        numberOfUnavailableBuildingsInCategory.ResumeNotifying();
        totalNumberOfBuildingsInCategory.ResumeNotifying();
    }
}
