/*
 * Turns an alliance event into a translated sentence. Of looks up the event's kind in a table that
 * gives a text key and a list of gaps, runs the function of each gap on the event, and hands the
 * results to the translation. Players, alliances and coordinates are filled in as inline markers
 * in double braces or as inlineable names, not as finished links. The tables are built once and
 * hold no event data, so all events share them. The event must have its typeEnum and statTypeEnum
 * set before Of is called.
 */
using System.Globalization;
using DODezade.Enums;
using DODezade.Generated.GraphQL;
using Velmora.Framework;

namespace Velmora.Game.Model;

/// <summary>The sentence for each kind of alliance event, and what stands in its gaps.</summary>
internal static class AllianceEventSentence
{
    /// <summary>
    /// These lists are shared by the kinds whose texts use the same gap names. Changing a name here
    /// affects each sentence that uses the list.
    /// </summary>
    private static readonly Gap[] onePlayer = [new("NAME", Player1)];
    private static readonly Gap[] twoPlayers = [new("NAME1", Player1), new("NAME2", Player2)];
    /// <summary>
    /// Static fields are initialised from top to bottom. The lists this one spreads must stand
    /// above it, and all lists must stand above the table of sentences; otherwise they would still
    /// be null here.
    /// </summary>
    private static readonly Gap[] twoPlayersAndPlace = [.. twoPlayers, new("COORDS", Coordinates)];
    private static readonly Gap[] artefactAndPlayers = [new("ARTEFACTNAME", Artefact), .. twoPlayers];
    private static readonly Gap[] twoAlliances = [new("NAME1", Alliance1), new("NAME2", Alliance2)];
    /// <summary>
    /// The only gap is called NAME, as with onePlayer, but it takes the event's second alliance,
    /// not the first.
    /// </summary>
    private static readonly Gap[] secondAlliance = [new("NAME", Alliance2)];

    /// <summary>
    /// Keys stand without the prefix "allianz.", which Of adds. Gap names belong to the single
    /// text: the first player is NAME in one, SPIELER or PLAYER in others. A new kind of event
    /// needs an entry here, or it is shown as the generic error.
    /// </summary>
    private static readonly Dictionary<AllianceEventType, (string Key, Gap[] Gaps)> sentences = new()
    {
        [AllianceEventType.AllyPlayerInvited] = ("x_hat_y_in_allianz_eingeladen", twoPlayers),
        [AllianceEventType.AllyPlayerLeft] = ("x_hat_allianz_verlassen", onePlayer),
        [AllianceEventType.AllyPlayerJoined] = ("x_ist_eingetreten", onePlayer),
        [AllianceEventType.AllyPlayerInvitationWithdrawn] = ("x_hat_einladung_an_y_zurueckge", twoPlayers),
        [AllianceEventType.PactConfederacyOffer] = ("x_hat_y_buendniss_angeboten", twoAlliances),
        [AllianceEventType.PactNapOffer] = ("x_hat_y_nap_angeboten", twoAlliances),
        [AllianceEventType.PactWarDeclaration] = ("x_hat_y_krieg", twoAlliances),
        [AllianceEventType.PactWarDeclarationWithdrawn] = ("x_hat_y_krieg_zurueck", twoAlliances),
        [AllianceEventType.PactWarDeclaredOver] = ("x_hat_y_krieg_ende", twoAlliances),
        [AllianceEventType.PactWar] = ("krieg_angenommen", twoAlliances),
        [AllianceEventType.PactNap] = ("nap_angenommen", twoAlliances),
        [AllianceEventType.PactConfederacy] = ("buendniss_geschlossen", twoAlliances),
        [AllianceEventType.PactNapOver] = ("nap_gekuendigt", twoAlliances),
        [AllianceEventType.PactConfederacyOver] = ("buendniss_gekuendigt", twoAlliances),
        [AllianceEventType.MemberVillageFounded] = ("user_build_new_village", onePlayer),
        [AllianceEventType.MemberVillageConquered] = ("user_conquered_village", twoPlayers),
        [AllianceEventType.MemberVillageWasConquered] = ("user_lost_village", twoPlayers),
        [AllianceEventType.MemberArtifactConquered] = ("artifact_conquered", twoPlayers),
        [AllianceEventType.MemberArtifactWasConquered] = ("artifact_lost", twoPlayers),
        [AllianceEventType.MemberWwVillageConquered] = ("ww_village_conquered", twoPlayers),
        [AllianceEventType.MemberWwVillageWasConquered] = ("ww_village_lost", twoPlayers),
        [AllianceEventType.AllianceWonTop10Medal] = ("ally_get_top10_medal", [new("ALLY", Winner)]),
        [AllianceEventType.PlayerWonTop10Medal] = ("user_get_top10_medal", [new("SPIELER", Player1)]),
        [AllianceEventType.AllyPlayerKickedBy] = ("user_was_kicked_by", [new("PLAYER", Player1), new("KICKER", Player2)]),
        [AllianceEventType.MemberVillageConqueredAt] = ("user_conquered_village_at", twoPlayersAndPlace),
        [AllianceEventType.MemberWwVillageConqueredAt] = ("ww_village_conquered_at", twoPlayersAndPlace),
        [AllianceEventType.MemberVillageWasConqueredAt] = ("user_lost_village_at", twoPlayersAndPlace),
        [AllianceEventType.MemberWwVillageWasConqueredAt] = ("ww_village_lost_at", twoPlayersAndPlace),
        [AllianceEventType.MemberVillageFoundedAt] = ("user_build_new_village_at", [.. onePlayer, new("COORDS", Coordinates)]),
        [AllianceEventType.AllianceWonTop10MedalIn] = ("alliance_won_top10_medal_in", [new("ALLIANCE", Winner), new("PLACE", Place), new("TYPE", ListTitle)]),
        [AllianceEventType.PlayerWonTop10MedalIn] = ("player_won_top10_medal_in", [new("PLAYER", Player1), new("PLACE", Place), new("TYPE", ListTitle)]),
        [AllianceEventType.MemberArtifactConqueredByFrom] = ("artifact_conquered_by_from", artefactAndPlayers),
        [AllianceEventType.MemberArtifactWasConqueredFromBy] = ("artifact_lost_by_to", artefactAndPlayers),
        [AllianceEventType.PactConfederacyWithdrawn] = ("confederacy_offer_withdrawn", twoAlliances),
        [AllianceEventType.PactConfederacyRejected] = ("confederacy_offer_rejected", twoAlliances),
        [AllianceEventType.PactUnionLeave] = ("confederacy_leave", secondAlliance),
        [AllianceEventType.PactUnionInviteProposed] = ("confederacy_invite_proposed", twoAlliances),
        [AllianceEventType.PactUnionInviteReject] = ("confederacy_proposal_reject", twoAlliances),
        [AllianceEventType.PactUnionInviteWithdraw] = ("confederacy_invite_withdraw", twoAlliances),
        [AllianceEventType.PactUnionInviteAllAgreed] = ("confederacy_invite_all_agreed", twoAlliances),
        [AllianceEventType.PactUnionInviteRefused] = ("confederacy_offer_refused", secondAlliance),
        [AllianceEventType.PactUnionInviteAccepted] = ("confederacy_offer_accepted", secondAlliance),
        [AllianceEventType.PactUnionInviteRevoke] = ("confederacy_offer_revoke", twoAlliances),
        [AllianceEventType.PactUnionKicked] = ("confederacy_kicked", secondAlliance),
    };

    /// <summary>
    /// Only the gaps of the kind that was found are filled, so a field that other kinds need may be
    /// missing. Gap names must differ within one sentence, because ToDictionary throws on a
    /// duplicate key.
    /// </summary>
    public static string Of(AllianceEvent happened) => sentences.TryGetValue(happened.typeEnum, out var sentence)
        ? Translate.DoTranslate("allianz." + sentence.Key, sentence.Gaps.ToDictionary(gap => gap.Name, gap => gap.Fill(happened)))
        : Translate.DoTranslate("genericError");

    /// <summary>
    /// Null when the event names no such player; the gap is then handed over with a null value.
    /// </summary>
    private static string? Player1(AllianceEvent happened) => happened.player1?.GetInlineableName();

    private static string? Player2(AllianceEvent happened) => happened.player2?.GetInlineableName();

    /// <summary>
    /// Unlike a missing player, a missing alliance doesn't give null here but a marker without an
    /// id.
    /// </summary>
    private static string? Alliance1(AllianceEvent happened) => Link(happened.alliance1);

    private static string? Alliance2(AllianceEvent happened) => Link(happened.alliance2);

    /// <summary>
    /// The medal sentences make no sense without the alliance, so here a missing one throws instead
    /// of leaving an empty marker. The exception passes through Of to its caller.
    /// </summary>
    private static string? Winner(AllianceEvent happened) =>
        Link(happened.alliance1 ?? throw new InvalidOperationException($"Event {happened.objectId} doesn't say which alliance won a medal."));

    /// <summary>
    /// In an interpolated string four braces give two, and the fifth closes the inserted value. The
    /// result is {{Coordinates|n}}, where n is the map id. A missing x or y counts as 0.
    /// </summary>
    private static string? Coordinates(AllianceEvent happened) => FormattableString.Invariant(
        $"{{{{Coordinates|{MapIdUtility.CoordinatesToId((happened.x ?? 0, happened.y ?? 0))}}}}}");

    private static string? Place(AllianceEvent happened) => happened.statPlace?.ToString(CultureInfo.InvariantCulture);

    /// <summary>
    /// Reads the enum, not the raw number, so the event must convert statType first. Without a type
    /// the gap shows the generic error text, while the rest of the sentence stays.
    /// </summary>
    private static string? ListTitle(AllianceEvent happened) => happened.statTypeEnum?.GetTranslatedName() ?? Translate.DoTranslate("genericError");

    /// <summary>
    /// The name goes through PlayerMadeText.Literal because it ends up in a text in which double
    /// braces have a meaning.
    /// </summary>
    private static string? Artefact(AllianceEvent happened) => PlayerMadeText.Literal(happened.artifactName);

    /// <summary>
    /// Id 12 gives {{AllianceLink|12}}; no alliance gives {{AllianceLink|}}.
    /// </summary>
    private static string Link(Alliance? alliance) => FormattableString.Invariant($"{{{{AllianceLink|{alliance?.id}}}}}");

    /// <summary>
    /// Fill is a function and not a value, so that one static gap serves any event: the text is
    /// only made when Of passes the event in.
    /// </summary>
    private readonly record struct Gap(string Name, Func<AllianceEvent, string?> Fill);
}
