namespace DODezade.UIComponents.Windows.AllianceInfo;

/// <summary>What members tell each other, and the bonuses that they pay for together.</summary>
public sealed class OwnAllianceGeneralTabController : DetailWindowTabController
{
    [ObservableValue] public OwnAlliance? alliance { get; private set => Set(ref field, value); }

    [ObservableValue] public OwnAllianceBonuses? bonuses { get; private set => Set(ref field, value); }

    /// <summary>The first bonus that gifts can still raise; none when all are as high as they go.</summary>
    [ObservableValue] public OwnAllianceBonus? openBonus { get; private set => Set(ref field, value); }

    public override void OnOpen(int tabNumber)
    {
        var own = OwnPlayer.Get().alliance;
        // He may have left the one that was shown here.
        if (alliance?.id != own?.id)
            Show(null);
        alliance = own is null ? null : OwnAlliance.Get(own.id);
        if (own is not null)
            OwnAllianceBonuses.PromiseGetFromOwnAllianceBonuses(own.id).Then(known => Show(alliance?.id == own.id ? known : null)).Done();
    }

    /// <summary>Where an alliance is joined or founded.</summary>
    [UICallable]
    public void GoToEmbassy() => BuildingWay.GoTo(Building.TypeId.Embassy)?.SetWindowTab(1);

    [UICallable]
    public void OpenContributePopup(OwnAllianceBonus bonus)
    {
        if (SitterRights.Allow(OwnPlayer.PermissionMask.DonateResources))
            Opener.ShowPopup<AllianceBonusContributePopup>(DetailWindows.AllianceBonusContributePopup, popup => popup.Setup(bonus.type));
    }

    [UICallable]
    public void OpenContributeStatistics(OwnAllianceBonus bonus) => Opener.ShowPopup<AllianceContributionStatisticsPopup>(DetailWindows.AllianceContributionStatisticsPopup, popup => popup.Setup(bonus.type));

    private void Show(OwnAllianceBonuses? known)
    {
        StopObserving(bonuses);
        bonuses = known;
        ChooseOpenBonus();
        ObserveWhole(known, ChooseOpenBonus, deepObserve: false, instantlyCallWhenFilled: false);
    }

    private void ChooseOpenBonus()
    {
        var all = bonuses?.overview;
        openBonus = new[] { all?.recruitment, all?.philosophy, all?.metallurgy, all?.commerce }.FirstOrDefault(static bonus => bonus?.progress is { isAtMost: false });
    }
}
