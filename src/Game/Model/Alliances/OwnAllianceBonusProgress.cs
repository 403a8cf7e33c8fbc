namespace DODezade.Generated.GraphQL;

public partial class OwnAllianceBonusProgress
{
    /// <summary>The level that is worked for: one that is being built already no longer counts.</summary>
    [ObservableValue] public int nextLevel { get; set => Set(ref field, value); }

    /// <summary>Where there is no higher level, this and the fraction keep their last values: see <see cref="isAtMost"/>.</summary>
    [ObservableValue] public int resourceUntilNext { get; set => Set(ref field, value); }

    /// <summary>A fraction; above 1 when more was given than the next level needs.</summary>
    [ObservableValue] public float percentToNext { get; set => Set(ref field, value); }

    /// <summary>What the bonus gives now, in per cent.</summary>
    [ObservableValue] public int effect { get; private set => Set(ref field, value); }

    /// <summary>What the level gives that is worked for; 0 when there is none.</summary>
    [ObservableValue] public int nextEffect { get; private set => Set(ref field, value); }

    /// <summary>There is no higher level.</summary>
    [ObservableValue] public bool isAtMost { get; private set => Set(ref field, value); }

    [ObservableValue] public OwnAllianceBonusProgressLevel? maxLevelInfo { get; set => Set(ref field, value); }

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        nextLevel = currentLevel + 1;
        if (levels is not { Count: > 0 } table)
            throw new InvalidOperationException("A bonus came without its levels.");

        maxLevelInfo = table[^1];
        if (isUpgrading)
            nextLevel++;
        effect = table[Math.Clamp(currentLevel, 0, table.Count - 1)].effectValue;
        isAtMost = nextLevel >= table.Count;
        nextEffect = isAtMost ? 0 : table[nextLevel].effectValue;
        if (isAtMost)
            return;

        var (before, next) = (table[nextLevel - 1].neededResourcesAmount, table[nextLevel].neededResourcesAmount);
        resourceUntilNext = next - donated;
        percentToNext = next == before ? (donated >= next ? 1 : 0) : (float)(donated - before) / (next - before);
    }
}
