/*
 * Works out an alliance's average points per member when an answer arrives.
 */
namespace DODezade.Generated.GraphQL;

public partial class RankedAlliance
{
    /// <summary>What each member brought, on average.</summary>
    [ObservableValue] public int averagePoints { get; set => Set(ref field, value); }

    /// <summary>
    /// Halves round away from zero: 5 points among 2 members give 3. Without members it is 0, which
    /// avoids the division.
    /// </summary>
    public static int CalculateAveragePoints(float points, float membersCount) =>
        membersCount == 0 ? 0 : (int)Math.Round((double)(points / membersCount), MidpointRounding.AwayFromZero);

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        if (alliance is { } ranked)
            averagePoints = CalculateAveragePoints(value, ranked.membersCount);
    }
}
