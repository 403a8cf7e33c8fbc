using System.Globalization;
using DODezade.MainUI.SwipeableMenus;
using DODezade.UIComponents.Windows;

namespace Velmora.Screens.Map;

/// <summary>Which place the player looks at, whether there is a map at all, and where the top bar leaves room for what lies on it.</summary>
public sealed class MapOverlay : ViewModel
{
    private const float RulerHeight = 22;

    private (int X, int Y)? shown;

    [ObservableValue] public string position { get; private set => Set(ref field, value); } = "";

    [ObservableValue] public bool isLandComing { get; private set => Set(ref field, value); }

    [ObservableValue] public bool isLandMissing { get; private set => Set(ref field, value); }

    /// <summary>Where the top bar ends, open or not, below zero as offsets count.</summary>
    [ObservableValue] public float underBar { get; private set => Set(ref field, value); }

    [ObservableValue] public float rulerEnd { get; private set => Set(ref field, value); }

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
        var bar = ViewModel.GetInstanceOf<TopMenuController>()?.barHeight ?? 0;
        (underBar, rulerEnd) = (-bar, bar + RulerHeight);
        var cell = ViewModel.GetInstanceOf<MapCellInfoWindowController>()?.mapCellData is { } chosen
            ? (X: chosen.x, Y: chosen.y)
            : StageServiceProvider.Get<IMapPositionService>().GetCenterOfTheScreenCellPosition();
        if (cell == shown)
            return;
        shown = cell;
        position = string.Create(CultureInfo.CurrentCulture, $"{cell.X} | {cell.Y}").Replace('-', '−');
    }
}
