namespace DODezade.Enums;

/// <summary>The pages inside the page of the rally point that shows the troops.</summary>
public enum TroopsOverviewPageState
{
    MainPage = 0,
    TroopsDetail = 1,
    MergeTroops = 2,
    EditMergeTroops = 3,
    AdvancedJoinedDetails = 4,
}
