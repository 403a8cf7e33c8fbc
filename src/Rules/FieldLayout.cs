namespace Velmora.Rules;

/// <summary>How many fields of each resource a village has: eighteen in all, in one of twelve layouts.</summary>
public readonly record struct FieldLayout(int Wood, int Clay, int Iron, int Crop)
{
    private static readonly FieldLayout[] Layouts =
    [
        new(3, 3, 3, 9), new(3, 4, 5, 6), new(4, 4, 4, 6), new(4, 5, 3, 6), new(5, 3, 4, 6), new(1, 1, 1, 15),
        new(4, 4, 3, 7), new(3, 4, 4, 7), new(4, 3, 4, 7), new(3, 5, 4, 6), new(4, 3, 5, 6), new(5, 4, 3, 6),
    ];

    /// <summary>The layout with this number, 1 to 12; no fields at all for any other.</summary>
    public static FieldLayout Of(int number) =>
        number is >= 1 and <= 12 ? Layouts[number - 1] : default;
}
