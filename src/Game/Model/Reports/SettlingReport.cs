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
        if (sourceVillage is { } home)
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
        if (sourceVillage is { } home)
            ExtractReportParticipantName(home, info.nameInfo!);
        return "village_not_settled";
    }
}
