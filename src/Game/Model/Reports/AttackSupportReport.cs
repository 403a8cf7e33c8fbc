/*
 * Prepares a shareable report with the server's icon, the outcome for the attacker and a title
 * that names only the defender.
 */
using DODezade.Scripts.DataManagementHelpers;

namespace DODezade.Generated.GraphQL;

public partial class AttackSupportReport : IShareableReportInterface
{
    [ObservableValue] public bool attackerDidWin { get; set => Set(ref field, value); } = true;

    public string? AuthKey => authKey;

    public int Id => id;

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        iconIndex = icon;
        attackerDidWin = TroopInBattle.DidWin(attackerTroop, defenderTroop);
    }

    protected override string DescribeTitle(ReportTranslationInformation info)
    {
        // The base callback has created nameInfo before it calls this; a missing defender throws
        // in Sent.
        ExtractReportParticipantName(Sent(defender), info.nameInfo!);
        return "unterstuetzung_wurde_angegriffen";
    }
}
