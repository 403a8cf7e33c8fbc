namespace Velmora.LocalWorld.Simulation.Life;

/// <summary>What happens to the player makes neighbours write to him.</summary>
internal sealed class Correspondence(GameWorld world)
{
    private const int Week = 7 * Duration.Day;
    private const int TooOften = 3;
    private const int Near = 7;

    public void Battle(Clash clash)
    {
        // Whoever has just won or lost a village has nothing to say about his stores there.
        if (clash.Place.Village is not { } village || world.Owner(village) != clash.Owner)
            return;

        var (attacker, defender) = (world.Owner(clash.Home), world.Owner(village));
        if (defender == world.Human)
            world.Post.WriteAs(attacker, clash.Battle.IsWon ? "raided" : "beaten", ("village", village.Name));
        else if (attacker == world.Human && RaidsOn(clash.Place.Cell.Id) >= TooOften)
            world.Post.WriteAs(defender, "robbed", ("village", village.Name));
        else if (clash.Battle.IsWon && attacker != world.Human && world.AreFriends(defender, world.Human) && !world.AreFriends(attacker, world.Human))
            world.Post.WriteAs(defender, "help", ("place", village.Name));
    }

    /// <summary>Somebody has settled near the player.</summary>
    public void WelcomeSettlers()
    {
        foreach (var founded in world.State.Happenings.TakeWhile(happening => happening.Time > world.Now - world.Beat)
            .Where(happening => happening.Kind == HappeningKind.Founded && happening.ActiveId != world.Human.Id).ToList())
        {
            if (world.FindVillage(founded.VillageId ?? 0) is { } village && world.VillagesOf(world.Human).Any(own => world.Distance(own, village) <= Near))
                world.Post.WriteAs(world.Owner(village), "settled", ("place", village.Name));
        }
    }

    /// <summary>Whoever the player has passed since yesterday may have a word to say.</summary>
    public void Compare(Rankings rankings)
    {
        var place = rankings.PlaceOf(world.Human);
        if (world.State.LastPlace > place)
            world.Post.WriteAs(rankings.Players[place], "passed", ("village", world.VillagesOf(world.Human).First().Name));
        world.State.LastPlace = place;
    }

    private int RaidsOn(int cellId) => world.Archive.Known(world.Human)
        .Count(report => report.Time > world.Now - Week && report is { Kind: ReportKind.Raid or ReportKind.Attack, Battle: { } battle }
            && battle.Defender.CellId == cellId && battle.Loot.Sum > 0);
}
