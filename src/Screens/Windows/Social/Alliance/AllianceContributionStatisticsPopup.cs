/*
 * Lists who gave how much for a bonus, this week or in all. Setup empties the list and asks for
 * the bonuses of the alliance; Show then fills givers from the statistics of the chosen bonus.
 * Choosing another bonus or period runs Show again on the data that is there, without a new
 * request.
 */
using Velmora.Screens.Social.Alliances;

namespace DODezade.UIComponents.Windows.AllianceInfo;

/// <summary>Who gave most for a bonus.</summary>
public sealed class AllianceContributionStatisticsPopup : DetailWindowController
{
    [ObservableValue] public OwnAllianceBonus.Type selectedBonus { get; private set { if (Set(ref field, value)) NotifyObservers(nameof(chosenBonus)); } }

    /// <summary>The same as a number, for a row of choices.</summary>
    [ObservableValue] public int chosenBonus { get => (int)selectedBonus; set { selectedBonus = (OwnAllianceBonus.Type)value; Show(); } }

    /// <summary>0 for this week, 1 for all time.</summary>
    [ObservableValue] public int period { get; set { if (Set(ref field, value)) Show(); } }

    [ObservableValue] public OwnAllianceBonuses? bonuses { get; private set => Set(ref field, value); }

    /// <summary>The best, and the player himself wherever he stands.</summary>
    [ObservableValue] public ObservableList<DonationStatisticsEntry> givers { get; } = [];

    [ObservableValue] public int ownId => OwnPlayer.Get().id;

    public void Setup(OwnAllianceBonus.Type bonusType)
    {
        (selectedBonus, bonuses) = (bonusType, null);
        // Emptied at once, so that the former bonus isn't shown while the answer is on its way.
        // Without an alliance it stays empty.
        givers.Clear();
        if (OwnPlayer.Get().alliance is { } own)
        {
            this.AskUntilAnswered(() => OwnAllianceBonuses.PromiseGetFromOwnAllianceBonuses(own.id, forceFetch: false)).Then(known =>
            {
                bonuses = known;
                Show();
            }).Done();
        }
    }

    private void Show()
    {
        // Any period other than 0 means all time. Before the answer, or without statistics, both
        // are null and the list becomes empty.
        var (best, own) = bonuses?.overview.Get(selectedBonus)?.donationStatistics is not { } statistics ? (null, null)
            : period == 0 ? (statistics.week, statistics.myWeekPosition) : (statistics.allTime, statistics.myAllTimePosition);
        // Those who gave nothing are left out.
        var shown = best?.Where(static entry => entry.resourcesAmount > 0).ToList() ?? [];
        // The player is added at the end if he gave something but isn't among the best: with ten
        // best and himself outside them there are eleven lines. Already among them, he isn't
        // listed twice.
        if (own is { resourcesAmount: > 0 } && !shown.Exists(entry => entry.player?.id == ownId))
            shown.Add(own);
        givers.SyncWith(shown);
    }

    [WindowSample(DetailWindows.AllianceContributionStatisticsPopup)]
    private static void ShowSample() => Opener.ShowPopup<AllianceContributionStatisticsPopup>(
        DetailWindows.AllianceContributionStatisticsPopup, static popup => popup.Setup(OwnAllianceBonus.Type.CPProduction));
}
