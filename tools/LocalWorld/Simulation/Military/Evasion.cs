namespace Velmora.LocalWorld.Simulation.Military;

/// <summary>Members of the gold club can let their troops slip away from the capital before a battle.</summary>
public sealed class Evasion(GameWorld world)
{
    private const int Hiding = 180;

    internal void Hide(Village village)
    {
        var owner = world.Owner(village);
        if (!owner.Evades || !village.IsCapital || !owner.GoldClub || owner.Gold < GoldPrices.AnythingElse || village.Troops.All(amount => amount == 0))
            return;

        GoldPrices.Take(owner, GoldPrices.AnythingElse);
        var cell = world.CellOf(village).Id;
        var march = world.Marches.Start(village, village.Troops, new March { Kind = MarchKind.Escape, FromCell = cell, ToCell = cell, Units = [.. village.Troops] });
        march.ArrivesAt = world.Now + Hiding;
    }
}
