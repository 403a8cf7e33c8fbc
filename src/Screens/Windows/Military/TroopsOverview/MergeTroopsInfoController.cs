namespace DODezade.UIComponents.Windows.RallyPoint;

/// <summary>Who can become part of a village, and for what.</summary>
public class MergeTroopsInfoController : DetailWindowController
{
    /// <summary>A day.</summary>
    [ObservableValue] public int goldLimit => BootstrapData.Get().serverSupportedFeatures?.mergingTroops?.goldLimit ?? 0;
}
