/*
 * Shapes goods for answers in two ways: as one object with four amounts, or as a list of single
 * resources with their types.
 */
using Velmora.LocalWorld.Data;

namespace Velmora.LocalWorld.Answers;

// Members are spelt as the fields of the schema, here and in all other views.
internal sealed class ResourcesAmountView(Goods goods)
{
    public int lumber => goods.Wood;
    public int clay => goods.Clay;
    public int iron => goods.Iron;
    public int crop => goods.Crop;
}

/// <summary>
/// Resources count from 1 here, as 0 stands for all of them.
/// </summary>
internal sealed class ResourceAmountView(int resource, double value)
{
    public ResourceTypeView resourceType => new(resource);
    public double amount => value;

    /// <summary>
    /// Shifts the index by one and drops zeros: 0, 50, 0, 20 becomes clay 50 and crop 20.
    /// </summary>
    public static IEnumerable<ResourceAmountView> All(IReadOnlyList<int> amounts) =>
        amounts.Select((amount, i) => new ResourceAmountView(i + 1, amount)).Where(view => view.amount != 0);
}

internal sealed class ResourceTypeView(int resource)
{
    private static readonly string[] Codes = ["all", "lumber", "clay", "iron", "crop"];

    public int id => resource;
    public string code => Codes[resource];
}
