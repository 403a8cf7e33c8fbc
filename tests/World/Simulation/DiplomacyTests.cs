/*
 * Tests pacts, wars, unions and departures from alliances directly on a simulated world, without a
 * server. The constructor removes the relations, unions and news present at the founding, so what
 * a test finds afterwards comes from its own steps. Most steps call Diplomacy or Leagues and then
 * inspect the state, the news or the refusal. Two tests let time pass to see how computer-led
 * alliances behave.
 */
using Velmora.LocalWorld.Simulation;
using Velmora.LocalWorld.Simulation.Alliances;
using Velmora.LocalWorld.Simulation.Life;

namespace Velmora.Tests.World.Simulation;

public sealed class DiplomacyTests
{
    private readonly GameWorld world = Founding.Found(new WorldSettings { Size = 101, IsQuiet = true }, 1_800_000_000);
    /// <summary>
    /// The same list object as in the state, so a dissolved alliance disappears from it and later
    /// indexes shift.
    /// </summary>
    private readonly List<Alliance> all;

    public DiplomacyTests()
    {
        all = world.State.Alliances;
        world.State.Relations.Clear();
        world.State.Unions.Clear();
        all.ForEach(alliance => alliance.Events.Clear());
    }

    [Fact]
    public void An_offer_can_be_withdrawn_and_nobody_gets_a_fourth_pact()
    {
        world.Diplomacy.Offer(all[0], all[1], RelationKind.Pact);
        // The side that made the offer cannot accept it, but its refusal withdraws it.
        Assert.Throws<RefusedException>(() => world.Diplomacy.Answer(all[0], all[1], accepts: true));
        world.Diplomacy.Answer(all[0], all[1], accepts: false);
        Assert.Empty(world.State.Relations);

        // Four offers may be open at once; the limit of three strikes when the fourth is accepted.
        foreach (var friend in all.Skip(1).Take(4))
            world.Diplomacy.Offer(friend, all[0], RelationKind.Pact);
        foreach (var friend in all.Skip(1).Take(3))
            world.Diplomacy.Answer(all[0], friend, accepts: true);
        Assert.Equal("An alliance can have 3 truces.", Assert.Throws<RefusedException>(() => world.Diplomacy.Answer(all[0], all[4], accepts: true)).Message);
    }

    [Fact]
    public void A_union_begins_with_an_invitation_and_ends_with_its_last_friend()
    {
        Assert.Throws<RefusedException>(() => world.Diplomacy.Propose(all[0], all[0], isKick: false));
        Assert.Empty(world.State.Unions);
        world.Diplomacy.Propose(all[0], all[1], isKick: false);
        // Inviting creates the union at once, so taking back its sole invitation must remove the
        // union as well.
        world.Diplomacy.Revoke(all[0], all[1]);
        Assert.Empty(world.State.Unions);

        world.Diplomacy.Propose(all[0], all[1], isKick: false);
        // A second union invites the same alliance, so that one acceptance can be shown to bar the
        // other.
        world.Diplomacy.Propose(all[2], all[1], isKick: false);
        var invitations = world.Diplomacy.InvitationsOf(all[1]).Select(invitation => invitation.Union.Id).ToList();
        world.Diplomacy.AnswerUnion(all[1], invitations[0], accepts: true);
        Assert.Throws<RefusedException>(() => world.Diplomacy.AnswerUnion(all[1], invitations[1], accepts: true));
        Assert.Equal(all[1].Id, Last(News.UnionJoined, all[0]).Alliance2);
        Assert.Equal($"{all[1].Name} is in another union.", Assert.Throws<RefusedException>(() => world.Diplomacy.Propose(all[3], all[1], isKick: false)).Message);

        world.Diplomacy.Propose(all[0], all[1], isKick: true);
        Assert.Equal(all[1].Id, Last(News.UnionKicked, all[1]).Alliance2);
        // After the kick the union has one member left, and that ends it.
        Assert.Null(world.Diplomacy.UnionOf(all[0]));
    }

    [Fact]
    public void News_name_who_had_to_go_and_alliances_that_are_gone()
    {
        var alliance = all.First(alliance => world.MembersOf(alliance).Count() > 1);
        var leader = world.FindPlayer(alliance.LeaderId)!;
        var member = world.MembersOf(alliance).First(player => player != leader);
        // Even a member with full rights cannot send the leader away, so the refusal is not about
        // missing rights.
        alliance.MemberOf(member).Rights = AllianceRights.All;
        Assert.Equal("Nobody can send the leader away.", Assert.Throws<RefusedException>(() => world.Leagues.Kick(member, leader)).Message);
        world.Leagues.Kick(leader, member);
        // Player1 is the one who had to go, Player2 the one who decided it.
        Assert.Equal((member.Id, leader.Id), (Last(News.Kicked, alliance).Player1, Last(News.Kicked, alliance).Player2));

        var friend = all.First(other => other != alliance);
        world.Diplomacy.Offer(alliance, friend, RelationKind.War);
        // ToList takes a copy first, because leaving changes the membership that is being walked
        // through.
        foreach (var last in world.MembersOf(alliance).ToList())
            world.Leagues.Leave(last);
        Assert.DoesNotContain(alliance, world.State.Alliances);
        Assert.Empty(world.State.Relations);
        // The friend's news still holds the id of the vanished alliance; the entry in Dissolved
        // keeps the tag that belongs to it.
        Assert.Contains(world.State.Dissolved, gone => gone.Id == Last(News.WarDeclared, friend).Alliance1 && gone.Tag == alliance.Tag);
        Assert.Equal(alliance.Tag, world.State.Happenings[0].OldName);
    }

    /// <summary>Also in a world in which the player leads the strongest.</summary>
    [Fact]
    public void Alliances_fall_out_and_make_up_and_sometimes_it_is_the_players_turn()
    {
        var own = world.AllianceOf(world.Human)!;
        own.LeaderId = world.Human.Id;
        // Raises the resource fields of the members' villages to level 12, so that the player's
        // alliance becomes the strongest; the check below confirms it.
        foreach (var field in world.MembersOf(own).SelectMany(world.VillagesOf).SelectMany(static village => village.Buildings).Where(static building => building.Slot <= Village.LastFieldSlot))
            field.Level = 12;
        Assert.Same(own, all.MaxBy(world.PeopleOf));
        var politics = new Politics(world);
        // Keyed by id, so a relation that lasts many days counts once and one that has ended is
        // still remembered.
        var seen = new Dictionary<int, Relation>();
        for (var day = 0; day < 130; day++)
        {
            // Sets the time directly instead of using AdvanceTo, so within this loop diplomacy and
            // politics alone get their daily turn.
            world.State.Now += 86_400;
            world.Diplomacy.Think();
            politics.Think();
            foreach (var relation in world.State.Relations.Where(static relation => relation.IsAccepted))
                seen[relation.Id] = relation;
        }

        var wars = seen.Values.Where(static relation => relation.Kind == RelationKind.War).ToList();
        // A range, not a fixed number, for 130 days; exactly two of these wars must involve the
        // player's alliance.
        Assert.InRange(wars.Count, 5, 7);
        Assert.Equal(2, wars.Count(war => war.Concerns(own.Id)));
        Assert.Contains(seen.Values, static relation => relation.Kind == RelationKind.Pact);
        Assert.Contains(world.Post.To(world.Human), static letter => letter.Occasion == "war");
    }

    [Fact]
    public void A_truce_that_cannot_be_is_refused_in_a_letter()
    {
        var own = world.AllianceOf(world.Human)!;
        var others = all.Where(other => other != own).ToList();
        // Fills the three places of others[0], so the player's offer cannot be accepted.
        foreach (var friend in others.Skip(1).Take(3))
        {
            world.Diplomacy.Offer(friend, others[0], RelationKind.Pact);
            world.Diplomacy.Answer(others[0], friend, accepts: true);
        }

        world.Diplomacy.Offer(own, others[0], RelationKind.Pact);
        // Two hours give the other leader time to answer; the offer is then gone and a letter
        // explains why.
        world.AdvanceTo(world.Now + 7200);
        Assert.Null(world.Diplomacy.Between(world.Human, world.FindPlayer(others[0].LeaderId)!));
        Assert.Equal((others[0].LeaderId, "no-truce"), world.Post.To(world.Human).First() is var letter ? (letter.SenderId, letter.Occasion) : default);
    }

    /// <summary>
    /// Takes the first match, relying on the newest event standing at the front; it throws if there
    /// is none.
    /// </summary>
    private static AllianceEvent Last(News what, Alliance reader) => reader.Events.First(told => told.Kind == (int)what);
}
