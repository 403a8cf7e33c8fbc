/*
 * Takes the server's icon number unchanged and names sender and defender in the title; NameBoth
 * throws without either.
 */
using DODezade.Scripts.DataManagementHelpers;

namespace DODezade.Generated.GraphQL;

public partial class ReinforcementReport
{
    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        iconIndex = icon;
    }

    protected override string DescribeTitle(ReportTranslationInformation info)
    {
        NameBoth(info, sender, defender);
        return "unterstuetzt";
    }
}
