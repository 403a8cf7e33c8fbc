using Velmora.LocalWorld.Data;

namespace Velmora.LocalWorld.Simulation;

/// <summary>A package of gold in the pretended store, where nobody pays.</summary>
/// <param name="Code">The store's own name for it; clients show the packages in this order.</param>
internal sealed record GoldPackage(string Id, string Code, int Gold, Wording Name)
{
    public static IReadOnlyList<GoldPackage> All { get; } =
    [
        new("1", "gold.0050", 50, new("A handful of gold", "Eine Handvoll Gold")),
        new("2", "gold.0150", 150, new("A purse of gold", "Ein Beutel Gold")),
        new("3", "gold.0400", 400, new("A box of gold", "Ein Kästchen Gold")),
        new("4", "gold.1000", 1000, new("A chest of gold", "Eine Truhe Gold")),
        new("5", "gold.2500", 2500, new("A cart of gold", "Ein Wagen Gold")),
    ];
}
