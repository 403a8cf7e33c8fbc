/*
 * Checks how truces, wars and unions between alliances bear on raids, garrisons and invitations,
 * and what limits the gifts to an alliance. The constructor logs a visitor in, removes existing
 * relations and unions and picks another alliance as the friend, so each test adds only the tie it
 * needs. Orders of the player go through requests, and their effects are read from the reply or
 * from the world. Two tests found a world of their own instead and let it run, to see what its
 * players do by themselves.
 */
using Velmora.LocalWorld;
using Velmora.LocalWorld.Simulation;
using Velmora.LocalWorld.Simulation.Alliances;
using Velmora.LocalWorld.Simulation.Life;
using Velmora.LocalWorld.Simulation.Military;

namespace Velmora.Tests.World.Server;

/// <summary>What alliances promise each other is worth something.</summary>
public sealed class PactTests : IDisposable
{
    private readonly WorldServer world = TurnedWorld.Start(settings: new WorldSettings { Size = 101, IsQuiet = true });
    private readonly Visitor visitor;
    /// <summary>
    /// Only ids are kept; the tests look the alliance and its leader up again inside world.With.
    /// </summary>
    private readonly (int Id, int LeaderId) friend;

    public PactTests()
    {
        visitor = Visitor.LoggedIn(world);
        friend = world.With(it =>
        {
            // A war or union left from the founding could otherwise cause a refusal that a test
            // puts down to its own tie.
            it.State.Relations.Clear();
            it.State.Unions.Clear();
            var other = it.State.Alliances.First(other => other != it.AllianceOf(it.Human));
            return (other.Id, other.LeaderId);
        });
    }

    [Fact]
    public void Nobody_raids_or_conquers_those_with_whom_he_has_a_truce_or_a_union()
    {
        var lively = Founding.Found(new WorldSettings(), 1_800_000_000);
        var all = lively.State.Alliances;
        // Two kinds of peace are set up: a union among the first three alliances, and a truce
        // between the player's alliance and each other one.
        lively.State.Unions.Add(new Union { Id = lively.NextId(), Members = [all[0].Id, all[1].Id, all[2].Id] });
        lively.State.Relations.Clear();
        foreach (var other in all.Where(other => other != lively.AllianceOf(lively.Human)))
            lively.State.Relations.Add(new Relation { Id = lively.NextId(), Kind = RelationKind.Pact, FromId = lively.Human.AllianceId!.Value, ToId = other.Id, IsAccepted = true });
        // Raids that set out before these treaties would be judged by them, so they are taken off
        // the road.
        lively.State.Villages.ForEach(static village => village.Marches.Clear());

        // Remembers raids already seen, so each is judged once, at the first step that shows it.
        // The id is added before the midnight test, so a raid first seen at midnight is not judged
        // at a later step either.
        var raids = new HashSet<int>();
        // Two days in steps of twenty minutes make 144 looks; a raid that comes and goes between
        // two looks is not seen.
        for (var begin = lively.Now; lively.Now < begin + 2 * 86_400;)
        {
            lively.AdvanceTo(lively.Now + 1200);
            foreach (var (home, march) in lively.Marches.All.Where(static entry => entry.March.Kind == MarchKind.Raid))
            {
                // At midnight some change sides, just after their men have left.
                if (raids.Add(march.Id) && lively.Moment % Pulse.BeatsADay > 0)
                    Assert.False(lively.Diplomacy.AreAtPeace(lively.Owner(home), lively.PlaceAt(march.ToCell).Owner!));
            }
        }
        // Without raids the check in the loop would pass for want of anything to check.
        Assert.True(raids.Count > 20);
    }

    [Fact]
    public void A_raid_list_breaks_no_truce()
    {
        var (refusal, name) = world.With(it =>
        {
            it.State.Relations.Add(new Relation { Id = it.NextId(), Kind = RelationKind.Pact, FromId = it.Human.AllianceId!.Value, ToId = friend.Id, IsAccepted = true });
            var (home, partner) = (it.VillagesOf(it.Human).First(), it.State.Players.First(player => player.AllianceId == friend.Id));
            // A hundred men are there for a raid of five, so the refusal can't be for lack of
            // troops.
            home.Troops[0] = 100;
            var refusal = it.Raids.Send(new() { VillageId = home.Id }, new() { CellId = it.CellOf(it.VillagesOf(partner).First()).Id, Units = [5, 0, 0, 0, 0, 0, 0, 0, 0, 0] });
            // A refusal alone is not enough: the five must not have left either.
            Assert.DoesNotContain(home.Marches, static march => march.Units[0] == 5);
            return (refusal, partner.Name);
        });
        Assert.Equal($"Your alliance has a truce with that of {name}.", refusal);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Who_leaves_a_union_or_is_voted_out_gets_his_men_home_and_sends_the_others_back(bool leavesHimself)
    {
        var (host, home) = world.With(it =>
        {
            it.State.Unions.Add(new Union { Id = it.NextId(), Members = [it.Human.AllianceId!.Value, friend.Id] });
            var (host, home) = (it.VillagesOf(it.FindPlayer(friend.LeaderId)!).First(), it.VillagesOf(it.Human).First());
            // Seven stand abroad and five at home. The different numbers show in the checks below
            // which way a garrison went.
            host.Guests.Add(new Garrison { HomeId = home.Id, Units = [7, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0] });
            home.Guests.Add(new Garrison { HomeId = host.Id, Units = [5, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0] });
            return (host.Id, home.Id);
        });
        // Both ways end the same union, and the outcome must be the same. Leaving needs no body,
        // while voting out names the other alliance.
        var path = leavesHimself ? "alliance/diplomacy/union/leave-union" : "alliance/diplomacy/union/kick-union-member";
        object? body = leavesHimself ? null : new { allianceId = friend.Id };
        var question = visitor.Put(path, body);
        Assert.Equal(200, visitor.Post(path, body, question.Nonce).Status);

        // The garrisons are looked at an hour before the recall is due and an hour after it. If
        // RecallInHours were 24, that would be at 23 and 25 hours.
        world.Clock.Advance((Diplomacy.RecallInHours - 1) * 3600);
        Assert.Equal((7, 5), Guests());
        world.Clock.Advance(2 * 3600);
        Assert.Equal((0, 0), Guests());
        // Gone from the host is not yet home: the seven must be on a return march and not simply
        // have vanished.
        Assert.Equal(7, world.With(it => it.FindVillage(home)!.Marches.Where(static march => march.Kind == MarchKind.Return).Sum(static march => march.Units[0])));

        (int, int) Guests() => world.With(it => (Of(it, host, home), Of(it, home, host)));
        // Guests that have left add nothing, so a village without a matching garrison gives 0.
        static int Of(GameWorld it, int at, int from) => it.FindVillage(at)!.Guests.Where(guest => guest.HomeId == from).Sum(static guest => guest.Units[0]);
    }

    [Fact]
    public void An_enemy_is_not_taken_into_a_union_and_a_partner_is_not_fought()
    {
        var name = world.With(it => it.State.Alliances.Find(alliance => alliance.Id == friend.Id)!.Name);
        var union = new { allianceId = friend.Id };
        // An offer of type 3 is a declaration of war and holds at once, without consent, as the
        // next refusal shows.
        Assert.Equal(200, visitor.Post("alliance/diplomacy/send-offer", new { type = 3, allianceId = friend.Id }).Status);
        Assert.Equal($"{name} is at war with you or your union.", Propose().Message);

        // The enemy's own union has no place for the player either, even if he was invited before.
        var id = world.With(it =>
        {
            var theirs = new Union { Id = it.NextId(), Members = [friend.Id] };
            // The invitation already has the approval of the only member, so nothing but the war
            // stands in the way of accepting it.
            theirs.Proposals.Add(new UnionProposal { InitiatorId = friend.Id, SubjectId = it.Human.AllianceId!.Value, ApprovedBy = [friend.Id] });
            it.State.Unions.Add(theirs);
            return theirs.Id;
        });
        Assert.Equal("You are at war with a member of this union.", visitor.Post("alliance/diplomacy/union/accept-proposal", new { unionId = $"{id}" }).Message);

        Assert.Equal(200, visitor.Post("alliance/diplomacy/break-relation", union).Status);
        // The same proposal that was refused above goes through once the war is over, which shows
        // that the refusal did not use it up.
        Assert.Equal(200, visitor.Post("alliance/diplomacy/union/accept-proposal", new { unionId = $"{id}" }).Status);
        Assert.Equal($"{name} is in your union.", visitor.Post("alliance/diplomacy/send-offer", new { type = 3, allianceId = friend.Id }).Message);

        Reply Propose() => visitor.Post("alliance/diplomacy/union/offer-confederacy", union, visitor.Put("alliance/diplomacy/union/offer-confederacy", union).Nonce);
    }

    [Fact]
    public void A_full_alliance_says_so_before_it_invites()
    {
        var (guest, room) = world.With(it =>
        {
            var own = it.AllianceOf(it.Human)!;
            // Fills the alliance to the last place: with room for 60 and 52 members, 8 outsiders
            // are moved in. ToList settles who they are before the first one changes his alliance.
            foreach (var single in it.State.Players.Where(player => player.AllianceId != own.Id).Take(it.Leagues.RoomIn(own) - it.MembersOf(own).Count()).ToList())
                single.AllianceId = own.Id;
            // Someone already invited is passed over, so the refusal can't be about a second
            // invitation.
            return (it.State.Players.First(player => player.AllianceId != own.Id && !own.Invitations.Exists(invitation => invitation.PlayerId == player.Id)).Id, it.Leagues.RoomIn(own));
        });
        Assert.StartsWith($"Your alliance is full with {room} members.", visitor.Post("alliance/invite", new { playerId = guest }).Message);
    }

    [Fact]
    public void A_bonus_that_cannot_grow_takes_no_gift()
    {
        var gift = new { bonus = "SmithyPower", resources = new { lumber = 100, clay = 0, iron = 0, crop = 0 } };
        // A sum this large puts the bonus at its highest level, where a further gift would achieve
        // nothing.
        world.With(it => it.AllianceOf(it.Human)!.Donated[(int)BonusKind.SmithyPower] = 100_000_000);
        Assert.Equal("This bonus cannot grow any further.", visitor.Post("alliance/contribute-resources", gift).Message);
        // The same gift to another bonus is accepted, so the refusal above was due to the bonus
        // and not to the gift or the giver.
        Assert.Equal(200, visitor.Post("alliance/contribute-resources", gift with { bonus = "CPProduction" }).Status);
    }

    [Fact]
    public void Allies_give_what_they_have_and_no_more_than_a_day_allows()
    {
        var lively = Founding.Found(new WorldSettings(), 1_800_000_000);
        var own = lively.AllianceOf(lively.Human)!;
        // Both are read before time moves, as the gifts are measured against them.
        var (before, most) = (own.Donated.Sum(), Gifts.Limit(own));
        var allies = lively.MembersOf(own).Where(ally => ally != lively.Human).ToList();
        // With empty stores the allies can give only what grows in the next twenty minutes, so the
        // total may rise by 200 at most.
        allies.SelectMany(lively.VillagesOf).ToList().ForEach(static village => village.Stock = [0, 0, 0, 0]);
        lively.AdvanceTo(lively.Now + 1200);
        Assert.InRange(own.Donated.Sum() - before, 0, 200);

        lively.AdvanceTo(lively.Now + 86_400);
        // After a day the stores have had time to fill, and now something must have been given.
        Assert.True(own.Donated.Sum() > before);
        Assert.All(allies, ally => Assert.InRange(lively.Gifts.GivenToday(ally), 0, most * 2));
    }

    public void Dispose()
    {
        visitor.Dispose();
        world.Dispose();
    }
}
