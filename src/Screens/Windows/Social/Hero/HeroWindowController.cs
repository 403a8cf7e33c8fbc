using DODezade.UIComponents.Windows;
using Velmora.Screens.Main;

namespace DODezade.Scripts.UIComponents.Windows.Hero;

/// <summary>The window of the player's hero; its head tells how he is and where.</summary>
public sealed class HeroWindowController : DetailWindowController
{
    [ObservableValue] public OwnHero? hero { get; private set => Set(ref field, value); }

    [ObservableValue] public OwnPlayer? player { get; private set => Set(ref field, value); }

    /// <summary>Where the world is over, neither points nor adventures wait for him.</summary>
    [ObservableValue] public WorldEndController? worldEnd { get; private set => Set(ref field, value); }

    protected override void OnCreated()
    {
        base.OnCreated();
        (hero, player) = (OwnHero.GetFromOwnPlayerHero(), OwnPlayer.Get());
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        worldEnd = GetInstanceOf<WorldEndController>();
    }
}
