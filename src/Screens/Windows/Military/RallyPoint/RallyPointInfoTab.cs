using DODezade.UIComponents.Windows.GoldClub;

namespace DODezade.UIComponents.Windows.RallyPoint;

/// <summary>Whether the troops of the capital slip away before an attack.</summary>
public class RallyPointInfoTab : ViewModel
{
    [ObservableValue] public OwnPlayer? player { get; private set => Set(ref field, value); }

    /// <summary>In gold, each time that they leave.</summary>
    [ObservableValue] public int price => BootstrapData.Get().goldActionPrices?.troopsEscape ?? 0;

    [UICallable]
    public async Promise ToggleTroopEvasion()
    {
        var features = OwnPlayer.Get().goldFeatures!;
        var isActive = !features.troopEvasion;
        if (isActive && !MaySwitchOn(features))
        {
            // The switch has moved already.
            features.NotifyObservers(nameof(features.troopEvasion));
            return;
        }

        features.troopEvasion = isActive;
        try
        {
            await StageServiceProvider.Get<IRestApiService>().TroopApi.TroopUpdateTroopEvasion(new(isActive));
        }
        catch (Exception)
        {
            features.troopEvasion = !isActive;
            throw;
        }

        OwnPlayer.Get().Update((int)OwnPlayer.Query.GoldFeatures);
    }

    private static bool MaySwitchOn(PlayerGoldFeatures features)
    {
        if (!features.goldClub)
            Opener.ShowGoldClubPopup(GoldClubFeature.EvasionInCapital);
        // It costs gold each time that they leave.
        return features.goldClub && SitterRights.Allow(OwnPlayer.PermissionMask.BuySpendGold);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        player = OwnPlayer.Get();
    }
}
