using System.Numerics;

namespace DODezade.VillageView;

/// <summary>Where a slot lies in the village, in units of the world, and how far in front.</summary>
public class PositionInfo : ObservableModel
{
    [ObservableValue] public Vector3 position { get; set => Set(ref field, value); }

    [ObservableValue] public int sortingOrder { get; set => Set(ref field, value); }
}

public class InjectablePositionInfo : InjectableViewModel
{
    [ObservableValue, InjectableValue(hasToBeSet = false)]
    public PositionInfo? positionInfo { get; set => SetObject(ref field, value); }
}
