using DODezade.UIComponents.Windows;

namespace DODezade.Scripts.UIComponents.Windows.Hero;

/// <summary>The window of the player's hero; its head tells how he is and where.</summary>
public sealed class HeroWindowController : DetailWindowController
{
    [ObservableValue] public OwnHero? hero { get; private set => Set(ref field, value); }

    [ObservableValue] public OwnPlayer? player { get; private set => Set(ref field, value); }

    protected override void OnCreated()
    {
        base.OnCreated();
        (hero, player) = (OwnHero.GetFromOwnPlayerHero(), OwnPlayer.Get());
    }
}
