/*
 * Marks each bonus with its kind, which follows from the field in which it arrived.
 */
namespace DODezade.Generated.GraphQL;

public partial class OwnAllianceBonusesOverview
{
    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        // A bonus that is missing is skipped: the assignment only happens when the left side isn't
        // null.
        recruitment?.type = OwnAllianceBonus.Type.TroopProductionSpeed;
        philosophy?.type = OwnAllianceBonus.Type.CPProduction;
        metallurgy?.type = OwnAllianceBonus.Type.SmithyPower;
        commerce?.type = OwnAllianceBonus.Type.MerchantCapacity;
    }
}

public partial class OwnAllianceBonus
{
    /// <summary>Which of the four it is; the overview knows.</summary>
    [ObservableValue] public Type type { get; set => Set(ref field, value); }
}
