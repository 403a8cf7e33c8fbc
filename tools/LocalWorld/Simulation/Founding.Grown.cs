using Velmora.LocalWorld.Data;
using Velmora.LocalWorld.Land;

namespace Velmora.LocalWorld.Simulation;

// A world that is some weeks old, so that the neighbours have something to show: the player has three villages, and some two hundred
// villages lie around.
internal sealed partial class Founding
{
    private const int AgeInDays = 64;
    private const int AdventuresADay = 3;
    private const int OpenAdventures = 9;

    /// <summary>The player's villages: where they lie if the ground allows it, and how far they have come.</summary>
    private static readonly (string Name, int X, int Y, double Strength)[] OwnVillages =
        [("Oakwater", Home.X, Home.Y, 7.4), ("Hollowfield", -14, 45, 5.6), ("Ashford", -15, 51, 3.7)];

    private GameWorld Grow(long now)
    {
        state.Now = now - Prelude.Seconds;
        SettlePlayer();
        SettleNeighbours();
        TakeOases();
        var world = new GameWorld(state, terrain, zone);
        var stocks = state.Villages.ToDictionary(village => village, village => (double[])village.Stock.Clone());
        RecallDeeds(world);
        new Prelude(world).Play(now);
        RecallCulture(world);

        // Nobody has let his stores overflow meanwhile.
        foreach (var (village, stock) in stocks)
            (village.Stock, village.StockAt) = (stock, now);
        return world;
    }

    /// <summary>Two months of fights and trade lie behind everybody, though only the last day is played.</summary>
    private static void RecallDeeds(GameWorld world)
    {
        foreach (var (player, deeds) in world.State.Players.Select(static player => (player, player.Deeds)))
        {
            (deeds.Attack, deeds.Defence) = (Past(1, each: 1.2), Past(2, each: 0.9));
            (deeds.LostAttacking, deeds.LostDefending) = (Past(3, each: 0.8), Past(4, each: 1));
            (deeds.Robbed, deeds.RobbedFrom) = (Past(5, each: 90), Past(6, each: 60));
            (deeds.TradedIn, deeds.TradedOut) = (Past(7, each: 40), Past(8, each: 40));
            player.DeedsBefore = deeds.Copy();

            int Past(int kind, double each) => (int)(world.PeopleOf(player) * each * (0.3 + 1.4 * Chance.Of(world.Settings.Seed, player.Id, kind)));
        }
    }

    /// <summary>As much as they make in two weeks. They have it only from now on, so nobody founds a village on the last day.</summary>
    private static void RecallCulture(GameWorld world)
    {
        foreach (var neighbour in world.State.Players.Where(player => player != world.Human))
            neighbour.Culture += world.CultureADay(neighbour) * (12 + 4 * Chance.Of(world.Settings.Seed, neighbour.Id, 9));
    }

    private void SettlePlayer()
    {
        var player = AddPlayer(state.Settings.PlayerName, state.Settings.Tribe);
        (player.Gold, player.Silver, player.Culture, player.HeroExperience) = (128, 1980, 7400, 1240);
        (player.GoldClub, player.PlusUntil) = (true, state.Now + 30 * Duration.Day);
        foreach (var (name, x, y, strength) in OwnVillages)
            AddVillage(player, x, y, name, strength);
        for (var next = 1; next < state.Villages.Count; next++)
            Descend(state.Villages[next], state.Villages[next - 1]);
        Fortify(state.Villages[0]);
        player.CurrentVillageId = state.Villages[0].Id;
        state.Villages[0].Troops[Units.Hero - 1] = 1;
        player.Hero.HomeId = state.Villages[0].Id;
        // Somebody has trained them.
        player.Deeds.Trained = state.Villages.Sum(static village => village.Troops[..10].Sum());
        player.LastAdventure = AgeInDays * AdventuresADay - OpenAdventures;
    }

    /// <summary>So that there is something to see in the hospital and among the traps.</summary>
    private static void Fortify(Village village)
    {
        village.Wounded = [12, 4, 0, 3, 0, 0];
        if (!Catalogue.Building(BuildingTypes.Trapper).Tribes.Contains(village.Tribe))
            return;
        var site = village.Buildings.FindLast(static building => building is { Type: 0, Slot: < Village.WallSlot })!;
        (site.Type, site.Level, village.Traps) = (BuildingTypes.Trapper, 4, 22);
    }

    /// <summary>The settlers of one village set out from another, whose lord had a house large enough.</summary>
    private void Descend(Village village, Village from)
    {
        if (from.Buildings.Find(static building => building.Type == BuildingTypes.Residence) is not { } seat)
            return;
        seat.Level = Math.Max(seat.Level, from.ExpansionLevels[0]);
        (village.FoundedFrom, village.FoundedAt, from.Daughters) = (from.Id, state.FoundedAt + village.SortIndex * 10 * Duration.Day, 1);
    }

    /// <summary>Their further villages lie close to the first.</summary>
    private void SettleNeighbours()
    {
        var alliances = Names.Alliances.Select(alliance => new Alliance { Id = NextId(), Name = alliance.Name, Tag = alliance.Tag }).ToList();
        var home = state.Villages[0];
        foreach (var (player, (x, y), i) in Neighbours())
        {
            var strength = 1.5 + 8 * Chance.Of(Seed, i, 2);
            player.HeroExperience = (int)(strength * strength * 60);
            player.Silver = 2000;
            for (var count = 1 + Chance.Hash(Seed, i, 3) % 6; count > 0; count--, strength *= 0.8)
                AddVillage(player, x, y, Names.FreshVillage(player.Tribe, i, usedNames.Contains), strength);

            // Allies live side by side: the spiral comes by the same side again and again.
            var side = (int)((Math.Atan2(y - home.Y, x - home.X) + Math.PI) / (2 * Math.PI) * alliances.Count) % alliances.Count;
            if (Chance.Of(Seed, i, 4) < 0.85f)
                Join(player, alliances[side], state.FoundedAt + (i % 30 + 1) * Duration.Day);
        }
        state.Alliances.AddRange(alliances.Where(alliance => alliance.LeaderId != 0));
    }

    private static void Join(Player player, Alliance alliance, long joinedAt)
    {
        player.AllianceId = alliance.Id;
        if (alliance.LeaderId == 0)
            alliance.LeaderId = player.Id;
        alliance.MemberOf(player).JoinedAt = joinedAt;
    }

    /// <summary>Whoever has room in the hero's hall holds an oasis nearby.</summary>
    private void TakeOases()
    {
        foreach (var village in state.Villages)
        {
            var places = (int)Catalogue.Building(BuildingTypes.HeroMansion).Effect(village.LevelOf(BuildingTypes.HeroMansion));
            var near = Enumerable.Range(-3, 7).SelectMany(dx => Enumerable.Range(-3, 7).Select(dy => terrain[village.X + dx, village.Y + dy]));
            foreach (var cell in near.Where(cell => cell.Kind == CellKind.Oasis && taken.Add(cell.Id)).Take(places))
                state.Oases.Add(new TakenOasis(cell.Id, village.Id, state.Now - Duration.Day));
        }
    }
}
