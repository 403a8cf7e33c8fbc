using System.Numerics;
using DODezade.Map;
using DODezade.UIComponents.Windows;
using DODezade.Utilities;
using Velmora.Screens.Main;

namespace Velmora.Screens.Map;

/// <summary>The arrows choose a cell of the map, Enter opens it.</summary>
public sealed class MapKeys : Behaviour
{
    // The part of the screen that no bar covers, in canvas units.
    private const float FreeAside = 70;
    private const float FreeBelow = 230;
    private const float FreeAbove = 190;

    private SpawnAnimator? marker;
    private Tween? following;
    private Vector2? chosen;

    protected override void OnFrame()
    {
        foreach (var key in ViewKeys.Pressed)
        {
            if (StageServiceProvider.Get<ISceneService>().CurrentSceneStatus != SceneStatus.MapView || StageServiceProvider.Get<ICameraService>().CurrentCamera is not { } camera)
                return;
            switch (key.Key)
            {
                case Key.Left:
                    Step(camera, -Vector2.UnitX);
                    break;
                case Key.Right:
                    Step(camera, Vector2.UnitX);
                    break;
                case Key.Up:
                    Step(camera, Vector2.UnitY);
                    break;
                case Key.Down:
                    Step(camera, -Vector2.UnitY);
                    break;
                case Key.Enter or Key.KeypadEnter when !key.IsRepeat && !IsMissing(marker) && marker.Node.Active:
                    Open(chosen!.Value);
                    break;
            }
        }

        // Whoever takes the mouse sees by its pointer where he is.
        if (InputState.Touches.Count > 0 && !IsMissing(marker))
            marker.Node.SetActive(false);
    }

    /// <summary>From the last one, or from the middle of the screen if that can't be seen.</summary>
    private void Step(Camera camera, Vector2 way)
    {
        if (IsMissing(marker))
            marker = CellMarker.Make();
        if (marker is null)
            return;
        // The next Enter means the cell, not the button at which the player was.
        Focus.Set(null);
        var middle = camera.ToWorld(new(Screen.Width / 2, Screen.Height / 2));
        // While a key is held, the map comes after.
        var cell = chosen is { } last && (marker.Node.ActiveSelf || camera.View.Contains(last)) ? last + way : new(MathF.Floor(middle.X), MathF.Floor(middle.Y));
        chosen = cell;
        CellMarker.Show(marker, new(cell, 0));
        following?.Kill();
        following = CellMarker.BringIntoSight(camera, cell, new(FreeAside, FreeBelow), new(Screen.Width - FreeAside, Screen.Height - FreeAbove))?.For(this);
    }

    /// <summary>Whoever has closed a cell is where he was.</summary>
    private void MarkAgain()
    {
        if (!IsMissing(marker) && chosen is { } cell)
            CellMarker.Show(marker, new(cell, 0));
    }

    private void Open(Vector2 cell)
    {
        var (x, y) = (MapIdUtility.SanitizeCoordinateToWorld((int)cell.X, 0), MapIdUtility.SanitizeCoordinateToWorld((int)cell.Y, 1));
        if (Node.GetInChildren<MapBlockContainer>().Any(block => block.Open(x, y)) && ViewModel.GetInstanceOf<MapCellInfoWindowController>() is { } sheet)
            sheet.OnHide += MarkAgain;
    }
}
