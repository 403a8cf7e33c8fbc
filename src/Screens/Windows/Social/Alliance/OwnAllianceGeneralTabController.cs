namespace DODezade.UIComponents.Windows.AllianceInfo;

/// <summary>What members tell each other, and the bonuses that they pay for together.</summary>
public sealed class OwnAllianceGeneralTabController : DetailWindowTabController
{
    [ObservableValue] public OwnAlliance? alliance { get; private set => Set(ref field, value); }

    [ObservableValue] public OwnAllianceBonuses? bonuses { get; private set => Set(ref field, value); }

    /// <summary>Where an alliance is joined or founded.</summary>
    [ObservableValue] public bool hasEmbassy { get; private set => Set(ref field, value); }

    public override void OnOpen(int tabNumber)
    {
        hasEmbassy = OwnVillage.GetCurrent()?.GetBuilding(Building.TypeId.Embassy) is not null;
        // He may have left the one that was shown here.
        (alliance, bonuses) = OwnPlayer.Get().alliance is { } own
            ? (OwnAlliance.Get(own.id), OwnAllianceBonuses.GetFromOwnAllianceBonuses(forceRefresh: true, own.id))
            : (null, null);
    }

    [UICallable]
    public void GoToEmbassy() => BuildingDetailWindowController.Show(OwnVillage.GetCurrent()!.GetBuilding(Building.TypeId.Embassy)!)?.SetWindowTab(1);

    [UICallable]
    public void OpenContributePopup(OwnAllianceBonus bonus)
    {
        if (SitterRights.Allow(OwnPlayer.PermissionMask.DonateResources))
            Opener.ShowPopup<AllianceBonusContributePopup>(DetailWindows.AllianceBonusContributePopup, popup => popup.Setup(bonus.type));
    }

    [UICallable]
    public void OpenContributeStatistics(OwnAllianceBonus bonus) => Opener.ShowPopup<AllianceContributionStatisticsPopup>(DetailWindows.AllianceContributionStatisticsPopup, popup => popup.Setup(bonus.type));
}
