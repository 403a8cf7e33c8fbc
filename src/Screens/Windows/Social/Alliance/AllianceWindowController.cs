namespace DODezade.UIComponents.Windows.AllianceInfo;

/// <summary>The window of the player's own alliance.</summary>
public sealed class AllianceWindowController : DetailWindowController
{
    [ObservableValue] public OwnAlliance? alliance { get; private set => Set(ref field, value); }

    /// <summary>Offers that wait for an answer of ours.</summary>
    [ObservableValue] public int waiting { get; private set => Set(ref field, value); }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        StopObserving(alliance);
        alliance = OwnPlayer.Get().alliance is { } own ? OwnAlliance.Get(own.id) : null;
        waiting = 0;
        if (alliance is not null)
            ObserveWhole(alliance, Count, deepObserve: false, instantlyCallWhenFilled: true);
    }

    private void Count() => waiting = (alliance?.diplomacy?.incomingOffers?.Count ?? 0) + (alliance?.diplomacy?.invitationsToUnion?.Count ?? 0);
}
