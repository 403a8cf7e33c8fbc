using Velmora.Screens.Social.Alliances;

namespace DODezade.UIComponents.Windows.AllianceInfo;

/// <summary>The latest news of the player's alliance, in a text.</summary>
public sealed class AllianceEventsViewModel : AllianceWidget<int>
{
    public const int MaxNews = 50;

    [ObservableValue] public AllianceEventPagination? allianceEvents { get; private set => Set(ref field, value); }

    /// <param name="thing">How many.</param>
    protected override void Ask(int thing)
    {
        // Whoever reads it may have no alliance himself.
        if (OwnPlayer.Get().alliance is { } own && thing > 0)
            allianceEvents = AllianceEventPagination.GetFromOwnAllianceEvents(forceRefresh: true, own.id, Math.Min(thing, MaxNews), null);
    }
}
