/*
 * Takes buildings down over time or at once for gold, and swaps their places. A village has one
 * demolition at a time: Begin sets it, NextEvent hands its end to the world, and Finish takes one
 * level off and begins the next by itself. Both ways of tearing down pass through Check before and
 * Lower after, so that stock and culture are settled before a level changes.
 */
using Velmora.LocalWorld.Data;

namespace Velmora.LocalWorld.Simulation;

/// <summary>Buildings that are taken down level by level, or moved to other places.</summary>
public sealed class Demolitions(GameWorld world)
{
    private const int MainBuildingNeeded = 10;

    public void Begin(Village village, int slot)
    {
        var building = Check(village, slot);
        if (village.Demolition is not null)
            throw new RefusedException("Your people are tearing something down already.");
        // Half of what building the present level would take, but at least one second.
        var seconds = Catalogue.Building(building.Type).Time(building.Level, village.LevelOf(BuildingTypes.MainBuilding), world.Speed) / 2;
        village.Demolition = new Demolition(slot, world.Now + Math.Max(1, seconds));
    }

    public void AtOnce(Village village, int slot)
    {
        var building = Check(village, slot);
        // Gold is taken only after Check, so a refusal costs nothing.
        GoldPrices.Take(world.Owner(village), GoldPrices.AnythingElse);
        Lower(village, building, 0);
        village.Demolition = null;
    }

    /// <param name="moves">The slots where buildings stand and where they shall stand.</param>
    public void Rearrange(Village village, IReadOnlyList<(int From, int To)> moves)
    {
        // The slots left and the slots filled must be the same set: 19 to 25 with 25 to 19 is
        // fine, 19 to 25 alone is not. Orders point to slots, so none may be open; an empty place
        // may go to any house slot.
        var slots = moves.Select(move => move.From).ToHashSet();
        if (village.Orders.Count > 0 || moves.Count == 0 || !slots.SetEquals(moves.Select(move => move.To))
            || moves.Any(move => village.OnSlot(move.From) is not { } building || move.To <= Village.LastFieldSlot
                || (building.Type != 0 && !BuildingSites.Fits(village, move.To, building.Type))))
            throw new RefusedException("The buildings cannot stand like that.");

        GoldPrices.Take(world.Owner(village), GoldPrices.AnythingElse);
        // The list finds all buildings before the first one moves; otherwise a later lookup could
        // meet one that has just arrived on that slot.
        foreach (var (building, slot) in moves.Select(move => (village.OnSlot(move.From)!, move.To)).ToList())
            building.Slot = slot;
    }

    internal WorldEvent? NextEvent(Village village) => village.Demolition is { } work ? new WorldEvent(work.EndsAt, () => Finish(village, work)) : null;

    private void Finish(Village village, Demolition work)
    {
        // Cleared first, because Begin refuses while a demolition is set.
        village.Demolition = null;
        if (village.OnSlot(work.Slot) is not { Level: > 0 } building)
            return;
        Lower(village, building, building.Level - 1);
        // The same conditions as in Check, so Begin does not refuse. A main building that is
        // itself torn down from 10 stops at 9, and an order on the slot ends the series too.
        if (building.Level > 0 && village.LevelOf(BuildingTypes.MainBuilding) >= MainBuildingNeeded && !village.Orders.Exists(order => order.Slot == work.Slot))
            Begin(village, work.Slot);
    }

    private static Building Check(Village village, int slot)
    {
        if (village.LevelOf(BuildingTypes.MainBuilding) < MainBuildingNeeded)
            throw new RefusedException($"Tearing down takes a main building at level {MainBuildingNeeded}.");
        if (slot <= Village.LastFieldSlot || village.OnSlot(slot) is not { Level: > 0 } building || village.Orders.Exists(order => order.Slot == slot))
            throw new RefusedException("There is nothing to tear down.");
        return building;
    }

    private void Lower(Village village, Building building, int level)
    {
        world.Settle(village);
        world.SettleCulture(world.Owner(village));
        (building.Level, building.ChangedAt) = (level, world.Now);
        // Without a type the slot counts as empty, and something else can be built there.
        if (level == 0)
            building.Type = 0;
    }
}

public sealed record Demolition(int Slot, long EndsAt);
