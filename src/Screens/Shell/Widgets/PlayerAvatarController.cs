namespace DODezade.UIComponents;

/// <summary>Knows a player by his id, with the face of his hero.</summary>
public sealed class PlayerAvatarController : InjectableViewModel
{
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

    [ObservableValue] public Player? player { get; private set => Set(ref field, value); }

    public override void OnInjectedValueChanged() => player = playerId > 0 ? Player.Get(playerId, Player.Query.StubWithHeroPortrait) : null;
}
