namespace Velmora.LocalWorld.Simulation.Alliances;

public sealed record Invitation(int Id, int PlayerId, int? ById);

/// <param name="Kind">The number that chooses the sentence.</param>
public sealed record AllianceEvent(int Id, long Time, int Kind, int? Player1 = null, int? Player2 = null, int? Alliance1 = null, int? Alliance2 = null,
    int? X = null, int? Y = null)
{
    /// <summary>The place among the best of a week, and in which list.</summary>
    public int? Place { get; init; }

    public int? List { get; init; }
    public string? Artefact { get; init; }
}

/// <summary>Shapes by their numbers, and colours such as #E2786D.</summary>
public sealed record Banner(int BaseForm, int Pattern, int BackSymbol, int FrontSymbol, string[] Colours)
{
    /// <summary>The order of the colours.</summary>
    public static readonly string[] Parts = ["borderColor", "baseColor", "primaryColor", "secondaryColor", "frontSymbolColor", "backSymbolColor"];
}

/// <summary>What two alliances are to each other, or what one offers the other.</summary>
public sealed class Relation
{
    public int Id { get; set; }
    public RelationKind Kind { get; set; }
    public int FromId { get; set; }
    public int ToId { get; set; }
    public bool IsAccepted { get; set; }
    public long Since { get; set; }

    public bool Concerns(int allianceId) => FromId == allianceId || ToId == allianceId;
}

public enum RelationKind
{
    Confederacy = 1,
    Pact,
    War,
    Union,
}
