namespace RADadedudev;

/// <summary>What a repeated row knows of itself; the bindings inside the row read it by name.</summary>
public sealed class Repeatable : ViewModel
{
    /// <summary>The element that the row shows.</summary>
    [ObservableValue] public object? repeatObject { get; set => Set(ref field, value); }

    /// <summary>Its position in the list, or its key in the map.</summary>
    [ObservableValue] public object? index { get; set => Set(ref field, value); }

    /// <summary>The row's running number among those shown, from 0.</summary>
    [ObservableValue] public int intIndex { get; set => Set(ref field, value); }

    [ObservableValue] public bool isLastElement { get; set => Set(ref field, value); }

    public Repeat? parentRepeater { get; set; }
}
