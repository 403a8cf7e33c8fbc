using Velmora.Screens.Kit;

namespace DODezade.Scripts.UIComponents.Windows.Hero;

/// <summary>An adventure, and the way there from the village that the player looks at.</summary>
public class AdventureWithDuration : ObservableModel
{
    [ObservableValue] public Adventure? adventure { get; set => Set(ref field, value); }

    /// <summary>In seconds.</summary>
    [ObservableValue] public int durationFromSelectedVillage { get; set => Set(ref field, value); }

    /// <summary>-1 when that is shorter than the way from where the hero is, 1 when it is longer.</summary>
    [ObservableValue] public int durationDiff { get; set { if (Set(ref field, value)) NotifyObservers(nameof(comparison)); } }

    [ObservableValue] public Meaning comparison => durationDiff switch { > 0 => Meaning.Missing, < 0 => Meaning.Good, _ => Meaning.None };

    /// <summary>In cells, as the hero feels them.</summary>
    [ObservableValue] public float distance { get; set => Set(ref field, value); }

    /// <summary>In cells, as everybody counts them on the map.</summary>
    [ObservableValue] public float distanceOnMap { get; set => Set(ref field, value); }
}

public class InjectableAdventureWithDuration : InjectableViewModel
{
    [ObservableValue, InjectableValue(hasToBeSet = false)]
    public AdventureWithDuration? adventureWithDuration { get; set => SetObject(ref field, value); }
}
