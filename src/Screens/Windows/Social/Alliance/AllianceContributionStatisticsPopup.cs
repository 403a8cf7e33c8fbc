using Velmora.Screens.Social.Alliances;

namespace DODezade.UIComponents.Windows.AllianceInfo;

/// <summary>Who gave most for a bonus.</summary>
public sealed class AllianceContributionStatisticsPopup : DetailWindowController
{
    [ObservableValue] public OwnAllianceBonus.Type selectedBonus { get; private set => Set(ref field, value); }

    [ObservableValue] public DonationStatistics? donationStatistics { get; private set => Set(ref field, value); }

    /// <summary>0 for this week, 1 for all time.</summary>
    [ObservableValue] public int period { get; set => Set(ref field, value); }

    public void Setup(OwnAllianceBonus.Type bonusType)
    {
        (selectedBonus, donationStatistics) = (bonusType, null);
        if (OwnPlayer.Get().alliance is { } own)
            OwnAllianceBonuses.PromiseGetFromOwnAllianceBonuses(own.id, forceFetch: false).Then(bonuses => donationStatistics = bonuses.overview.Get(selectedBonus)?.donationStatistics).Done();
    }

    [WindowSample(DetailWindows.AllianceContributionStatisticsPopup)]
    private static void ShowSample(DetailWindowsShowController opener) => opener.ShowPopup<AllianceContributionStatisticsPopup>(
        DetailWindows.AllianceContributionStatisticsPopup, static popup => popup.Setup(OwnAllianceBonus.Type.CPProduction));
}
