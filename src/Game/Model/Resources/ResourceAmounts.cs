using DODezade.Enums;
using DODezade.Generated.GraphQL;
using Velmora.Rules;

namespace DODezade.Scripts.DataManagementHelpers;

/// <summary>
/// Four whole amounts: a cost, a stock, a production, a load. Two of them with the same amounts count as equal, so a property
/// that is given an equal one keeps what it has and tells nobody.
/// </summary>
public class ResourceAmounts : ObservableModel, IEquatable<ResourceAmounts>
{
    private ObservableDictionary<int, int>? byType;

    // What the first reader of it finds.
    private (int Wood, int Clay, int Iron, int Crop)? latest;

    public ResourceAmounts() => latest = default((int, int, int, int));

    public ResourceAmounts(int amountForAll) => Set(amountForAll, amountForAll, amountForAll, amountForAll);

    public ResourceAmounts(ResourceAmounts? otherObject) => Set(otherObject);

    /// <param name="amounts">Wood, clay, iron and crop.</param>
    public ResourceAmounts(int[] amounts) => Set(amounts[0], amounts[1], amounts[2], amounts[3]);

    public ResourceAmounts(ResourcesAmount? resourcesAmount)
    {
        if (resourcesAmount is { } from)
            Set(Floor(from.lumber), Floor(from.clay), Floor(from.iron), Floor(from.crop));
    }

    public ResourceAmounts(Resource from, bool takeProductionInsteadOfStock)
    {
        if (takeProductionInsteadOfStock)
            Set(from.lumberProduction, from.clayProduction, from.ironProduction, from.cropProduction);
        else
            Set(Floor(from.lumberStock), Floor(from.clayStock), Floor(from.ironStock), Floor(from.cropStock));
    }

    /// <summary>The sum of a list. Entries of type 0 count for each of the four resources, unless they are skipped.</summary>
    public ResourceAmounts(IEnumerable<ResourceAmount?>? amounts, bool skipType0 = false)
    {
        if (amounts is null)
            return;
        foreach (var entry in amounts)
        {
            if (entry?.resourceType is not { } resource)
                continue;

            if (resource.id != 0)
                Add(resource.id, (int)entry.amount, updateAmountArray: false);
            else if (!skipType0)
                Set(wood + (int)entry.amount, clay + (int)entry.amount, iron + (int)entry.amount, crop + (int)entry.amount);
        }

        UpdateAmountAndSum();
    }

    [ObservableValue] public int wood { get; set => Set(ref field, value); }

    [ObservableValue] public int clay { get; set => Set(ref field, value); }

    [ObservableValue] public int iron { get; set => Set(ref field, value); }

    [ObservableValue] public int crop { get; set => Set(ref field, value); }

    [ObservableValue] public int sum { get; set => Set(ref field, value); }

    /// <summary>
    /// The same amounts by their type, 1 to 4, for views; what they write into it arrives in the four amounts. None while these
    /// were made of nothing.
    /// </summary>
    [ObservableValue] public ObservableDictionary<int, int>? amount => byType ??= MakeAmount();

    public int Get(ResourceTypes type) => Get((int)type);

    public int Get(int type) => type switch
    {
        1 => wood,
        2 => clay,
        3 => iron,
        4 => crop,
        _ => 0,
    };

    public void Set(ResourceTypes type, int newAmount, bool updateAmountArray) => Set((int)type, newAmount, updateAmountArray);

    /// <param name="updateAmountArray">False for all but the last of several changes.</param>
    public void Set(int type, int newAmount, bool updateAmountArray)
    {
        switch (type)
        {
            case 1:
                wood = newAmount;
                break;
            case 2:
                clay = newAmount;
                break;
            case 3:
                iron = newAmount;
                break;
            case 4:
                crop = newAmount;
                break;
        }

        if (updateAmountArray)
            UpdateAmountAndSum();
    }

    public void Set(ResourceAmounts? otherAmounts)
    {
        if (otherAmounts is { } other)
            Set(other.wood, other.clay, other.iron, other.crop);
    }

    public void Add(int type, int amountToAdd, bool updateAmountArray) => Set(type, Get(type) + amountToAdd, updateAmountArray);

    public void Add(ResourceAmounts other) => Set(wood + other.wood, clay + other.clay, iron + other.iron, crop + other.crop);

    public void Subtract(ResourceAmounts other) => Set(wood - other.wood, clay - other.clay, iron - other.iron, crop - other.crop);

    public void Multiply(int factor) => Set(wood * factor, clay * factor, iron * factor, crop * factor);

    /// <summary>Rounds each amount to a multiple of <paramref name="roundFactor"/>.</summary>
    public void Multiply(float factor, int roundFactor) => Set(
        Amounts.Scale(wood, factor, roundFactor),
        Amounts.Scale(clay, factor, roundFactor),
        Amounts.Scale(iron, factor, roundFactor),
        Amounts.Scale(crop, factor, roundFactor));

    /// <summary>How often the other amounts fit into these.</summary>
    public int Divide(ResourceAmounts? other) => other is null
        ? 0
        : Math.Min(
            Math.Min(Amounts.HowOften(wood, other.wood), Amounts.HowOften(clay, other.clay)),
            Math.Min(Amounts.HowOften(iron, other.iron), Amounts.HowOften(crop, other.crop)));

    public bool IsMoreOrEqualThan(ResourceAmounts? other) =>
        other is null || (IsMoreOrEqualThanWithoutCrop(other) && crop >= other.crop);

    public bool IsMoreOrEqualThanWithoutCrop(ResourceAmounts? other) =>
        other is null || (wood >= other.wood && clay >= other.clay && iron >= other.iron);

    public int[] GetAsArray() => [wood, clay, iron, crop];

    public bool Equals(ResourceAmounts? other) =>
        other is not null && wood == other.wood && clay == other.clay && iron == other.iron && crop == other.crop;

    /// <summary>Brings sum and <see cref="amount"/> up to date after single amounts were set.</summary>
    public void UpdateAmountAndSum()
    {
        var isFirst = latest is null;
        latest = (wood, clay, iron, crop);
        if (isFirst)
            NotifyObservers(nameof(amount));
        if (byType is not null)
        {
            byType.StopNotifying();
            for (var type = 1; type <= 4; type++)
                byType[type] = Get(type);
            byType.ResumeNotifying();
        }

        sum = wood + clay + iron + crop;
    }

    private static int Floor(float value) => (int)MathF.Floor(value);

    private void Set(int newWood, int newClay, int newIron, int newCrop)
    {
        (wood, clay, iron, crop) = (newWood, newClay, newIron, newCrop);
        UpdateAmountAndSum();
    }

    private ObservableDictionary<int, int>? MakeAmount()
    {
        if (latest is not { } known)
            return null;
        ObservableDictionary<int, int> made = new() { { 1, known.Wood }, { 2, known.Clay }, { 3, known.Iron }, { 4, known.Crop } };
        made.PropertyChanged += (_, _) =>
        {
            (wood, clay, iron, crop) = (made[1], made[2], made[3], made[4]);
            sum = wood + clay + iron + crop;
        };
        return made;
    }
}

public class InjectableResourceAmounts : InjectableViewModel
{
    [ObservableValue, InjectableValue(hasToBeSet = false)]
    public ResourceAmounts? resourceAmounts { get; set => SetObject(ref field, value); }
}
