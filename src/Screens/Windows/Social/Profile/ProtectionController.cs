namespace Velmora.Screens.Social;

/// <summary>How long nobody can attack a player, wherever one might want to.</summary>
public sealed class ProtectionController : InjectableViewModel
{
    private Player? player;

    [ObservableValue, InjectableValue]
    public int playerId
    {
        get;
        set
        {
            if (Set(ref field, value))
                OnInjectedValueChanged();
        }
    }

    /// <summary>Server time; 0 for a player who isn't protected.</summary>
    [ObservableValue] public int until { get; private set => Set(ref field, value); }

    public override void OnInjectedValueChanged()
    {
        StopObserving(player);
        until = 0;
        player = playerId > 0 ? Player.Get(playerId) : null;
        ObserveWhole(player, Look, instantlyCallWhenFilled: true);
    }

    private void Look() => until = player is { IsProtected: true, noobProtection: { } end } ? end : 0;
}
