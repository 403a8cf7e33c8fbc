/*
 * Gives the reports of a founded village and of a failed attempt their icon and title; both titles
 * fall back to another key when the source village is null.
 */
using DODezade.Scripts.DataManagementHelpers;

namespace DODezade.Generated.GraphQL;

public partial class SettlingReport
{
    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        iconIndex = ReportIconUtil.GetCorrectIndex(ReportIcon.VILLAGE_FOUNDED);
    }

    protected override string DescribeTitle(ReportTranslationInformation info)
    {
        // A village that is gone has no name to begin with.
        if (sourceVillage is not { } home)
            return "report_icon_22";
        // The name is written by way of the object that info already holds, so nameInfo must be
        // set before this runs.
        ExtractReportParticipantName(home, info.nameInfo!);
        return "village_settled";
    }
}

public partial class SettlingFailedReport
{
    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        iconIndex = ReportIconUtil.GetCorrectIndex(ReportIcon.VILLAGE_NOT_FOUNDED);
    }

    protected override string DescribeTitle(ReportTranslationInformation info)
    {
        // Leaves before nameInfo is touched, so this key must do without a name.
        if (sourceVillage is not { } home)
            return "report_icon_23";
        ExtractReportParticipantName(home, info.nameInfo!);
        return "village_not_settled";
    }
}
