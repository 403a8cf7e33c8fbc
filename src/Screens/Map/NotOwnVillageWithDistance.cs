namespace DODezade.Map.UI;

/// <summary>A village with its distance in cells from the chosen place.</summary>
public class NotOwnVillageWithDistance : ObservableModel
{
    [ObservableValue] public Village? village { get; set => Set(ref field, value); }

    [ObservableValue] public float distance { get; set => Set(ref field, value); }
}

/// <summary>Lets a view be pointed at one.</summary>
public class InjectableNotOwnVillageWithDistance : InjectableViewModel
{
    [ObservableValue, InjectableValue(hasToBeSet = false)]
    public NotOwnVillageWithDistance? notOwnVillageWithDistance { get; set => SetObject(ref field, value); }
}
