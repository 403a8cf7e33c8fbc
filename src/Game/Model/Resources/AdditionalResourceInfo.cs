using DODezade.Generated.GraphQL;
using Velmora.Rules;

namespace DODezade.Scripts.DataManagementHelpers;

/// <summary>One of the four stocks of a village, as it grows between two answers.</summary>
public class AdditionalResourceInfo : ObservableModel
{
    private readonly Resource? source;
    private readonly int index;
    private int lastReset;

    public AdditionalResourceInfo()
    {
    }

    /// <param name="resourceType">The place in the lists of the source, from 0.</param>
    public AdditionalResourceInfo(int resourceType, Resource sourceObject)
    {
        (index, source) = (resourceType, sourceObject);
        resourceIndex = resourceType + 1;
        UpdateValues(resetFirstCalculation: true);
    }

    /// <summary>1 to 4, as in <see cref="Enums.ResourceTypes"/>.</summary>
    [ObservableValue] public int resourceIndex { get; set => Set(ref field, value); }

    [ObservableValue] public float resourcesInterpolated { get; set { if (Set(ref field, value)) NotifyObservers(nameof(fillPercent)); } }

    [ObservableValue] public int valueFloored { get; set => Set(ref field, value); }

    /// <summary>A fraction: 1 is full.</summary>
    [ObservableValue] public float fillPercent => storageCapacity > 0 ? resourcesInterpolated / storageCapacity : 0;

    [ObservableValue] public int storageCapacity { get; set { if (Set(ref field, value)) NotifyObservers(nameof(fillPercent)); } }

    /// <summary>For an hour; of crop, what is left after everybody has eaten.</summary>
    [ObservableValue] public int production { get; set => Set(ref field, value); }

    /// <summary>Server time at which the store is full or, where the stock shrinks, empty; -1 for never.</summary>
    [ObservableValue] public int timeWhenFull { get; set => Set(ref field, value); }

    /// <param name="resetFirstCalculation">The source has just been told its stock, which counts from now on.</param>
    public void UpdateValues(bool resetFirstCalculation)
    {
        if (source is null)
            return;

        if (resetFirstCalculation)
            lastReset = GameHelper.GetTimestamp();
        storageCapacity = source.resourcesStorageCapacity[index];
        production = source.resourcesProduction[index];
        Interpolate();
        var left = Stock.SecondsUntilSettled(resourcesInterpolated, production, storageCapacity);
        if (left < 0)
            timeWhenFull = -1;
        else if (resetFirstCalculation || timeWhenFull < 0) // else only rounding would move it to and fro
            timeWhenFull = (int)Math.Min((long)GameHelper.GetTimestamp() + left, int.MaxValue);
    }

    public void Interpolate()
    {
        if (source is null)
            return;

        resourcesInterpolated = Stock.After(source.resourcesStock[index], production, storageCapacity, (float)(GameHelper.GetTimestamp() - lastReset));
        valueFloored = (int)resourcesInterpolated;
    }
}

public class InjectableAdditionalResourceInfo : InjectableViewModel
{
    [ObservableValue, InjectableValue(hasToBeSet = false)]
    public AdditionalResourceInfo? additionalResourceInfo { get; set => SetObject(ref field, value); }
}
