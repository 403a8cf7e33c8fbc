using DODezade.Interfaces;
using DODezade.Services;

namespace DODezade.Generated.GraphQL;

public partial class TownHall : IBackendUpdateable
{
    /// <summary>Server time at which the last of the running celebrations ends; -1 when there is none.</summary>
    [ObservableValue] public int lastCelebrationTimestamp { get; set => Set(ref field, value); }

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        StageServiceProvider.Instance?.GetService<IServerObjectUpdatingService>()?.RegisterEarliest(this, ongoingCelebrations, (int)Query.All);
        lastCelebrationTimestamp = (ongoingCelebrations ?? []).Select(celebration => celebration.finishedAt).Append(-1).Max();
    }
}
