namespace Velmora.LocalWorld.Simulation.Alliances;

/// <summary>Pacts, wars and unions between alliances. Those of neighbours make up their minds within an hour.</summary>
public sealed class Diplomacy(GameWorld world)
{
    public const int RecallInHours = 24;
    private const int MostPacts = 3;
    private const int ThinkingTime = 3600;

    private enum Told
    {
        PactOffer = 6,
        WarDeclared = 7,
        WarOver = 9,
        War = 10,
        Pact = 11,
        PactOver = 13,
        UnionLeft = 37,
        UnionInvitation = 38,
        UnionJoined = 43,
        UnionKicked = 45,
    }

    public IEnumerable<Relation> Of(Alliance alliance) => world.State.Relations.Where(relation => relation.Concerns(alliance.Id));

    public Union? UnionOf(Alliance alliance) => world.State.Unions.Find(union => union.Members.Contains(alliance.Id));

    public void Offer(Alliance from, Alliance to, RelationKind kind)
    {
        if (from == to || kind is not (RelationKind.Pact or RelationKind.War))
            throw new RefusedException("This cannot be offered.");
        if (Of(from).Any(relation => relation.Concerns(to.Id)))
            throw new RefusedException($"There is something between you and {to.Name} already.");
        if (kind == RelationKind.Pact && Of(from).Count(relation => relation.Kind == RelationKind.Pact) >= MostPacts)
            throw new RefusedException($"An alliance can have {MostPacts} pacts.");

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
        Tell(kind == RelationKind.War ? Told.WarDeclared : Told.PactOffer, from, to);
    }

    public void Answer(Alliance alliance, Alliance from, bool accepts)
    {
        var offer = Of(alliance).FirstOrDefault(relation => !relation.IsAccepted && relation.FromId == from.Id) ?? throw new RefusedException("This offer is gone.");
        if (accepts)
        {
            (offer.IsAccepted, offer.Since) = (true, world.Now);
            Tell(Told.Pact, from, alliance);
        }
        else
        {
            world.State.Relations.Remove(offer);
        }
    }

    public void Break(Alliance alliance, Alliance other)
    {
        var relation = Of(alliance).FirstOrDefault(relation => relation.Concerns(other.Id))
            ?? throw new RefusedException($"There is nothing between you and {other.Name}.");
        world.State.Relations.Remove(relation);
        Tell(relation.Kind == RelationKind.War ? Told.WarOver : Told.PactOver, alliance, other);
    }

    /// <summary>Proposes to let an alliance into the union, or to put it out. A new union begins with an invitation.</summary>
    public void Propose(Alliance alliance, Alliance subject, bool isKick)
    {
        var union = UnionOf(alliance);
        if (union is null)
        {
            if (isKick)
                throw new RefusedException("Your alliance is in no union.");
            world.State.Unions.Add(union = new Union { Id = world.NextId(), Members = [alliance.Id] });
        }
        if (subject == alliance || union.Members.Contains(subject.Id) != isKick || union.Proposals.Exists(proposal => proposal.SubjectId == subject.Id)
            || (!isKick && UnionOf(subject) is not null))
            throw new RefusedException($"{subject.Name} cannot be proposed.");
        union.Proposals.Add(new UnionProposal { IsKick = isKick, InitiatorId = alliance.Id, SubjectId = subject.Id, ApprovedBy = [alliance.Id] });
        Count(union);
        Tell(Told.UnionInvitation, alliance, subject);
    }

    public void Approve(Alliance alliance, Alliance subject)
    {
        var union = UnionOf(alliance) ?? throw new RefusedException("Your alliance is in no union.");
        var proposal = union.Proposals.Find(proposal => proposal.SubjectId == subject.Id) ?? throw new RefusedException("This proposal is gone.");
        if (!proposal.ApprovedBy.Contains(alliance.Id))
            proposal.ApprovedBy.Add(alliance.Id);
        Count(union);
    }

    public void Revoke(Alliance alliance, Alliance subject)
    {
        if (UnionOf(alliance) is not { } union || union.Proposals.RemoveAll(proposal => proposal.SubjectId == subject.Id) == 0)
            throw new RefusedException("This proposal is gone.");
    }

    /// <summary>Invitations that all members of a union have agreed to.</summary>
    public IEnumerable<(Union Union, UnionProposal Proposal)> InvitationsOf(Alliance alliance) => world.State.Unions
        .SelectMany(union => union.Proposals.Where(proposal => !proposal.IsKick && proposal.SubjectId == alliance.Id && IsAgreed(union, proposal))
            .Select(proposal => (union, proposal)));

    public void AnswerUnion(Alliance alliance, int unionId, bool accepts)
    {
        var (union, proposal) = InvitationsOf(alliance).FirstOrDefault(invitation => invitation.Union.Id == unionId);
        if (union is null)
            throw new RefusedException("This invitation is gone.");
        union.Proposals.Remove(proposal);
        if (!accepts)
            return;
        union.Members.Add(alliance.Id);
        Tell(Told.UnionJoined, alliance, world.State.Alliances.Find(other => other.Id == proposal.InitiatorId)!);
    }

    public void LeaveUnion(Alliance alliance)
    {
        var union = UnionOf(alliance) ?? throw new RefusedException("Your alliance is in no union.");
        Remove(union, alliance.Id);
        Tell(Told.UnionLeft, alliance, alliance);
    }

    /// <summary>The alliances of neighbours answer what has waited long enough.</summary>
    internal void Think()
    {
        var old = world.Now - ThinkingTime;
        foreach (var offer in world.State.Relations.Where(relation => !relation.IsAccepted && relation.Since < old && relation.ToId != world.Human.AllianceId).ToList())
            (offer.IsAccepted, offer.Since) = (true, world.Now);
        foreach (var union in world.State.Unions.ToList())
        {
            foreach (var proposal in union.Proposals.Where(proposal => proposal.SubjectId != world.Human.AllianceId).ToList())
            {
                proposal.ApprovedBy = [.. union.Members.Where(member => member != world.Human.AllianceId || proposal.ApprovedBy.Contains(member))];
                if (!proposal.IsKick && IsAgreed(union, proposal) && world.State.Alliances.Find(alliance => alliance.Id == proposal.SubjectId) is { } invited)
                    AnswerUnion(invited, union.Id, accepts: true);
            }
            Count(union);
        }
    }

    private static bool IsAgreed(Union union, UnionProposal proposal) =>
        union.Members.All(member => proposal.ApprovedBy.Contains(member) || (proposal.IsKick && member == proposal.SubjectId));

    /// <summary>A vote to put somebody out takes effect with the last voice.</summary>
    private void Count(Union union)
    {
        foreach (var kick in union.Proposals.Where(proposal => proposal.IsKick && IsAgreed(union, proposal)).ToList())
        {
            union.Proposals.Remove(kick);
            Remove(union, kick.SubjectId);
        }
    }

    private void Remove(Union union, int allianceId)
    {
        union.Members.Remove(allianceId);
        if (union.Members.Count < 2)
            world.State.Unions.Remove(union);
    }

    private void Tell(Told what, Alliance one, Alliance other)
    {
        foreach (var reader in new[] { one, other }.Distinct())
            reader.Tell(new AllianceEvent(world.NextId(), world.Now, (int)what, Alliance1: one.Id, Alliance2: other.Id));
    }
}
