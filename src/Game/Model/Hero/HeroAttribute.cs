namespace DODezade.Generated.GraphQL;

public partial class HeroAttribute
{
    /// <summary>From 0 to 1.</summary>
    [ObservableValue] public float usedPointsPercent { get; private set => Set(ref field, value); }

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        usedPointsPercent = maxPoints == 0 ? 0 : (float)usedPoints / maxPoints;
    }
}
