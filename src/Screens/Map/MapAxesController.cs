using DODezade.MainUI;

namespace DODezade.Map;

/// <summary>Which coordinates stand along the edges of the screen, and where.</summary>
public sealed class MapAxesController : ViewModel
{
    /// <summary>With more cells than this side by side, only every fifth has a label.</summary>
    [Stored] public int zoomedMiddleVisibleCells { get; set; } = 15;

    /// <summary>And from here on every tenth.</summary>
    [Stored] public int zoomedOutVisibleCells { get; set; } = 22;

    /// <summary>The width of the screen in cells.</summary>
    [ObservableValue] public float cameraVisibleX { get; private set => Set(ref field, value); } = 2;

    [ObservableValue] public int visibleCellsHorizontal { get; private set => Set(ref field, value); }

    [ObservableValue] public int visibleCellsVertical { get; private set => Set(ref field, value); }

    /// <summary>In steps of <see cref="cellMultiply"/>, like the one below.</summary>
    [ObservableValue] public int firstCellHorizontal { get; private set => Set(ref field, value); }

    [ObservableValue] public int firstCellVertical { get; private set => Set(ref field, value); }

    /// <summary>From label to label.</summary>
    [ObservableValue] public int cellMultiply { get; private set => Set(ref field, value); }

    [ObservableValue] public float axisScaling { get; private set => Set(ref field, value); }

    /// <summary>How far the first label lies outside the screen, in cells.</summary>
    [ObservableValue] public float firstFractionX { get; private set => Set(ref field, value); }

    [ObservableValue] public float firstFractionY { get; private set => Set(ref field, value); }

    /// <summary>From the upper edge of the screen down to the foot of the first row, in cells.</summary>
    [ObservableValue] public float startVertical { get; private set => Set(ref field, value); }

    /// <summary>The handles of the side panels are gone while anything is open.</summary>
    [ObservableValue] public bool hasHandle { get; private set => Set(ref field, value); } = true;

    public void Show(float centreX, float centreY, float orthographicSize, float aspect)
    {
        cameraVisibleX = orthographicSize * aspect * 2;
        axisScaling = orthographicSize * 0.125f;
        var step = cameraVisibleX > zoomedOutVisibleCells ? 10 : cameraVisibleX > zoomedMiddleVisibleCells ? 5 : 1;
        cellMultiply = step;
        visibleCellsHorizontal = (int)MathF.Ceiling(cameraVisibleX / step) + 1;
        visibleCellsVertical = (int)MathF.Ceiling(orthographicSize * 2 / step) + 1;
        var labelledHeight = step * visibleCellsVertical;
        (firstCellHorizontal, firstFractionX) = Split(centreX - (cameraVisibleX / 2), step);
        (firstCellVertical, firstFractionY) = Split(centreY + orthographicSize - labelledHeight, step);
        startVertical = labelledHeight - firstFractionY;
    }

    protected override void OnLateFrame()
    {
        hasHandle = GetInstanceOf<MainUIStateController>() is { openWindowFullyOverlaysUi: false };
        if (StageServiceProvider.Get<ICameraService>().CurrentCamera is { } camera)
            Show(camera.Node.WorldPosition.X, camera.Node.WorldPosition.Y, camera.Size, camera.Aspect);
    }

    private static (int First, float Fraction) Split(float edge, int step)
    {
        var first = MathF.Floor(edge / step);
        return ((int)first, -((edge / step) - first) * step);
    }
}
