using System.Globalization;

namespace Velmora.LocalWorld.Land;

/// <summary>One cell of the ground.</summary>
/// <param name="Layout">The field layout of a valley, 1 to 12; else 0.</param>
/// <param name="Shape">The lake, mountain or pit whose north-western cell this is; else 0.</param>
/// <param name="OasisType">1 to 16 in an oasis; else 0.</param>
public readonly record struct Cell(
    int Id, int X, int Y, CellKind Kind, Ground Ground, int Region, int Layout, int Shape, int OasisType)
{
    /// <summary>As players read it, such as "(−12|48)".</summary>
    public string Place => string.Create(CultureInfo.InvariantCulture, $"({X}|{Y})").Replace('-', '\u2212');
}
