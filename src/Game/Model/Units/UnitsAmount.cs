namespace DODezade.Generated.GraphQL;

public partial class UnitsAmount
{
    /// <summary>All of them, the hero too. Whoever sets single amounts sets this as well.</summary>
    [ObservableValue] public int totalAmount { get; set => Set(ref field, value); }

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        totalAmount = Known(t1) + Known(t2) + Known(t3) + Known(t4) + Known(t5) + Known(t6) + Known(t7) + Known(t8) + Known(t9) + Known(t10) + Known(t11);
    }

    private static int Known(int? amount) => amount ?? 0;
}
