using System.Globalization;
using Velmora.LocalWorld.Data;
using Velmora.LocalWorld.Land;

namespace Velmora.LocalWorld.Simulation.Life;

/// <summary>Neighbours found alliances, invite each other, change sides, fall out and make up.</summary>
internal sealed class Politics(GameWorld world)
{
    private const int LongestWar = 14;

    /// <summary>Between two days on which something changes. A war lasts two such weeks, and the next one comes a week later.</summary>
    private const int DaysBetween = 7;

    private const int DaysOfWar = 3 * DaysBetween;
    private const int WarsOnHuman = 3;
    private const int Reach = 15;
    private const int ThinkersADay = 20;

    /// <summary>Neighbours like to know everybody in their alliance.</summary>
    private const int Circle = 14;

    /// <summary>Nobody leaves before he knows his allies.</summary>
    private const int Trial = 7;

    /// <summary>Whoever is in an alliance leaves it for one that is so much stronger.</summary>
    private const double Tempting = 1.5;

    private readonly Mayor mayor = new(world);

    private int Today => world.Moment / Pulse.BeatsADay;

    /// <summary>Once a day.</summary>
    public void Think()
    {
        Found();
        Invite();
        ChangeSides();
        foreach (var war in world.State.Relations.Where(relation => relation.Kind == RelationKind.War && relation.Since < world.Now - LongestWar * world.Day).ToList())
            world.Diplomacy.Break(Find(war.FromId), Find(war.ToId));
        if (Today % DaysBetween == 0)
            FallOutOrMakeUp();
    }

    /// <summary>
    /// Whom the player has invited comes if he is alone or would be much better off, as soon as there is room; without an embassy he
    /// builds one first. Others say no, and so does whoever would no longer know everybody there.
    /// </summary>
    public void AnswerInvitations()
    {
        if (world.AllianceOf(world.Human) is not { } alliance)
            return;
        foreach (var invitation in alliance.Invitations.Where(invitation => invitation.ById == world.Human.Id).ToList())
        {
            if (world.FindPlayer(invitation.PlayerId) is not { } guest)
                continue;
            if (world.AllianceOf(guest) is { } own && !WouldLeave(guest, own, alliance))
            {
                Decline(guest, invitation, "declined", ("alliance", own.Name));
                continue;
            }
            if (world.MembersOf(alliance).Count() is >= Circle and var members)
            {
                Decline(guest, invitation, "crowded", ("alliance", alliance.Name), ("members", members.ToString(CultureInfo.InvariantCulture)));
                continue;
            }
            if (!world.Leagues.HasRoom(alliance))
                continue;
            if (Embassy(guest) == 0)
            {
                var home = world.VillagesOf(guest).First();
                world.CatchUp(home);
                if (mayor.OpenEmbassy(home))
                    world.Post.WriteAs(guest, "preparing", ("alliance", alliance.Name));
                continue;
            }
            if (guest.AllianceId is not null)
                world.Leagues.Leave(guest);
            world.Leagues.Answer(guest, invitation.Id, accepts: true);
            world.Post.AnswerAs(guest, "joined", ("alliance", alliance.Name));
        }
    }

    private void Decline(Player guest, Invitation invitation, string occasion, params (string, string)[] names)
    {
        world.Leagues.Answer(guest, invitation.Id, accepts: false);
        world.Post.AnswerAs(guest, occasion, names);
    }

    private bool WouldLeave(Player guest, Alliance own, Alliance other) =>
        guest.Id != own.LeaderId && KnowsHisAllies(guest, own) && world.PeopleOf(other) > world.PeopleOf(own) * Tempting;

    private bool KnowsHisAllies(Player member, Alliance own) => own.MemberOf(member).JoinedAt <= world.Now - Trial * world.Day;

    private Alliance Find(int id) => world.State.Alliances.Find(alliance => alliance.Id == id)!;

    private int Embassy(Player player) => world.VillagesOf(player).Max(static village => village.LevelOf(BuildingTypes.Embassy));

    private IEnumerable<Player> Singles => world.State.Players.Where(player => player.AllianceId is null && Embassy(player) > 0);

    /// <summary>The strongest of those who could, if there is no alliance near him yet.</summary>
    private void Found()
    {
        var founder = Singles.Where(player => player != world.Human && Embassy(player) >= Limits.EmbassyToFound && !Near(player).Any()).MaxBy(world.PeopleOf);
        var free = Names.Alliances.Where(name => !world.State.Alliances.Exists(alliance => alliance.Name == name.Name || alliance.Tag == name.Tag)).ToList();
        if (founder is null || free.Count == 0)
            return;

        var (name, tag) = free[(int)(Chance.Hash(world.Settings.Seed, founder.Id, 41) % (uint)free.Count)];
        if (Neighbours.Try(() => world.Leagues.Found(founder, name, tag)))
            AllianceBeginnings.Introduce(world, world.AllianceOf(founder)!);
    }

    /// <summary>Neighbours accept at once; the player finds the invitation in his embassy.</summary>
    private void Invite()
    {
        foreach (var single in Singles.ToList())
        {
            if (Near(single).FirstOrDefault(HasRoom) is not { } alliance || alliance.Invitations.Exists(invitation => invitation.PlayerId == single.Id)
                || world.FindPlayer(alliance.LeaderId) is not { } leader || leader == world.Human || !Neighbours.Try(() => world.Leagues.Invite(leader, single)))
                continue;
            if (single == world.Human)
                world.Post.WriteAs(leader, "invitation", ("alliance", alliance.Name));
            else
                Neighbours.Try(() => world.Leagues.Answer(single, alliance.Invitations[^1].Id, accepts: true));
        }
    }

    /// <summary>Some neighbours a day look around, and one of them may go. Whom the player leads stays with him.</summary>
    private void ChangeSides()
    {
        for (var i = 0; i < ThinkersADay; i++)
        {
            var thinker = world.State.Players[1 + (int)(Chance.Hash(world.Settings.Seed, Today, 42 + i) % (uint)(world.State.Players.Count - 1))];
            if (world.AllianceOf(thinker) is not { } own || own.LeaderId == world.Human.Id || Embassy(thinker) == 0 || !KnowsHisAllies(thinker, own))
                continue;

            var strength = world.PeopleOf(own);
            if (Near(thinker, 2 * Reach).FirstOrDefault(other => other != own && HasRoom(other) && other.LeaderId != world.Human.Id && world.PeopleOf(other) > strength * Tempting) is not { } better)
                continue;
            world.Leagues.Leave(thinker);
            world.Leagues.Enter(thinker, better);
            return;
        }
    }

    /// <summary>
    /// The two strongest go to war, or two weaker ones find each other. Whom the player leads decides for himself, but every third war is
    /// declared on him.
    /// </summary>
    private void FallOutOrMakeUp()
    {
        var strongest = world.State.Alliances.Where(alliance => alliance.LeaderId != world.Human.Id).OrderByDescending(world.PeopleOf).ToList();
        var atWar = world.State.Relations.Exists(static relation => relation.Kind == RelationKind.War);
        var led = world.AllianceOf(world.Human) is { } own && own.LeaderId == world.Human.Id ? own : null;
        var (one, other) = !atWar && led is not null && strongest.Count > 0 && Today / DaysOfWar % WarsOnHuman == 0 ? (strongest[0], led)
            : strongest.Count < 2 ? default
            : !atWar ? (strongest[0], strongest[1])
            : strongest.Count > 3 ? (strongest[^1], strongest[^2]) : default;
        if (one is null || !Neighbours.Try(() => world.Diplomacy.Offer(one, other, atWar ? RelationKind.Pact : RelationKind.War)) || atWar)
            return;

        foreach (var (side, enemy) in new[] { (one, other), (other, one) })
        {
            if (world.Human.AllianceId == side.Id && world.MembersOf(side).Where(member => member != world.Human).MaxBy(member => member.Id == side.LeaderId) is { } ally)
                world.Post.WriteAs(ally, "war", ("alliance", enemy.Name));
        }
    }

    private bool HasRoom(Alliance alliance) => world.MembersOf(alliance).Count() < Math.Min(Circle, world.Leagues.RoomIn(alliance));

    /// <summary>The alliances whose leaders live near, the nearest first.</summary>
    private IEnumerable<Alliance> Near(Player player, int reach = Reach)
    {
        var home = world.VillagesOf(player).First();
        return world.State.Alliances
            .Select(alliance => (Alliance: alliance, Distance: world.FindPlayer(alliance.LeaderId) is { } leader ? world.Distance(home, world.VillagesOf(leader).First()) : float.MaxValue))
            .Where(entry => entry.Distance <= reach).OrderBy(static entry => entry.Distance).Select(static entry => entry.Alliance);
    }
}
