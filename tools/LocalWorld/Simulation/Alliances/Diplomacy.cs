/*
 * Keeps what alliances are to each other in two lists of the world's state: Relations for pacts
 * and wars between two, Unions for groups with their open proposals. Public orders throw
 * RefusedException when a rule forbids them, and the Bulletin spreads the news. A pact needs Offer
 * and Answer, a war only Offer, and Break ends either. A union grows by Propose, the approval of
 * its members, and AnswerUnion by the one invited. Think takes these steps for alliances other
 * than the player's, and Forget clears up after one that is gone.
 */
namespace Velmora.LocalWorld.Simulation.Alliances;

/// <summary>Pacts, wars and unions between alliances. Those of neighbours make up their minds within an hour.</summary>
public sealed class Diplomacy(GameWorld world)
{
    public const int RecallInHours = 24;
    private const int ThinkingTime = 3600;

    private readonly Partings partings = new(world);

    /// <summary>
    /// Evaluated only while it is read: take what you need, or copy it, before changing Relations.
    /// </summary>
    public IEnumerable<Relation> Of(Alliance alliance) => world.State.Relations.Where(relation => relation.Concerns(alliance.Id));

    /// <summary>The union that an alliance is in, be it only the beginning of one.</summary>
    public Union? UnionOf(Alliance alliance) => world.State.Unions.Find(union => union.Members.Contains(alliance.Id));

    /// <summary>Whether two players leave each other alone: as friends, by a truce, or in one union.</summary>
    public bool AreAtPeace(Player one, Player other) => AreOnOneSide(one, other) || Between(one, other) is { Kind: RelationKind.Pact, IsAccepted: true };

    public bool AreOnOneSide(Player one, Player other) => world.AreFriends(one, other) || AreInOneUnion(one, other);

    /// <summary>
    /// IsAccepted needs no look, because Offer stores a war as accepted.
    /// </summary>
    public bool AreAtWar(Player one, Player other) => Between(one, other) is { Kind: RelationKind.War };

    /// <summary>What there is between the alliances of two players, be it only on offer.</summary>
    public Relation? Between(Player one, Player other) => one.AllianceId is { } own && other.AllianceId is { } foreign ? Between(own, foreign) : null;

    /// <summary>
    /// A player without an alliance is in no union, so the answer is false if either has none.
    /// </summary>
    internal bool AreInOneUnion(Player one, Player other) => one.AllianceId is { } own && other.AllianceId is { } foreign
        && world.State.Unions.Exists(union => union.Members.Contains(own) && union.Members.Contains(foreign));

    public void Offer(Alliance from, Alliance to, RelationKind kind)
    {
        if (from == to || kind is not (RelationKind.Pact or RelationKind.War))
            throw new RefusedException("This cannot be offered.");
        if (kind == RelationKind.War && UnionOf(from)?.Members.Contains(to.Id) == true)
            throw new RefusedException($"{to.Name} is in your union.");
        // An open offer counts too, in either direction. This keeps one relation for each pair,
        // and Between relies on that: it returns the first it finds.
        if (Of(from).Any(relation => relation.Concerns(to.Id)))
            throw new RefusedException($"There is something between you and {to.Name} already.");
        if (kind == RelationKind.Pact)
            CheckPacts(from);

        // Nobody asks for permission to be at war.
        world.State.Relations.Add(new Relation
        {
            Id = world.NextId(),
            Kind = kind,
            FromId = from.Id,
            ToId = to.Id,
            IsAccepted = kind == RelationKind.War,
            Since = world.Now,
        });
        world.Bulletin.Tell([from, to], kind == RelationKind.War ? News.WarDeclared : News.PactOffer, from, to);
    }

    /// <summary>Accepts another alliance's offer, or ends one: a foreign one, or one's own.</summary>
    public void Answer(Alliance alliance, Alliance other, bool accepts)
    {
        // Only the other side's offer can be accepted, or an alliance could agree to its own.
        // Refusing works in both directions, so this also takes back one's own offer.
        var offer = Of(alliance).FirstOrDefault(relation => !relation.IsAccepted && relation.Concerns(other.Id) && (!accepts || relation.FromId == other.Id))
            ?? throw new RefusedException("This offer is gone.");
        if (!accepts)
        {
            world.State.Relations.Remove(offer);
            return;
        }

        // Both sides are counted again, since either may have filled its places after the offer
        // was made. A refusal here leaves the offer as it was.
        CheckPacts(alliance);
        CheckPacts(other);
        (offer.IsAccepted, offer.Since) = (true, world.Now);
        world.Bulletin.Tell([other, alliance], News.Pact, other, alliance);
    }

    public void Break(Alliance alliance, Alliance other)
    {
        // One side is enough to end it; the other is only told.
        var relation = Of(alliance).FirstOrDefault(relation => relation.Concerns(other.Id))
            ?? throw new RefusedException($"There is nothing between you and {other.Name}.");
        world.State.Relations.Remove(relation);
        world.Bulletin.Tell([alliance, other], relation.Kind == RelationKind.War ? News.WarOver : News.PactOver, alliance, other);
    }

    /// <summary>Proposes to let an alliance into the union, or to put it out. A new union begins with an invitation.</summary>
    public void Propose(Alliance alliance, Alliance subject, bool isKick)
    {
        var union = UnionOf(alliance);
        if (union is null && isKick)
            throw new RefusedException("Your alliance is in no union.");
        var isMember = union?.Members.Contains(subject.Id) == true;
        if (subject == alliance || (isKick && !isMember))
            throw new RefusedException($"{subject.Name} cannot be proposed.");
        if (!isKick && isMember)
            throw new RefusedException($"{subject.Name} is in your union.");
        if (union?.Proposals.Exists(proposal => proposal.SubjectId == subject.Id) == true)
            throw new RefusedException($"{subject.Name} is proposed already.");
        if (!isKick && IsBound(subject))
            throw new RefusedException($"{subject.Name} is in another union.");
        // Without a union the alliance stands for itself, as the only member of the one that is
        // about to begin.
        if (!isKick && (union?.Members ?? [alliance.Id]).Exists(member => IsWar(member, subject.Id)))
            throw new RefusedException($"{subject.Name} is at war with you or your union.");

        // This union of one lives on its invitation: Drop removes it when the last proposal goes.
        if (union is null)
            world.State.Unions.Add(union = new Union { Id = world.NextId(), Members = [alliance.Id] });
        union.Proposals.Add(new UnionProposal { IsKick = isKick, InitiatorId = alliance.Id, SubjectId = subject.Id });
        if (!isKick)
            world.Bulletin.Tell(MembersOf(union), News.UnionInvitationProposed, alliance, subject);
        // The proposer's own voice. In a new union it is the only one needed, so the invitation
        // goes out at once; in a union of three, two more are missing.
        Approve(alliance, subject);
    }

    public void Approve(Alliance alliance, Alliance subject)
    {
        var union = UnionOf(alliance) ?? throw new RefusedException("Your alliance is in no union.");
        Approve(union, union.Proposals.Find(proposal => proposal.SubjectId == subject.Id) ?? throw new RefusedException("This proposal is gone."), [alliance.Id]);
    }

    public void Revoke(Alliance alliance, Alliance subject)
    {
        if (UnionOf(alliance) is not { } union || union.Proposals.Find(proposal => proposal.SubjectId == subject.Id) is not { } proposal)
            throw new RefusedException("This proposal is gone.");
        // Once all have agreed, the subject has been invited and the invitation is withdrawn;
        // before that, only a plan is dropped.
        if (!proposal.IsKick)
            world.Bulletin.Tell(MembersOf(union), IsAgreed(union, proposal) ? News.UnionInvitationWithdrawn : News.UnionInvitationDropped, alliance, subject);
        Drop(union, proposal);
    }

    /// <summary>Invitations that all members of a union have agreed to.</summary>
    public IEnumerable<(Union Union, UnionProposal Proposal)> InvitationsOf(Alliance alliance) => world.State.Unions
        .SelectMany(union => union.Proposals.Where(proposal => !proposal.IsKick && proposal.SubjectId == alliance.Id && IsAgreed(union, proposal))
            .Select(proposal => (union, proposal)));

    public void AnswerUnion(Alliance alliance, int unionId, bool accepts)
    {
        // If none fits, the pair is empty and union is null, which the next check catches.
        var (union, proposal) = InvitationsOf(alliance).FirstOrDefault(invitation => invitation.Union.Id == unionId);
        if (union is null)
            throw new RefusedException("This invitation is gone.");
        if (!accepts)
        {
            world.Bulletin.Tell(MembersOf(union), News.UnionRefused, alliance, alliance);
            Drop(union, proposal);
            return;
        }
        // A union of one doesn't count as bound. It is given up below, together with the
        // invitations it has sent.
        if (IsBound(alliance))
            throw new RefusedException("Leave your union first.");
        // Propose has checked this, but a war may have begun since then.
        if (HasEnemy(union, alliance))
            throw new RefusedException("You are at war with a member of this union.");

        // Whoever joins others no longer begins a union of his own.
        if (UnionOf(alliance) is { } own)
            world.State.Unions.Remove(own);
        union.Proposals.Remove(proposal);
        // The newcomer has approved nothing yet, so other invitations of this union stop being
        // agreed until it does.
        union.Members.Add(alliance.Id);
        world.Bulletin.Tell(MembersOf(union), News.UnionJoined, alliance, alliance);
    }

    public void LeaveUnion(Alliance alliance)
    {
        var union = UnionOf(alliance) ?? throw new RefusedException("Your alliance is in no union.");
        // Told before Part, which takes the alliance out of Members; afterwards it would miss the
        // news.
        world.Bulletin.Tell(MembersOf(union), News.UnionLeft, alliance, alliance);
        Part(union, alliance.Id);
    }

    /// <summary>The alliances of neighbours answer what has waited long enough.</summary>
    internal void Think()
    {
        partings.Complete();
        var old = world.Now - ThinkingTime;
        // The copy is needed because Answer and Remove change the state inside the loop. Offers to
        // the player's alliance are left for him to answer.
        foreach (var offer in world.State.Relations.Where(relation => !relation.IsAccepted && relation.Since < old && relation.ToId != world.Human.AllianceId).ToList())
        {
            try
            {
                Answer(Find(offer.ToId), Find(offer.FromId), accepts: true);
            }
            catch (RefusedException)
            {
                // Accepting fails when either side has no place for another pact. The offer then
                // goes, or it would be tried again each time; a letter follows only if the
                // player's alliance had asked.
                world.State.Relations.Remove(offer);
                if (offer.FromId == world.Human.AllianceId && Find(offer.ToId) is var other && world.FindPlayer(other.LeaderId) is { } leader)
                    world.Post.AnswerAs(leader, "no-truce", ("alliance", other.Name));
            }
        }
        // Unions can vanish on the way, hence the copies. There is no waiting time here, unlike
        // for pacts.
        foreach (var union in world.State.Unions.ToList())
        {
            foreach (var proposal in union.Proposals.Where(proposal => proposal.SubjectId != world.Human.AllianceId).ToList())
            {
                // All members but the player's alliance vote yes. Where he is a member, the
                // proposal stays open until he has approved it.
                Approve(union, proposal, union.Members.Where(member => member != world.Human.AllianceId));
                if (proposal.IsKick || !IsAgreed(union, proposal))
                    continue;
                var invited = Find(proposal.SubjectId);
                // The same two conditions that AnswerUnion refuses are tested first, so they lead
                // to a polite no instead of an exception.
                AnswerUnion(invited, union.Id, accepts: !IsBound(invited) && !HasEnemy(union, invited));
            }
        }
    }

    /// <summary>An alliance is gone, and with it all that was between it and others.</summary>
    internal void Forget(Alliance alliance)
    {
        world.State.Relations.RemoveAll(relation => relation.Concerns(alliance.Id));
        // Remove and not Part: an alliance that is gone gets no parting.
        if (UnionOf(alliance) is { } own)
            Remove(own, alliance.Id);
        foreach (var union in world.State.Unions.ToList())
        {
            foreach (var proposal in union.Proposals.Where(proposal => proposal.SubjectId == alliance.Id || proposal.InitiatorId == alliance.Id).ToList())
                Drop(union, proposal);
        }
    }

    /// <summary>
    /// Counts the members of this moment. To put C out of a union of A, B and C, the voices of A
    /// and B are enough; an invitation needs all three.
    /// </summary>
    private static bool IsAgreed(Union union, UnionProposal proposal) =>
        union.Members.All(member => proposal.ApprovedBy.Contains(member) || (proposal.IsKick && member == proposal.SubjectId));

    /// <summary>
    /// Without the first test, two players of one alliance would get any relation that it has with
    /// a third.
    /// </summary>
    private Relation? Between(int one, int other) => one == other ? null : world.State.Relations.Find(relation => relation.Concerns(one) && relation.Concerns(other));

    private bool IsWar(int one, int other) => Between(one, other) is { Kind: RelationKind.War };

    private bool HasEnemy(Union union, Alliance alliance) => union.Members.Exists(member => IsWar(member, alliance.Id));

    private bool IsBound(Alliance alliance) => UnionOf(alliance) is { Members.Count: > 1 };

    /// <summary>
    /// Gives null for an unknown number despite the exclamation mark, so Forget has to clear
    /// whatever still names an alliance that is gone.
    /// </summary>
    private Alliance Find(int id) => world.State.Alliances.Find(alliance => alliance.Id == id)!;

    private IEnumerable<Alliance> MembersOf(Union union) => union.Members.Select(Find);

    // What others merely offer takes no place.
    private void CheckPacts(Alliance alliance)
    {
        if (Of(alliance).Count(static relation => relation is { Kind: RelationKind.Pact, IsAccepted: true }) >= Limits.Pacts)
            throw new RefusedException($"An alliance can have {Limits.Pacts} truces.");
    }

    /// <summary>With the last voice an invitation goes out, and whom nobody wants any more has to go.</summary>
    private void Approve(Union union, UnionProposal proposal, IEnumerable<int> voices)
    {
        // Later voices change nothing, and the news below isn't told twice.
        if (IsAgreed(union, proposal))
            return;
        proposal.ApprovedBy = [.. proposal.ApprovedBy.Union(voices)];
        if (!IsAgreed(union, proposal))
            return;

        var (initiator, subject) = (Find(proposal.InitiatorId), Find(proposal.SubjectId));
        // A subject to be put out is still a member here and would be listed twice; Tell leaves
        // out the repetition.
        world.Bulletin.Tell(MembersOf(union).Append(subject), proposal.IsKick ? News.UnionKicked : News.UnionInvited, initiator, subject);
        // An agreed invitation stays among the proposals, where InvitationsOf finds it until it is
        // answered.
        if (!proposal.IsKick)
            return;
        union.Proposals.Remove(proposal);
        Part(union, proposal.SubjectId);
    }

    /// <summary>A union that nobody has joined is none without an invitation.</summary>
    private void Drop(Union union, UnionProposal proposal)
    {
        union.Proposals.Remove(proposal);
        if (union.Members.Count < 2 && union.Proposals.Count == 0)
            world.State.Unions.Remove(union);
    }

    /// <summary>Somebody goes, or has to, while his men stand with the others.</summary>
    private void Part(Union union, int allianceId)
    {
        // The one who goes is still in Members at this point, hence the filter.
        partings.Begin(allianceId, union.Members.Where(member => member != allianceId));
        Remove(union, allianceId);
    }

    private void Remove(Union union, int allianceId)
    {
        union.Members.Remove(allianceId);
        // One member left ends the union even if invitations are open. In a union of two, a single
        // voice to put the other out therefore dissolves it.
        if (union.Members.Count < 2)
            world.State.Unions.Remove(union);
    }
}
