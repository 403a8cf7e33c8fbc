/*
 * Makes a grown village out of a single strength, without playing through the time it would have
 * taken. Build works in a fixed order, as each step reads the one before: empty slots, fields,
 * buildings, then troops, which depend on building levels, and last the stock, which depends on
 * the capacity. Adopt changes the tribe of a village that already stands.
 */
using Velmora.LocalWorld.Data;
using Velmora.LocalWorld.Land;

namespace Velmora.LocalWorld.Simulation;

/// <summary>Builds a village as it would look after some time.</summary>
internal static class Settlement
{
    private const int Slots = 40;

    /// <param name="strength">From 0 for bare ground to 10.</param>
    public static Village Build(int id, Player owner, Cell cell, string name, double strength, long now)
    {
        var village = new Village
        {
            Id = id,
            PlayerId = owner.Id,
            Tribe = owner.Tribe,
            Name = name,
            X = cell.X,
            Y = cell.Y,
            Layout = cell.Layout,
            StockAt = now,
        };
        // Every slot gets a building, if an empty one, because the later steps look slots up and
        // use them without a check for null.
        for (var slot = 1; slot <= Slots; slot++)
            village.Buildings.Add(new Building { Slot = slot, ChangedAt = now });

        SowFields(village, cell.Id, strength);
        foreach (var step in GrowthStep.All.Where(step => step.LevelAt(strength) > 0))
        {
            var site = village.OnSlot(step.Slot)!;
            // Type 0 in a growth step stands for the wall, which differs from tribe to tribe.
            site.Type = step.Type == 0 ? WallOf(owner.Tribe) : step.Type;
            site.Level = Math.Min(step.LevelAt(strength), Catalogue.Building(site.Type).MaxLevel);
        }
        Muster(village, strength);
        // The first three goods are measured against the storage, the fourth against the crop
        // capacity. A chance of 0.5 fills 0.3 + 0.25, or 55 percent.
        for (var i = 0; i < 4; i++)
            village.Stock[i] = (i < 3 ? village.StorageCapacity : village.CropCapacity) * (0.3 + 0.5 * Chance.Of(i, cell.X, cell.Y));
        return village;
    }

    private static void SowFields(Village village, int cellId, double strength)
    {
        for (var slot = 1; slot <= Village.LastFieldSlot; slot++)
        {
            var field = village.OnSlot(slot)!;
            field.Type = FieldPlan.TypeOf(village.Layout, slot);
            // The chance decides whether a fraction counts: strength 3.4 gives level 4 with 0.7
            // and level 3 with 0.5.
            field.Level = Math.Min(12, (int)(strength + Chance.Of(slot, cellId, 0)));
        }
    }

    /// <summary>As many soldiers as the village can feed with ease.</summary>
    private static void Muster(Village village, double strength)
    {
        if (village.LevelOf(BuildingTypes.Barracks) == 0)
            return;

        // A smithy of level 5 gives the first unit level 3 and the others 3 / 2, cut to 1.
        var smithy = Math.Max(0, village.LevelOf(BuildingTypes.Smithy) - 2);
        village.UnitLevels[0] = smithy;
        village.Troops[0] = (int)(strength * strength * 1.6);
        // Units 2 to 6, fewer the higher the number: strength 5 gives 40 of the first unit, but 8
        // of the second.
        foreach (var unit in Enumerable.Range(2, 5).Select(number => Catalogue.Unit(village.Tribe, number)))
        {
            // All needs must be met, but one of the buildings that train the unit is enough.
            if (!unit.Needs.All(need => village.LevelOf(need.Type) >= need.Level) || !unit.TrainedAt.Any(type => village.LevelOf(type) > 0))
                continue;
            village.UnitLevels[unit.Number - 1] = smithy / 2;
            village.Troops[unit.Number - 1] = (int)(strength * strength * 0.7 / unit.Number);
        }
    }

    /// <summary>Lets another tribe live in a village, behind its own wall.</summary>
    public static void Adopt(Village village, int tribe)
    {
        // Troops and other buildings stay as they are, and a village without a wall does not get
        // one.
        village.Tribe = tribe;
        if (village.OnSlot(Village.WallSlot) is { Type: > 0 } wall)
            wall.Type = WallOf(tribe);
    }

    /// <summary>
    /// Throws if the catalogue has no wall for the tribe.
    /// </summary>
    public static int WallOf(int tribe) =>
        Catalogue.Buildings.First(type => BuildingTypes.IsWall(type.Id) && type.Tribes.Contains(tribe)).Id;
}
