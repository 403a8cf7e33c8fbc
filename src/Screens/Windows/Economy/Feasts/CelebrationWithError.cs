using Velmora.Rules;

namespace DODezade.Scripts.UIComponents.Windows.TownHall;

/// <summary>A celebration on offer, and why it can't begin now.</summary>
public class CelebrationWithError : ObservableModel
{
    public CelebrationWithError()
    {
    }

    public CelebrationWithError(Celebration celebration, Resource resourceInVillage, int ongoingCelebrations)
    {
        ArgumentNullException.ThrowIfNull(celebration);
        this.celebration = celebration;
        UpdateError(resourceInVillage, ongoingCelebrations);
    }

    [ObservableValue] public Celebration? celebration { get; set => Set(ref field, value); }

    [ObservableValue] public GeneralErrorType errorType { get; private set => Set(ref field, value); }

    /// <summary>What the player reads of it: a hall that is too low comes first, because no waiting helps there.</summary>
    [ObservableValue] public GeneralErrorType reason { get; private set => Set(ref field, value); }

    /// <summary>Unix time; it counts only while there are not enough resources.</summary>
    [ObservableValue] public long enoughResourcesTime { get; private set => Set(ref field, value); }

    public void UpdateError(Resource resourceInVillage, int ongoingCelebrations)
    {
        ArgumentNullException.ThrowIfNull(resourceInVillage);
        var limit = GoldLimits.MostOrders(OwnPlayer.Get().goldFeatures?.velmoraPlus?.isActive == true);
        // Resources that were exchanged for gold would be of no use in a hall that is too low.
        var isHallTooLow = celebration?.type == CelebrationType.GREAT && OwnVillage.GetCurrent()?.GetBuilding(Building.TypeId.TownHall) is { level: < Limits.TownHallForGreatFeasts };
        (errorType, enoughResourcesTime) = ongoingCelebrations >= limit ? (GeneralErrorType.QueueFull, 0)
            : isHallTooLow ? (GeneralErrorType.RequirementMissing, 0)
            : resourceInVillage.GetObstacle(celebration?.costAmounts, 0);
        reason = isHallTooLow ? GeneralErrorType.RequirementMissing : errorType;
    }
}

public class InjectableCelebrationWithError : InjectableViewModel
{
    [ObservableValue, InjectableValue(hasToBeSet = false)]
    public CelebrationWithError? celebrationWithError { get; set => SetObject(ref field, value); }
}
