/*
 * Passes the dealings between alliances, their relations and unions, on to World.Diplomacy. Own
 * finds the player's alliance and checks his right to diplomacy, Other finds the alliance that the
 * command names, and both refuse instead of returning null. Weightier steps about unions come in
 * two steps, where the first only describes what the second will do.
 */
using System.Globalization;
using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Commands;

internal static class DiplomacyCommands
{
    public static void AddTo(CommandTable table)
    {
        table.On("POST alliance/diplomacy/send-offer", call => call.World.Diplomacy.Offer(Own(call), Other(call), (RelationKind)call.Int("type")));
        table.On("POST alliance/diplomacy/offer/accept", call => call.World.Diplomacy.Answer(Own(call), Other(call), accepts: true));
        table.On("POST alliance/diplomacy/offer/reject", call => call.World.Diplomacy.Answer(Own(call), Other(call), accepts: false));
        table.On("POST alliance/diplomacy/break-relation", call => call.World.Diplomacy.Break(Own(call), Other(call)));
        table.On("POST alliance/diplomacy/union/accept-proposal", call => call.World.Diplomacy.AnswerUnion(Own(call), UnionOf(call), accepts: true));
        table.On("POST alliance/diplomacy/union/refuse-proposal", call => call.World.Diplomacy.AnswerUnion(Own(call), UnionOf(call), accepts: false));
        table.On("POST alliance/diplomacy/union/approve-proposal", call => call.World.Diplomacy.Approve(Own(call), Other(call)));
        table.On("POST alliance/diplomacy/union/revoke-proposal", call => call.World.Diplomacy.Revoke(Own(call), Other(call)));
        // The offer shows the alliance to be invited and the present members of the player's
        // union; without a union the list is empty. Own also makes this first step refuse players
        // without the right.
        table.InTwoSteps("alliance/diplomacy/union/offer-confederacy", call => new
        {
            alliance = Describe(Other(call)),
            members = call.World.Diplomacy.UnionOf(Own(call))?.Members.Select(id => Describe(Find(call, id))) ?? [],
        }, call => call.World.Diplomacy.Propose(Own(call), Other(call), isKick: false));
        table.InTwoSteps("alliance/diplomacy/union/kick-union-member", call => new { alliance = Describe(Other(call)) },
            call => call.World.Diplomacy.Propose(Own(call), Other(call), isKick: true));
        // Calls the same Approve as approve-proposal above, but shows the alliance concerned
        // first.
        table.InTwoSteps("alliance/diplomacy/union/approve-kick-request", call => new { alliance = Describe(Other(call)) },
            call => call.World.Diplomacy.Approve(Own(call), Other(call)));
        table.InTwoSteps("alliance/diplomacy/union/leave-union", _ => new { recallInHours = Diplomacy.RecallInHours },
            call => call.World.Diplomacy.LeaveUnion(Own(call)));
    }

    /// <summary>
    /// Both refusals come from here, so handlers that start with Own need no check of their own.
    /// </summary>
    private static Alliance Own(Call call)
    {
        var alliance = call.World.AllianceOf(call.Player) ?? throw new RefusedException("You have no alliance.");
        alliance.Check(call.Player, AllianceRights.Diplomacy);
        return alliance;
    }

    /// <summary>
    /// An "allianceId" left out is looked up as 0.
    /// </summary>
    private static Alliance Other(Call call) => Find(call, call.Int("allianceId"));

    private static Alliance Find(Call call, int id) => call.World.State.Alliances.Find(alliance => alliance.Id == id)
        ?? throw new RefusedException("No alliance has this number.");

    /// <summary>
    /// The short form in which the offers above show an alliance.
    /// </summary>
    private static object Describe(Alliance alliance) => new { id = alliance.Id, tag = alliance.Tag, name = alliance.Name };

    /// <summary>
    /// The union's id comes as text, unlike that of an alliance. Anything but plain digits becomes
    /// 0, and the answer is left to AnswerUnion.
    /// </summary>
    private static int UnionOf(Call call) => int.TryParse(call.Text("unionId"), NumberStyles.None, CultureInfo.InvariantCulture, out var id) ? id : 0;
}
