using RADadedudev;

namespace DODezade.Generated.GraphQL;

public partial class UnitsAmount
{
    /// <summary>All of them, the hero too. Whoever sets single amounts sets this as well.</summary>
    [ObservableValue] public int totalAmount { get; set => Set(ref field, value); }

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        totalAmount = new[] { t1, t2, t3, t4, t5, t6, t7, t8, t9, t10, t11 }.Sum(static amount => amount ?? 0);
    }
}
