namespace DODezade.Generated.GraphQL;

public partial class MerchantsInfo
{
    /// <summary>What the free merchants carry together; each carries whole pieces.</summary>
    [ObservableValue] public int capacityAvailable { get; set => Set(ref field, value); }

    [ObservableValue] public int capacityTotal { get; set => Set(ref field, value); }

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        capacityAvailable = available * (int)capacity;
        capacityTotal = total * (int)capacity;
    }
}
