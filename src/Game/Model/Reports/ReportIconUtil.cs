using DODezade.Generated.GraphQL;

namespace DODezade.Utilities;

/// <summary>The server counts the icons of reports in two ways. Pictures and commands have this one.</summary>
public static class ReportIconUtil
{
    public static int GetCorrectIndex(ReportIcon reportIcon) => reportIcon switch
    {
        ReportIcon.VILLAGE_FOUNDED => 22,
        ReportIcon.VILLAGE_NOT_FOUNDED => 23,
        ReportIcon.GREETING => 24,
        > ReportIcon.REINFORCEMENT => (int)reportIcon + 1,
        _ => (int)reportIcon - 1,
    };
}
