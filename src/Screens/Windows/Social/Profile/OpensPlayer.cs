using Velmora.Framework;
using Velmora.Screens.Texts;

namespace Velmora.Screens.Social.Profile;

/// <summary>Lets a row or button lead to a player: <c>OpensPlayer.player="{row/player/id}"</c>.</summary>
public sealed class OpensPlayer : Behaviour
{
    /// <summary>His id; nothing opens below 1.</summary>
    [Stored] public int Player { get; set; }

    protected override void OnEnabled() => Sibling<IClickable>().Clicked += Open;

    protected override void OnDisabled()
    {
        if (TrySibling<IClickable>(out var control))
            control.Clicked -= Open;
    }

    private void Open()
    {
        if (Player > 0)
            LinkTargets.Open(DetailWindows.PlayerDetailsPopup, Player);
    }
}
