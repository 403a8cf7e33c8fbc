/*
 * Shows the player's alliance and follows him when he leaves it or joins another. Begin binds the
 * window to the present alliance, and Show writes the headings and the number of waiting offers
 * whenever its data arrives or changes. SetWindowTab keeps a player without an alliance on the
 * first tab.
 */
namespace DODezade.UIComponents.Windows.AllianceInfo;

/// <summary>The window of the player's own alliance.</summary>
public sealed class AllianceWindowController : DetailWindowController
{
    [ObservableValue] public OwnAlliance? alliance { get; private set => Set(ref field, value); }

    [ObservableValue] public string title { get; private set => Set(ref field, value); } = "";

    [ObservableValue] public string second { get; private set => Set(ref field, value); } = "";

    /// <summary>Offers that wait for an answer of ours.</summary>
    [ObservableValue] public int waiting { get; private set => Set(ref field, value); }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Begin();
        ObserveProperty(OwnPlayer.Get(), nameof(OwnPlayer.alliance), LeaveWithPlayer);
    }

    // Somebody may put him out while he looks at it.
    private void LeaveWithPlayer()
    {
        // A notice about the same alliance, or about none before and after, changes nothing, so
        // the open tab stays.
        if (OwnPlayer.Get().alliance?.id == alliance?.id)
            return;
        Begin();
        SetWindowTab(0);
    }

    private void Begin()
    {
        // Must come before the field gets its new value, or the former alliance would go on
        // calling Show.
        StopObserving(alliance);
        alliance = OwnPlayer.Get().alliance is { } own ? OwnAlliance.Get(forceRefresh: true, own.id) : null;
        (waiting, title, second) = (0, alliance is null ? Translate.DoTranslate("alliance_windowTitle") : "", "");
        // The title stays empty until the alliance is filled and Show runs. Without an alliance
        // Show isn't called at all, which is why it can rely on the field.
        if (alliance is not null)
            ObserveWhole(alliance, Show, deepObserve: false, instantlyCallWhenFilled: true);
    }

    /// <summary>Without an alliance there is only the page that tells how to join one.</summary>
    public override DetailWindowTabController? SetWindowTab(int newTabIndex) => base.SetWindowTab(OwnPlayer.Get().alliance is null ? 0 : newTabIndex);

    private void Show()
    {
        title = alliance!.nameDecoded;
        second = Translate.DoTranslate("alliance_headSecond", new Dictionary<string, string?>
        {
            ["tag"] = alliance.tagInBrackets,
            ["amount"] = alliance.membersCount.ToString(System.Globalization.CultureInfo.InvariantCulture),
        });
        // Both kinds are added up, a missing list counting as 0: two offers and one invitation
        // give 3.
        waiting = (alliance.diplomacy?.incomingOffers?.Count ?? 0) + (alliance.diplomacy?.invitationsToUnion?.Count ?? 0);
    }
}
