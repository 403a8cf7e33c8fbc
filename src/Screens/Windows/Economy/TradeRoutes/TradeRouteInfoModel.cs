namespace DODezade.UIComponents.Windows.MarketplaceBuilding;

/// <summary>Where a route leads, and when merchants set out on it.</summary>
public class TradeRouteInfoModel : ObservableModel
{
    [ObservableValue] public Village? targetVillage { get; set => Set(ref field, value); }

    [ObservableValue] public bool targetValid { get; set => Set(ref field, value); }

    /// <summary>Hour and minute are those of the departure; otherwise of the arrival.</summary>
    [ObservableValue] public bool timeIsStartTime { get; set { if (Set(ref field, value)) NotifyObservers(nameof(timeType)); } } = true;

    /// <summary>The same for two segments: 1 for the departure.</summary>
    [ObservableValue] public int timeType { get => timeIsStartTime ? 1 : 0; set => timeIsStartTime = value == 1; }

    [ObservableValue] public int hours { get; set => Set(ref field, Math.Clamp(value, 0, 23)); }

    [ObservableValue] public int minutes { get; set => Set(ref field, Math.Clamp(value, 0, 59)); }

    /// <summary>Hours from one run to the next.</summary>
    [ObservableValue] public int repeatEvery { get; set => Set(ref field, value); } = 24;

    /// <summary>Server time, or seconds after midnight where the arrival was chosen.</summary>
    [ObservableValue] public int firstArrivalTime { get; set => Set(ref field, value); }
}

public class InjectableTradeRouteInfoModel : InjectableViewModel
{
    [ObservableValue, InjectableValue(hasToBeSet = false)]
    public TradeRouteInfoModel? tradeRouteInfoModel { get; set => SetObject(ref field, value); }
}
