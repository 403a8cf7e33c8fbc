/*
 * Carries players into and out of alliances and keeps a leader at the head of each one they leave.
 * Found and Answer check their conditions and then share Enter; Kick and Leave share Remove, which
 * names an heir or dissolves the alliance. A player's AllianceId and the alliance's own list of
 * members describe the same bond, so both have to change together. Refusals are thrown before
 * anything is changed.
 */
using Velmora.LocalWorld.Data;

namespace Velmora.LocalWorld.Simulation.Alliances;

/// <summary>How alliances are founded, joined, led and left.</summary>
public sealed class Leagues(GameWorld world)
{
    /// <summary>How many members the embassy of the leader has room for.</summary>
    public int RoomIn(Alliance alliance) => world.FindPlayer(alliance.LeaderId) is { } leader
        ? (int)Catalogue.Building(BuildingTypes.Embassy).Effect(world.VillagesOf(leader).Max(village => village.LevelOf(BuildingTypes.Embassy)))
        : 0;

    /// <summary>
    /// Open invitations take up no room. Without a leader to be found RoomIn is 0, so nobody can
    /// join.
    /// </summary>
    public bool HasRoom(Alliance alliance) => world.MembersOf(alliance).Count() < RoomIn(alliance);

    /// <summary>When a player can leave; neighbours know by themselves. Whoever leads has promised nothing.</summary>
    public long FreeFrom(Player member, Alliance alliance) =>
        alliance.MemberOf(member).JoinedAt + (member.Id == alliance.LeaderId ? 0 : Limits.HoursInAlliance * 3600);

    public void Found(Player player, string name, string tag)
    {
        if (player.AllianceId is not null)
            throw new RefusedException("You have an alliance already.");
        if (!world.VillagesOf(player).Any(village => village.LevelOf(BuildingTypes.Embassy) >= Limits.EmbassyToFound))
            throw new RefusedException($"Founding an alliance takes an embassy at level {Limits.EmbassyToFound}.");

        // No alliance is left out of the comparison, as the new one isn't in the list yet.
        CheckNames(name, tag, except: null);
        var alliance = new Alliance { Id = world.NextId(), Name = name, Tag = tag, LeaderId = player.Id };
        // Must be in the list before Enter, which looks the player's alliance up through the
        // world.
        world.State.Alliances.Add(alliance);
        Enter(player, alliance);
    }

    /// <summary>
    /// Null keeps the present name or tag. Both are checked before either changes, and the alliance
    /// itself is left out, so that it can keep one of them or change only its case.
    /// </summary>
    public void Rename(Alliance alliance, string? name, string? tag)
    {
        CheckNames(name ?? alliance.Name, tag ?? alliance.Tag, alliance);
        (alliance.Name, alliance.Tag) = (name ?? alliance.Name, tag ?? alliance.Tag);
    }

    /// <summary>
    /// A guest may still belong to another alliance; that matters only when he accepts.
    /// </summary>
    public void Invite(Player host, Player guest)
    {
        var alliance = world.AllianceOf(host) ?? throw new RefusedException("You have no alliance.");
        alliance.Check(host, AllianceRights.Invite);
        if (guest.AllianceId == alliance.Id)
            throw new RefusedException($"{guest.Name} is a member already.");
        if (alliance.Invitations.Exists(invitation => invitation.PlayerId == guest.Id))
            throw new RefusedException($"{guest.Name} is invited already.");
        // Asked again in Answer, because several guests can be invited to the same last place.
        if (!HasRoom(alliance))
            throw new RefusedException($"Your alliance is full with {RoomIn(alliance)} members. It has room for more when its leader builds up his embassy.");

        alliance.Invitations.Add(new Invitation(world.NextId(), guest.Id, host.Id));
        world.Bulletin.Tell(alliance, News.Invited, host, guest);
    }

    /// <summary>
    /// Any member with the right to invite can withdraw an invitation, whoever sent it. Only the
    /// host's own alliance is searched, so the number of another one's invitation counts as gone.
    /// </summary>
    public void Withdraw(Player host, int invitationId)
    {
        var alliance = world.AllianceOf(host) ?? throw new RefusedException("You have no alliance.");
        alliance.Check(host, AllianceRights.Invite);
        var invitation = alliance.Invitations.Find(invitation => invitation.Id == invitationId) ?? throw new RefusedException("This invitation is gone.");
        alliance.Invitations.Remove(invitation);
        world.Bulletin.Tell(alliance, News.InvitationWithdrawn, host, world.FindPlayer(invitation.PlayerId));
    }

    public void Answer(Player guest, int invitationId, bool accepts)
    {
        // Number and guest must both match, so nobody can answer an invitation meant for someone
        // else.
        var alliance = world.State.Alliances.Find(alliance =>
            alliance.Invitations.Exists(invitation => invitation.Id == invitationId && invitation.PlayerId == guest.Id))
            ?? throw new RefusedException("This invitation is gone.");
        if (accepts)
        {
            if (guest.AllianceId is not null)
                throw new RefusedException("Leave your alliance first.");
            if (!world.VillagesOf(guest).Any(village => village.LevelOf(BuildingTypes.Embassy) > 0))
                throw new RefusedException("You need an embassy.");
            if (!HasRoom(alliance))
                throw new RefusedException("This alliance has no room for more members.");
            Enter(guest, alliance);
        }
        // Reached by accepting and by declining alike; a refusal above throws first and leaves the
        // invitation open. Invitations from other alliances stay.
        alliance.Invitations.RemoveAll(invitation => invitation.PlayerId == guest.Id);
    }

    public void Kick(Player host, Player member)
    {
        var alliance = world.AllianceOf(host) ?? throw new RefusedException("You have no alliance.");
        alliance.Check(host, AllianceRights.Kick);
        if (member.AllianceId != alliance.Id || member == host)
            throw new RefusedException("This player cannot be sent away.");
        if (member.Id == alliance.LeaderId)
            throw new RefusedException("Nobody can send the leader away.");
        // Told while the member still belongs to the alliance.
        world.Bulletin.Tell(alliance, News.Kicked, member, host);
        Remove(member, alliance);
    }

    public void Leave(Player player)
    {
        var alliance = world.AllianceOf(player) ?? throw new RefusedException("You have no alliance.");
        // Only the human player is held back. For a leader FreeFrom is the moment of joining, so
        // he can go at once.
        if (player == world.Human && FreeFrom(player, alliance) > world.Now)
            throw new RefusedException($"Whoever joins an alliance stays for {Limits.HoursInAlliance} hours.");
        // Both reports come before Remove, which dissolves the alliance if this was its last
        // member.
        world.Bulletin.Tell(alliance, News.Left, player);
        world.Gossip.Tell(HappeningKind.Left, world.CellOf(world.VillagesOf(player).First()).Id, player, happening => (happening.AllianceId, happening.OldName) = (alliance.Id, alliance.Tag));
        Remove(player, alliance);
    }

    /// <summary>
    /// Checks neither room nor embassy; callers do that. The player needs at least one village,
    /// since the news is placed at his first.
    /// </summary>
    internal void Enter(Player player, Alliance alliance)
    {
        // Set first, because LetWrite finds the alliance through the player.
        player.AllianceId = alliance.Id;
        alliance.MemberOf(player).JoinedAt = world.Now;
        LetWrite(player);
        world.Bulletin.Tell(alliance, News.Joined, player);
        world.Gossip.Tell(HappeningKind.Joined, world.CellOf(world.VillagesOf(player).First()).Id, player, happening => (happening.AllianceId, happening.OldName) = (alliance.Id, alliance.Tag));
    }

    /// <summary>Whoever is attacked must be able to ask all for help. In older worlds some have joined without that.</summary>
    internal void LetWrite(Player player)
    {
        if (world.AllianceOf(player)?.MemberOf(player) is { Rights: AllianceRights.None } member)
            member.Rights = AllianceRights.Message;
    }

    private void Remove(Player player, Alliance alliance)
    {
        // Settled while the player still belongs, so that the time until now is reckoned with what
        // the alliance gave him.
        world.SettleAll(player);
        player.AllianceId = null;
        alliance.Members.RemoveAll(member => member.PlayerId == player.Id);
        // The player is already out of both records here and can't be his own heir. If a leader
        // goes and members with 300 and 420 people stay, the one with 420 follows him; if an
        // ordinary member goes, the heir is ignored. With nobody left there is no heir, and the
        // alliance ends.
        if (world.MembersOf(alliance).MaxBy(world.PeopleOf) is not { } heir)
        {
            world.Diplomacy.Forget(alliance);
            world.State.Alliances.Remove(alliance);
            // Only number, name and tag are kept, enough to name the alliance later.
            world.State.Dissolved.Add(new Alliance { Id = alliance.Id, Name = alliance.Name, Tag = alliance.Tag });
        }
        else if (alliance.LeaderId == player.Id)
        {
            alliance.LeaderId = heir.Id;
            (alliance.MemberOf(heir).Rights, alliance.MemberOf(heir).Position) = (AllianceRights.All, "Leader");
        }
    }

    /// <summary>Names are refused one by one, so that clients can say which of them is wrong.</summary>
    private void CheckNames(string name, string tag, Alliance? except)
    {
        // Both entries are checked before anything is thrown, so Details can hold two messages
        // while the exception's own text is just one of them.
        var wrong = new Dictionary<string, string>();
        // Trimmed for measuring, so a name of nothing but spaces has length 0 and is refused.
        if (name.Trim().Length is 0 or > Limits.AllianceName || name.Any(char.IsControl))
            wrong["name"] = $"A name has 1 to {Limits.AllianceName} characters.";
        else if (world.State.Alliances.Exists(other => other != except && other.Name.Equals(name, StringComparison.OrdinalIgnoreCase)))
            wrong["name"] = "Another alliance has this name.";
        if (tag.Trim().Length is 0 or > Limits.AllianceTag || tag.Any(char.IsControl))
            wrong["tag"] = $"A tag has 1 to {Limits.AllianceTag} characters.";
        else if (world.State.Alliances.Exists(other => other != except && other.Tag.Equals(tag, StringComparison.OrdinalIgnoreCase)))
            wrong["tag"] = "Another alliance has this tag.";
        if (wrong.Count > 0)
            throw new RefusedException(wrong.Values.First()) { Details = wrong };
    }
}
