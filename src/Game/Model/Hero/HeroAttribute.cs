/*
 * Derives a hero attribute's decoded name and its share of used points after server data arrives.
 */
namespace DODezade.Generated.GraphQL;

public partial class HeroAttribute
{
    [ObservableValue] public string nameDecoded { get; private set => Set(ref field, value); } = "";

    /// <summary>From 0 to 1.</summary>
    [ObservableValue] public float usedPointsPercent { get; private set => Set(ref field, value); }

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        nameDecoded = name.DecodeBrowserLine();
        // The cast prevents whole-number division: 25 of 100 gives 0.25, not 0.
        usedPointsPercent = maxPoints == 0 ? 0 : (float)usedPoints / maxPoints;
    }
}
