namespace Velmora.Pictures;

/// <summary>What a tribe builds with.</summary>
public sealed record Style
{
    public required Material Wall { get; init; }

    public required Material SecondWall { get; init; }

    /// <summary>For stables and walls that are not finished.</summary>
    public Material ThinWall { get => field ?? Wall; init; }

    /// <summary>Plinths, steps and whatever carries weight.</summary>
    public required Material Base { get; init; }

    public Material GateWall { get => field ?? SecondWall; init; }

    /// <summary>Furnaces and towers that a fire must not burn.</summary>
    public Material Stone { get => field ?? Base; init; }

    public required Roof Roof { get; init; }

    /// <summary>Over sheds and stalls.</summary>
    public required Roof ShedRoof { get; init; }

    public required Material Beam { get; init; }

    public required Material Trim { get; init; }

    /// <summary>Around windows and doors.</summary>
    public required Material Frame { get; init; }

    public Material DoorFrame { get => field ?? Frame; init; }

    public Material Door { get; init; } = new(Plain.Planks, "#7b4a26", "#643a1c");

    public required Material Cloth { get; init; }

    public required Material Stripes { get; init; }

    public Material Accent { get; init; } = Stock.Bronze;

    public Material Chimney { get => field ?? Base; init; }

    /// <summary>The ground around a building, and the lanes.</summary>
    public required Material Plot { get; init; }

    /// <summary>Round places in the village.</summary>
    public required Material Paving { get; init; }
}
