/*
 * Turns the animals into amounts of the Nature tribe, for a report with a fixed icon and a title
 * without names.
 */
using DODezade.Scripts.DataManagementHelpers;

namespace DODezade.Generated.GraphQL;

public partial class AnimalsInCageReport
{
    [ObservableValue] public TroopAmounts? amounts { get; set => Set(ref field, value); }

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        iconIndex = ReportIconUtil.GetCorrectIndex(ReportIcon.ANIMALS_IN_CAGE);
        // Zero counts are to stay, while hero and unknown units are left out.
        amounts = new(animals, (int)OwnPlayer.TribeId.Nature, filterZero: false, includeHero: false, allowUnknown: false);
    }

    protected override string DescribeTitle(ReportTranslationInformation info) => "report_icon_20";
}
