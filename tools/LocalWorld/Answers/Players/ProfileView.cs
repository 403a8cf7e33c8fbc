/*
 * Describes a player's profile in relation to the viewer, and the rights given to sitters.
 * `ProfileView` draws on two profiles: that of the shown player for what he says about himself,
 * and the viewer's for notes and ignored players. The sitter views translate a list of right names
 * into flags, under two sets of member names.
 */
using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Answers;

/// <summary>What a player tells about himself, and how he stands to whoever asks.</summary>
internal sealed class ProfileView(Viewer viewer, Player player)
{
    private readonly bool isOwn = player == viewer.Player;
    /// <summary>
    /// The profile of whoever asks, not of the player shown. Mixing them up would show one player's
    /// private notes to another.
    /// </summary>
    private readonly PlayerProfile own = viewer.Player.Profile;

    public IEnumerable<MedalGameworldView> medalsGameworld => player.Medals.Select(static medal => new MedalGameworldView(medal));
    public bool ownProfile => isOwn;
    public bool allowEdit => isOwn;
    public string? gender => player.Profile.Gender;
    public string location => Wire.Encode(player.Profile.Location);
    /// <summary>
    /// The note the viewer keeps about this player, found by the player's id; empty if he has none.
    /// </summary>
    public string personalNote => Wire.Encode(own.Notes.GetValueOrDefault(player.Id, ""));
    public string language => "en";
    public IEnumerable<string> additionalLanguages => player.Profile.Languages;
    public bool showCountryFlag => player.Profile.ShowsFlag;

    /// <summary>None: nobody has said from where he plays.</summary>
    public CountryFlagView? countryFlag => null;

    /// <summary>
    /// Reads the first two texts by index, so a profile must hold at least two, even if they are
    /// empty.
    /// </summary>
    public DescriptionView descriptionPlain => new(Wire.Encode(player.Profile.Texts[0]), Wire.Encode(player.Profile.Texts[1]));
    public DescriptionView descriptionHtml => descriptionPlain;
    public bool interactionPossible => !isOwn;
    /// <summary>
    /// About the viewer's list, and true from the moment the count equals the limit.
    /// </summary>
    public bool ignoredListIsFull => own.Ignored.Count >= PlayerProfile.MostIgnored;
    public bool allowedToIgnore => !isOwn;
    public bool isPlayerIgnoring => own.Ignored.Contains(player.Id);
    /// <summary>
    /// True if the viewer's own alliance has an invitation out to this player; false if the viewer
    /// has no alliance.
    /// </summary>
    public bool isPlayerInvited => viewer.World.AllianceOf(viewer.Player)?.Invitations.Exists(invitation => invitation.PlayerId == player.Id) == true;
    /// <summary>
    /// The pattern first demands that the player has an alliance. Comparing the two ids alone would
    /// make allies of two players who both have none.
    /// </summary>
    public bool isAllianceMember => player.AllianceId is { } alliance && alliance == viewer.Player.AllianceId;
    /// <summary>
    /// The age of the world, so the same for every player.
    /// </summary>
    public int daysPlaying => viewer.World.Age;
}

internal sealed record CountryFlagView(string language, string languageName);

internal sealed record DescriptionView(string description1, string description2);

internal sealed record FavouriteTabView(string? key);

internal sealed class ResidenceView(Village village)
{
    public bool isAllowedLoyaltyDecrease => village.AllowsLoyaltyDecrease;
}

/// <summary>Somebody who may play for another.</summary>
internal sealed class SitterView(Viewer viewer, Sitting sitting, int playerId)
{
    public int sittingId => sitting.Id;
    /// <summary>
    /// The id is the sitter's or the account owner's, depending on which list made this view; it
    /// must belong to an existing player.
    /// </summary>
    public PlayerView player => new(viewer, viewer.World.FindPlayer(playerId)!);
    public SitterPermissionsView permissions => new(sitting.Rights);
    public AccessRightsView sitterPermissions => new(sitting.Rights);
}

/// <summary>
/// A right is granted if its exact name is in the list, upper and lower case included; a name that
/// is absent means false.
/// </summary>
internal sealed class SitterPermissionsView(List<string> rights)
{
    public bool sendRaids => rights.Contains("sendRaids");
    public bool sendReinforcements => rights.Contains("sendReinforcements");
    public bool sendResources => rights.Contains("sendResources");
    public bool buyAndSpendGold => rights.Contains("buyAndSpendGold");
    public bool readAndSendMessages => rights.Contains("readAndSendMessages");
    public bool deleteMessagesAndReports => rights.Contains("deleteMessagesAndReports");
    public bool contributeResources => rights.Contains("contributeResources");
}

/// <summary>The same rights by their other names.</summary>
internal sealed class AccessRightsView(List<string> rights)
{
    public bool sendRaids => rights.Contains("sendRaids");
    /// <summary>
    /// The text must stay the stored name, with its final s, though the member has none. The same
    /// goes for the other members here whose names differ from their texts.
    /// </summary>
    public bool sendReinforcement => rights.Contains("sendReinforcements");
    public bool sendResources => rights.Contains("sendResources");
    public bool buySpendGold => rights.Contains("buyAndSpendGold");
    public bool readWriteMessages => rights.Contains("readAndSendMessages");
    public bool deleteReportsMessages => rights.Contains("deleteMessagesAndReports");
    public bool donateResources => rights.Contains("contributeResources");
}
