/*
 * Gives a greeting report its fixed icon and a title naming attacker and defender; if either is
 * missing, NameBoth throws.
 */
using DODezade.Scripts.DataManagementHelpers;

namespace DODezade.Generated.GraphQL;

public partial class GreetingReport
{
    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        iconIndex = ReportIconUtil.GetCorrectIndex(ReportIcon.GREETING);
    }

    protected override string DescribeTitle(ReportTranslationInformation info)
    {
        NameBoth(info, attacker, defender);
        return "besucht";
    }
}
