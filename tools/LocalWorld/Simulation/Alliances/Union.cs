namespace Velmora.LocalWorld.Simulation.Alliances;

/// <summary>Alliances that stand together; its members vote on whom to let in and whom to put out.</summary>
public sealed class Union
{
    public int Id { get; set; }
    public List<int> Members { get; set; } = [];
    public List<UnionProposal> Proposals { get; set; } = [];
}

public sealed class UnionProposal
{
    public bool IsKick { get; set; }
    public int InitiatorId { get; set; }
    public int SubjectId { get; set; }
    public List<int> ApprovedBy { get; set; } = [];
}
