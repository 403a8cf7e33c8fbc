namespace RADadedudev;

/// <summary>The base of models that the client makes itself: they are never fetched and count as filled from the start.</summary>
public abstract class ObservableModel : ServerObject
{
    public override bool isFilled => true;
}

/// <summary>An error as the client notes it.</summary>
public class VXError : ObservableModel
{
    [ObservableValue] public int errorType { get; set => Set(ref field, value); }

    [ObservableValue] public string message { get; set => Set(ref field, value); } = "";

    [ObservableValue] public object?[] parameters { get; set => Set(ref field, value); } = [];
}
