/*
 * Turns the raw values of a task into ones that can be shown, anew with each answer from the
 * server: decoded texts, capped progress, a share and the level of interest.
 */
using Velmora.Rules;

namespace DODezade.Generated.GraphQL;

public partial class Task
{
    [ObservableValue] public string nameDecoded { get; set => Set(ref field, value); } = "";

    [ObservableValue] public string descriptionDecoded { get; set => Set(ref field, value); } = "";

    /// <summary>A fraction.</summary>
    [ObservableValue] public float calculatedCompletionPercent { get; set => Set(ref field, value); }

    /// <summary>No more than the goal.</summary>
    [ObservableValue] public int progressShown { get; set => Set(ref field, value); }

    /// <summary>The level that the player works on or may collect; the last one when all are collected.</summary>
    [ObservableValue] public TaskLevel? currentLevelInfo { get; set => Set(ref field, value); }

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        // A target sent by the server wins; only a missing one is filled from nextLevelValue. This
        // has to come before the progress lines, since both read progressTarget.Value.
        progressTarget ??= nextLevelValue;
        descriptionDecoded = description.DecodeBrowserHtmlString();
        nameDecoded = name.DecodeBrowserHtmlString();
        progressShown = (int)Math.Min(progressValue, progressTarget.Value);
        calculatedCompletionPercent = Amounts.Share(progressValue, progressTarget.Value);
        // With the first level collected and the second not, the second is taken. Null or empty
        // levels leave the earlier currentLevelInfo in place.
        if (levels is { Count: > 0 })
            currentLevelInfo = levels.Find(level => !level.wasCollected) ?? levels[^1];
    }
}
