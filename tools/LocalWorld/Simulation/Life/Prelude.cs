using Velmora.LocalWorld.Data;

namespace Velmora.LocalWorld.Simulation.Life;

/// <summary>
/// The last day before the player comes for the first time: he has scouted, raided and sent his hero out,
/// and others have not been idle either. All of it happens by the rules, so there is something to read everywhere.
/// </summary>
internal sealed class Prelude(GameWorld world)
{
    public const int Seconds = 26 * Hour;
    private const int Hour = 3600;
    private const int GiftForEachMan = 30;
    private const int PointsLeft = 4;
    private const int OasisWay = 7;

    public void Play(long now)
    {
        var home = world.VillagesOf(world.Human).First();
        // What happens on this day counts as the week before, so that it ends with medals.
        Chronicle.BeginWeek(world, (int)((now - world.State.FoundedAt) / Duration.Day));
        world.State.Alliances.ForEach(alliance => AllianceBeginnings.Introduce(world, alliance));
        JoinAlliance(home);
        var prey = world.State.Villages.Where(village => IsStranger(world.Owner(village)))
            .OrderBy(village => world.Distance(home, village)).Take(12).OrderBy(village => village.Troops.Sum()).Take(3)
            .OrderBy(village => world.Distance(home, village)).ToList();

        PlanRaids(home, prey);
        Send(home, prey[0], MarchKind.Raid, unit => unit.Scouts ? 1 : 0);
        Send(home, world.VillagesOf(world.Human).Last(), MarchKind.Reinforcement, unit => unit.Number == 1 ? 0.2 : 0);
        for (var hours = 22; hours > 1; hours -= 5)
        {
            world.AdvanceTo(now - hours * Hour);
            Send(home, prey[hours % prey.Count], MarchKind.Raid, unit => unit.Scouts ? 0 : 0.5);
            // The player is to find his hero at home.
            if (hours > 5)
                Explore(home);
        }
        world.Post.WriteAs(world.Owner(prey[1]), "robbed", ("village", prey[1].Name));
        world.Tasks.CollectOldOnes(world.Human);
        world.Adventures.Remember(world.Human, finds: 15);
        world.AdvanceTo(now - Hour / 4);
        Hunt();
        Send(home, prey[0], MarchKind.Raid, unit => unit.Scouts ? 0 : 0.3);
        world.Pulse.Threaten(home);
        world.AdvanceTo(now);
        Medals.Award(world, world.State.Week);
        Dress(world.Human);
        Trade(home);
        // The newest letter, so that it is read first.
        world.Post.Welcome(world.Speed == 1 ? "welcome" : "welcome_fast");
        world.Human.Templates.Add(new LetterTemplate
        {
            Id = world.NextId(),
            Subject = "I need shields",
            Text = "They are coming for my village. Who can send troops before the evening?",
            Recipients = [new TemplateRecipient("[ally]", null)],
        });
    }

    /// <summary>Neither a friend nor somebody with whom there is a truce, or will soon be one.</summary>
    private bool IsStranger(Player player) =>
        !world.AreFriends(world.Human, player) && world.Diplomacy.Between(world.Human, player) is not { Kind: RelationKind.Pact };

    /// <summary>The nearest alliance that has room takes him in and trusts him with everything.</summary>
    private void JoinAlliance(Village home)
    {
        var alliance = world.State.Villages.OrderBy(village => world.Distance(home, village)).Select(village => world.AllianceOf(world.Owner(village)))
            .OfType<Alliance>().Distinct()
            .FirstOrDefault(world.Leagues.HasRoom);
        if (alliance is null || world.FindPlayer(alliance.LeaderId) is not { } leader)
            return;

        world.Leagues.Invite(leader, world.Human);
        world.Leagues.Answer(world.Human, alliance.Invitations[^1].Id, accepts: true);
        (alliance.MemberOf(world.Human).Rights, alliance.MemberOf(world.Human).Position) = (AllianceRights.All, "Envoy");
        world.Post.WriteAs(leader, "ally");
        foreach (var kind in Enum.GetValues<BonusKind>())
        {
            foreach (var member in world.MembersOf(alliance).Where(member => member != world.Human).ToList())
                world.Gifts.Count(alliance, member, kind, world.PeopleOf(member) * GiftForEachMan / (1 + (int)kind));
        }
        foreach (var (other, kind) in world.State.Alliances.Where(other => other != alliance).Take(3).Zip([RelationKind.Pact, RelationKind.War, RelationKind.Pact]))
            world.Diplomacy.Offer(alliance, other, kind);
        AllianceBeginnings.Lead(world, alliance, leader);
    }

    /// <summary>A load for the youngest village is on its way, and an offer of his own stands on the market.</summary>
    private void Trade(Village home)
    {
        world.Market.Send(home, world.VillagesOf(world.Human).Last(), new Goods(200, 150, 100, 0));
        world.Offers.Create(home, new Offer { Offered = 0, OfferedAmount = 300, Wanted = 2, WantedAmount = 300 });
    }

    /// <summary>He keeps a list of those whom he raids, and one of the oases around him.</summary>
    private void PlanRaids(Village home, List<Village> prey)
    {
        var around = Enumerable.Range(-OasisWay, 2 * OasisWay + 1);
        var oases = around.SelectMany(_ => around, (x, y) => world.Terrain[home.X + x, home.Y + y])
            .Where(cell => world.OasisAt(cell) is { VillageId: null }).OrderBy(cell => world.Distance(world.CellOf(home), cell)).Take(6);
        Keep(home, "Neighbours", [20, 0, 0, 0, 0, 0, 0, 0, 0, 0], prey.Select(world.CellOf));
        Keep(home, "Near oases", [10, 0, 0, 0, 0, 0, 0, 0, 0, 0], oases);
        Keep(world.VillagesOf(world.Human).Last(), "Sleepers", [5, 0, 0, 0, 0, 0, 0, 0, 0, 0], prey.Take(1).Select(world.CellOf));
    }

    /// <summary>He has hunted in the oases of his lists: what is left there can be beaten by the few men that he has.</summary>
    private void Hunt()
    {
        foreach (var cell in world.Human.RaidLists.SelectMany(static list => list.Targets).Select(target => world.Terrain.ById(target.CellId)))
        {
            if (world.OasisAt(cell) is { VillageId: null } oasis)
                world.Wilderness.Disturb(oasis, oasis.AnimalsAfter(0).Select(static amount => amount / 2));
        }
    }

    private void Keep(Village home, string name, int[] units, IEnumerable<Land.Cell> targets)
    {
        var list = new RaidList { Id = world.NextId(), Name = name, VillageId = home.Id, Units = units };
        world.Human.RaidLists.Add(list);
        foreach (var cell in targets.Take(RaidPlanner.Room(home)).ToList())
            world.Raids.Add(world.Human, list, cell, [.. units], isActive: true);
    }

    private void Send(Village home, Village target, MarchKind kind, Func<UnitType, double> share)
    {
        var units = new int[11];
        for (var i = 0; i < 6; i++)
            units[i] = (int)(home.Troops[i] * share(Catalogue.Unit(home.Tribe, i + 1)));
        if (units.Sum() > 0)
            world.Marches.Start(home, home.Troops, world.TroopOrders.Plan(home, kind, world.PlaceAt(world.CellOf(target).Id), units));
    }

    /// <summary>His hero wears some of what he has found, and some of his points are left to be used.</summary>
    private void Dress(Player player)
    {
        if (player.Hero.IsDead)
            return;
        foreach (var slot in new[] { "helmet", "body", "rightHand", "bag" })
        {
            if (player.Hero.Items.Find(item => ItemType.All[item.Type] is var type && type.Slot == slot && type.Use is "" or "equip") is { } found)
                world.HeroOrders.Move(player, found, found.Amount, HeroOrders.PlaceOf(ItemType.All[found.Type]));
        }
        var points = Math.Max(0, HeroOrders.FreePoints(player) - PointsLeft) / 2;
        world.HeroOrders.Spend(player, [points, 0, 0, points]);
    }

    private void Explore(Village home)
    {
        if (world.Human.Adventures.FirstOrDefault() is not { } spot || home.Troops[^1] == 0)
            return;

        var march = world.TroopOrders.Plan(home, MarchKind.Adventure, world.PlaceAt(spot.CellId), [0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 1]);
        world.Marches.Start(home, home.Troops, march);
    }
}
