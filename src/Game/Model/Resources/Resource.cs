using DODezade.Enums;
using DODezade.Interfaces;
using DODezade.Scripts.DataManagementHelpers;
using DODezade.Services;

namespace DODezade.Generated.GraphQL;

// The same figures in the order of the resources: lumber, clay, iron, crop. Crop counts with what is left of its production.
public partial class Resource : IBackendUpdateable
{
    private int answeredAt;
    private long awaited;

    /// <summary>Where these stocks lie.</summary>
    internal OwnVillage? village { get; set; }

    [ObservableValue] public ObservableList<int> resourcesProduction { get; } = [0, 0, 0, 0];

    [ObservableValue] public ObservableList<int> resourcesStorageCapacity { get; } = [0, 0, 0, 0];

    [ObservableValue] public ObservableList<float> resourcesStock { get; } = [0, 0, 0, 0];

    /// <summary>The stock of the last answer in whole numbers; what can be paid is measured by it.</summary>
    [ObservableValue] public ResourceAmounts resourceAmounts { get; } = new();

    /// <summary>The stock of this moment in whole numbers, for views that compare it with a cost.</summary>
    [ObservableValue] public ResourceAmounts growingAmounts { get; } = new();

    [ObservableValue] public ResourceAmounts productionAmounts { get; } = new();

    /// <summary>The four stocks as they grow; none before the first answer.</summary>
    [ObservableValue] public ObservableList<AdditionalResourceInfo> additionalInfo { get; } = [];

    public override void AfterServerDataCallback()
    {
        (answeredAt, awaited) = (GameHelper.GetTimestamp(), 0);
        Write(resourcesProduction, [lumberProduction, clayProduction, ironProduction, cropBalance]);
        Write(resourcesStorageCapacity, [maxStorageCapacity, maxStorageCapacity, maxStorageCapacity, maxCropStorageCapacity]);
        Write(resourcesStock, [lumberStock, clayStock, ironStock, cropStock]);
        for (var index = 0; index < 4; index++)
        {
            resourceAmounts.Set(index + 1, (int)resourcesStock[index], updateAmountArray: index == 3);
            productionAmounts.Set(index + 1, resourcesProduction[index], updateAmountArray: index == 3);
        }

        for (var index = additionalInfo.Count; index < 4; index++)
            additionalInfo.Add(new(index, this));
        UpdateValues(resetFirstCalculation: true);
    }

    /// <summary>Lets the shown stocks grow up to now.</summary>
    public void UpdateValues(bool resetFirstCalculation)
    {
        foreach (var info in additionalInfo)
        {
            info.UpdateValues(resetFirstCalculation);
            growingAmounts.Set(info.resourceIndex, info.valueFloored, updateAmountArray: false);
        }
    }

    /// <summary>Why something can't be paid for now; stores that are too small come first, because waiting doesn't help there.</summary>
    /// <param name="cropUsage">What it will eat in an hour.</param>
    public GeneralErrorType GetErrorType(ResourceAmounts? costAmounts, int cropUsage)
    {
        // Before the first answer nobody knows, and the server will say.
        if (!isFilled)
            return GeneralErrorType.None;

        var cost = costAmounts ?? new();
        var fitsWarehouse = Math.Max(cost.wood, Math.Max(cost.clay, cost.iron)) <= maxStorageCapacity;
        if (cost.crop > maxCropStorageCapacity)
            return fitsWarehouse ? GeneralErrorType.ExtendGranary : GeneralErrorType.ExtendWarehouseAndGranary;
        if (!fitsWarehouse)
            return GeneralErrorType.ExtendWarehouse;
        if (cropUsage >= 1 && freeCrop < cropUsage)
            return GeneralErrorType.FreeCrop;
        if (resourceAmounts.IsMoreOrEqualThan(costAmounts))
            return GeneralErrorType.None;
        return cropBalance < 0 ? GeneralErrorType.NegativeCropProduction : GeneralErrorType.NotEnoughResources;
    }

    /// <summary>
    /// The same as the player is told it. A village may live on its stores of crop: as long as it lacks only other things, they come
    /// all the same, at this time; it is 0 for every other reason.
    /// </summary>
    public (GeneralErrorType Reason, long PossibleAt) GetObstacle(ResourceAmounts? cost, int cropUsage) => GetErrorType(cost, cropUsage) switch
    {
        GeneralErrorType.NotEnoughResources or GeneralErrorType.NegativeCropProduction => AwaitEnough(cost!) is < int.MaxValue and var time
            ? (GeneralErrorType.NotEnoughResources, time)
            : (GeneralErrorType.NegativeCropProduction, 0),
        var other => (other, 0),
    };

    /// <summary>
    /// Server time at which the stocks cover a cost; beyond that of an int if they never will. They are asked for again just then,
    /// so whoever observes them hears of it.
    /// </summary>
    public long AwaitEnough(ResourceAmounts cost)
    {
        var time = BuildingsCalculation.GetDateTimeEnoughResources(this, cost.GetAsArray(), DateTimeOffset.FromUnixTimeSeconds(answeredAt));
        if (time < int.MaxValue && (awaited == 0 || time < awaited))
        {
            awaited = time;
            StageServiceProvider.Instance?.GetService<IServerObjectUpdatingService>()
                ?.RegisterEarliest(this, [new Moment((int)time)], (int)OwnVillage.Query.Resources, overrideCurrentTimer: true);
        }

        return time;
    }

    void IBackendUpdateable.Update(int queryType) => village?.Update(queryType);

    private static void Write<T>(ObservableList<T> list, ReadOnlySpan<T> values)
    {
        list.StopNotifying();
        for (var index = 0; index < values.Length; index++)
        {
            if (!EqualityComparer<T>.Default.Equals(list[index], values[index]))
                list[index] = values[index];
        }

        list.ResumeNotifying();
    }
}
