/*
 * Translates between the player's selection, the eleven unit counts of the REST API and the counts
 * that reports use, and logs failed requests. For a command, TransformToRestApiInput makes the set
 * of units, to which ComposeTroopsDataRequestObject adds the targets. No state is kept between
 * calls.
 */
using DODezade.UIComponents.Windows;
using DODezade.Utilities;
using RestAPI.Client;
using RestAPI.Model;
using Velmora.Rules;
using ScoutingTarget = DODezade.UIComponents.Windows.RallyPoint.ScoutingTarget;
using UnitsAmount = DODezade.Generated.GraphQL.UnitsAmount;

namespace DODezade.Scripts.DataManagementHelpers;

/// <summary>Chosen troops as commands want them.</summary>
public static class SendTroopsRestApiDataHelper
{
    public static UnitsSetWithHero TransformToRestApiInput(IReadOnlyCollection<SelectedTroopInfo> troops)
    {
        ArgumentNullException.ThrowIfNull(troops);
        // The counts are told apart by position alone, so tid 1 to 11 must stay in this order.
        return new(Of(1), Of(2), Of(3), Of(4), Of(5), Of(6), Of(7), Of(8), Of(9), Of(10), Of(11));

        // Entries that share a tid are taken together, widened to long first; an entry without
        // info matches no tid.
        int Of(int tid) => Amounts.Together(troops.Where(unit => unit.info?.tid == tid).Select(static unit => (long)unit.selectedAmount));
    }

    /// <summary>Troops of an answer as reports hold them; all are unknown without any.</summary>
    public static UnitsAmount TransformToUnitsAmount(UnitsSetWithHero? set) => set is null ? new() : new()
    {
        t1 = set.T1,
        t2 = set.T2,
        t3 = set.T3,
        t4 = set.T4,
        t5 = set.T5,
        t6 = set.T6,
        t7 = set.T7,
        t8 = set.T8,
        t9 = set.T9,
        t10 = set.T10,
        t11 = set.T11,
        // Losses are negative numbers.
        totalAmount = Amounts.Together(new[] { set.T1, set.T2, set.T3, set.T4, set.T5, set.T6, set.T7, set.T8, set.T9, set.T10, set.T11 }.Select(static amount => Math.Abs((long)amount))),
    };

    public static TroopsDataRequest ComposeTroopsDataRequestObject(UnitsSetWithHero unitsSetWithHero, ScoutingTarget scoutingTarget, int catapultTarget1, int catapultTarget2)
    {
        ArgumentNullException.ThrowIfNull(unitsSetWithHero);
        var set = unitsSetWithHero;
        // A missing scouting target goes out as null, whereas catapult targets are passed on as
        // they are, even 0 for none.
        return new(
            set.T1, set.T2, set.T3, set.T4, set.T5, set.T6, set.T7, set.T8, set.T9, set.T10, set.T11,
            scoutingTarget == ScoutingTarget.NoSelection ? null : (int)scoutingTarget, catapultTarget1, catapultTarget2);
    }

    internal static string MessageOf(ApiException exception) => Failures.Sentence(exception);

    /// <summary>
    /// For a refusal by the server the message inside a StandardError comes first; the exception's
    /// own steps in when the content is of another type or has no message.
    /// </summary>
    internal static void LogFailure(Exception exception, string context) => LogsHelper.Log(
        exception is ApiException refusal
            ? $"Encountered a server error during the send troops request:\n{(refusal.ErrorContent as StandardError)?.Message ?? refusal.Message}"
            : $"Encountered an error:\n{exception.Message}",
        context);
}
