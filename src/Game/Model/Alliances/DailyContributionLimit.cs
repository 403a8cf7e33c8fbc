namespace DODezade.Generated.GraphQL;

public partial class DailyContributionLimit
{
    /// <summary>A fraction; above 1 when more was given than a day allows.</summary>
    [ObservableValue] public float percent { get; set => Set(ref field, value); }

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        if (max > 0)
            percent = (float)donated / max;
    }
}
