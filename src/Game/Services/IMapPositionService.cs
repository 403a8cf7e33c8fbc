using System.Numerics;
using DODezade.Generated.GraphQL;

namespace DODezade.Interfaces.Services;

/// <summary>Leads the map camera to cells, and tells which cell lies where.</summary>
public interface IMapPositionService : IService
{
    /// <summary>The cell at which the map opens next.</summary>
    (int X, int Y) CurrentOpeningPosition { get; }

    void GoToCell(int x, int y);

    void MoveCamera(float xMovement, float yMovement);

    void SetOpeningMapPosition(int x, int y);

    void GoToCurrentPosition();

    /// <summary>In cells; over the edge of the world where it allows that.</summary>
    float GetDistance((int X, int Y) source, (int X, int Y) destination, BootstrapData bootstrap);

    (int X, int Y) GetMouseCellPosition(Vector2 currentMousePosition, Vector2 offset);

    (int X, int Y) GetCenterOfTheScreenCellPosition();
}
