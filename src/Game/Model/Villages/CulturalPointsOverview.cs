namespace DODezade.Generated.GraphQL;

public partial class CulturalPointsOverview
{
    /// <summary>Culture points since the last village was allowed.</summary>
    [ObservableValue] public int producedForNextLevel { get; set => Set(ref field, value); }

    /// <summary>Culture points from there to the next village.</summary>
    [ObservableValue] public int diffNeededForNextLevel { get; set => Set(ref field, value); }

    /// <summary>A fraction: at 1 there may be one more village.</summary>
    [ObservableValue] public float diffPercent { get; set => Set(ref field, value); }

    /// <summary>There may be one more village now.</summary>
    public bool AllowsVillage => villagesCount < maxControllableVillages;

    /// <summary>Server time of the next village at so many points a day; 0 when nothing leads there.</summary>
    public int WhenNextVillage(int pointsADay) =>
        pointsADay > 0 ? GameHelper.GetTimestamp() + (int)MathF.Round(cpNeeded / (pointsADay / 24f) * 3600) : 0;

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        producedForNextLevel = cpProduced - cpForMaxControllableVillages;
        diffNeededForNextLevel = nextVillageAvailableAt - cpForMaxControllableVillages;
        diffPercent = diffNeededForNextLevel == 0 ? 0 : (float)producedForNextLevel / diffNeededForNextLevel;
    }
}
