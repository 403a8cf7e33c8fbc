using System.Globalization;
using DODezade.UIComponents.Windows;

namespace Velmora.Screens.Map;

/// <summary>Which place the player looks at, and whether there is a map at all.</summary>
public sealed class MapOverlay : ViewModel
{
    private (int X, int Y)? shown;

    [ObservableValue] public string position { get; private set => Set(ref field, value); } = "";

    [ObservableValue] public bool isLandComing { get; private set => Set(ref field, value); }

    [ObservableValue] public bool isLandMissing { get; private set => Set(ref field, value); }

    private static IMapCellDataFetcherService Land => StageServiceProvider.Get<IMapCellDataFetcherService>();

    [UICallable]
    public void FetchLand() => Land.InitAfterLogin();

    protected override void OnEnabled()
    {
        base.OnEnabled();
        // It may have failed long ago, when nobody needed it yet.
        if (Land.State == MapFileState.Failed)
            FetchLand();
    }

    protected override void OnLateFrame()
    {
        (isLandComing, isLandMissing) = (Land.State == MapFileState.Coming, Land.State == MapFileState.Failed);
        var cell = ViewModel.GetInstanceOf<MapCellInfoWindowController>()?.mapCellData is { } chosen
            ? (X: chosen.x, Y: chosen.y)
            : StageServiceProvider.Get<IMapPositionService>().GetCenterOfTheScreenCellPosition();
        if (cell == shown)
            return;
        shown = cell;
        position = string.Create(CultureInfo.CurrentCulture, $"{cell.X} | {cell.Y}").Replace('-', '−');
    }
}
