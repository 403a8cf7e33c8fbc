using System.Globalization;
using DODezade.Interfaces.Services;
using DODezade.Services;
using RADadedudev;

namespace Velmora.Screens.Map;

/// <summary>Where on the map the player is.</summary>
public sealed class MapOverlay : ViewModel
{
    private (int X, int Y)? shown;

    [ObservableValue] public string position { get; private set => Set(ref field, value); } = "";

    protected override void OnLateFrame()
    {
        var cell = StageServiceProvider.Get<IMapPositionService>().GetCenterOfTheScreenCellPosition();
        if (cell == shown)
            return;
        shown = cell;
        position = string.Create(CultureInfo.CurrentCulture, $"{cell.X} | {cell.Y}").Replace('-', '−');
    }
}
