/*
 * Takes the icon and the brought resources of a trade report from each answer, and names both ends
 * of the trade for its title.
 */
using DODezade.Scripts.DataManagementHelpers;

namespace DODezade.Generated.GraphQL;

public partial class TraderArrivedReport
{
    [ObservableValue] public ResourceAmounts? resourceAmounts { get; set => Set(ref field, value); }

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        iconIndex = icon;
        resourceAmounts = new(broughtResources);
    }

    protected override string DescribeTitle(ReportTranslationInformation info)
    {
        // The origin belongs to name1Info, the destination to name2Info; swapping them would turn
        // the title around.
        ExtractReportParticipantName(Sent(from), info.name1Info!);
        ExtractReportParticipantName(Sent(to), info.name2Info!);
        return "beliefert";
    }
}
