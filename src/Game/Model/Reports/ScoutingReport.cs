/*
 * Derives the icon, the outcome and the scouted amounts of a scouting report from each answer, and
 * names both sides for its title.
 */
using DODezade.Scripts.DataManagementHelpers;

namespace DODezade.Generated.GraphQL;

public partial class ScoutingReport : IShareableReportInterface
{
    private const int AllScoutsLost = 17;
    private const int AllScoutsDefeated = 18;

    [ObservableValue] public bool attackerDidWin { get; set => Set(ref field, value); } = true;

    [ObservableValue] public ResourceAmounts? resourceAmounts { get; set => Set(ref field, value); }

    public string? AuthKey => authKey;

    public int Id => id;

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        iconIndex = icon;
        // The outcome is read from the icon alone: 17 and 18 count as a defeat, any other number,
        // say 16, as a win.
        attackerDidWin = icon is not (AllScoutsLost or AllScoutsDefeated);
        resourceAmounts = new(scoutedResources);
    }

    protected override string DescribeTitle(ReportTranslationInformation info)
    {
        NameBoth(info, attacker, defender);
        return "spaeht_aus";
    }
}
