namespace Velmora.Screens.Kit;

/// <summary>What the sample screens show, and what their controls change.</summary>
public sealed class KitSample : ViewModel
{
    [ObservableValue] public int tab { get; set => Set(ref field, value); }

    [ObservableValue] public int segment { get; set => Set(ref field, value); }

    [ObservableValue] public string name { get; set => Set(ref field, value); } = "Oakwater";

    [ObservableValue] public int amount { get; set => Set(ref field, value); } = 40;

    [ObservableValue] public int order { get; set => Set(ref field, value); }

    [ObservableValue] public bool isOn { get; set => Set(ref field, value); } = true;

    [ObservableValue] public bool isOff { get; set => Set(ref field, value); }

    [ObservableValue] public bool isClosed { get; private set => Set(ref field, value); }

    [ObservableValue] public int endsAt { get; } = GameHelper.GetTimestamp() + 761;

    [UICallable]
    public void Press() => amount++;

    [UICallable]
    public void Close() => isClosed = true;
}
