namespace Velmora.LocalWorld.Simulation;

/// <summary>Somebody who owns villages here: the one who plays, or a neighbour.</summary>
public sealed class Player
{
    public int Id { get; set; }
    public string Name { get; set; } = "";
    public int Tribe { get; set; }
    public int? AllianceId { get; set; }
    public int CurrentVillageId { get; set; }
    public int Gold { get; set; }
    public int Silver { get; set; }

    /// <summary>Culture points in all, as they were at <see cref="CultureAt"/>.</summary>
    public double Culture { get; set; }

    public long CultureAt { get; set; }
    public long ProtectedUntil { get; set; }
    public long PlusUntil { get; set; }

    /// <summary>Until when gold makes wood, clay, iron and crop grow faster.</summary>
    public long[] BonusUntil { get; set; } = new long[4];

    public bool GoldClub { get; set; }
    public int HeroExperience { get; set; }
}
