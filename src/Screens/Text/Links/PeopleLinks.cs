/*
 * Turns the ids of players and alliances into tappable names. Each filter writes what the client
 * already holds and, if that is not enough, lets Ask fetch the rest, after which the base class
 * runs GetOutputString again.
 */
using Velmora.Framework;
using Velmora.Screens.Texts;

namespace DODezade.RADadedudevExtensions.TextFilters;

public sealed class TextFilterPlayerLink() : TextFilterIdLink(93, "PlayerLink", "Game/Player link", "filters_player_not_found")
{
    /// <summary>Whoever has a negative id is none that could be looked at.</summary>
    protected override bool CanOpen => inputId > 0;

    protected override string? GetOutputString(int id)
    {
        if (id == 0)
            return null;
        // The player's own name is at hand, so it is never asked for.
        var own = OwnPlayer.GetNoFetch();
        if (own.id == id)
            return PlayerMadeText.Literal(own.nameDecoded);
        var player = Player.GetNoFetch(id, Player.Query.Stub);
        // A negative id still gets its name from what is known, but the server isn't asked.
        if (id > 0)
            Ask(player, (int)Player.Query.Stub, () => Player.PromiseGet(id, Player.Query.Stub, forceFetch: false));
        return PlayerMadeText.Literal(player.nameDecoded);
    }

    protected override void ClickBehaviour() => LinkTargets.Open(DetailWindows.PlayerDetailsPopup, inputId);
}

/// <summary>By its short name.</summary>
public sealed class TextFilterAllianceLink() : TextFilterIdLink(94, "AllianceLink", "Game/Alliance link", "filters_alliance_not_found")
{
    public override string OutputWhenNull => "-";

    protected override string? GetOutputString(int id)
    {
        if (id < 1)
            return null;
        var alliance = Alliance.GetNoFetch(id, Alliance.Query.Stub);
        Ask(alliance, (int)Alliance.Query.Stub, () => Alliance.PromiseGet(id, Alliance.Query.Stub, forceFetch: false));
        return PlayerMadeText.Literal(alliance.tagDecoded);
    }

    /// <summary>
    /// The window gets the alliance itself, looked up at the tap, where the player's window gets
    /// only the id.
    /// </summary>
    protected override void ClickBehaviour() => LinkTargets.Open(DetailWindows.OtherAlliancePopup, Alliance.GetNoFetch(inputId, Alliance.Query.Stub));
}
