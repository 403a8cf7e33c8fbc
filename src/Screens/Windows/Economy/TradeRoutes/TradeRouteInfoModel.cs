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

    /// <summary>Server time.</summary>
    [ObservableValue] public int firstArrivalTime { get; set => Set(ref field, value); }

    /// <summary>The world's clock, by which hour and minute go, isn't the one that the player reads everywhere else.</summary>
    [ObservableValue] public bool isOtherClock { get; private set => Set(ref field, value); }

    /// <summary>The next run by the world's clock; it may begin between two whole rounds of the chosen hour.</summary>
    /// <param name="duration">Of the way, in seconds.</param>
    public void UpdateFirstArrival(int duration)
    {
        const int hour = 3600, day = 24 * hour;
        var now = GameHelper.GetTimestamp();
        var offset = BootstrapData.Get().serverTimeUtcOffsetSeconds;
        isOtherClock = offset != (int)Clock.Now.Offset.TotalSeconds + Config.TextFilterTimeOffsetSeconds;
        var midnight = now + offset - ((now + offset) % day) - offset;
        var rhythm = Math.Max(repeatEvery, 1) * hour;
        var departure = midnight + (hours * hour) + (minutes * 60) - (timeIsStartTime ? 0 : duration);
        var wait = (departure - now) % rhythm;
        firstArrivalTime = now + (wait > 0 ? wait : wait + rhythm) + duration;
    }
}

public class InjectableTradeRouteInfoModel : InjectableViewModel
{
    [ObservableValue, InjectableValue(hasToBeSet = false)]
    public TradeRouteInfoModel? tradeRouteInfoModel { get; set => SetObject(ref field, value); }
}
