using Velmora.Screens.Windows;

namespace DODezade.UIComponents.Windows.RallyPoint;

/// <summary>The window of the rally point: who moves, and who shall.</summary>
public class RallyPointWindowController : BuildingDetailWindowController
{
    public enum RallyPointTabs
    {
        Upgrade = 0,
        Overview = 1,
        SendTroops = 2,
        RaidList = 3,
        Info = 4,
    }

    /// <summary>Who came to send troops and doesn't goes back to where he was: the map, a report.</summary>
    [UICallable]
    public void Close()
    {
        var goBack = currentWindowTab == (int)RallyPointTabs.SendTroops ? Node.GetInChildren<SendTroopsMainController>().FirstOrDefault()?.goBack : null;
        Hide();
        goBack?.Invoke();
    }

    [WindowSample(DetailWindows.RallyPoint)]
    private static void ShowSample() => BuildingWindowSamples.Show(Building.TypeId.RallyPoint);
}
