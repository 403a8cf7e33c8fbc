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
        if (isActive && !features.goldClub)
        {
            Opener.ShowGoldClubPopup(GoldClubFeature.EvasionInCapital);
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

    protected override void OnEnabled()
    {
        base.OnEnabled();
        player = OwnPlayer.Get();
    }
}
