using System.Numerics;

namespace DODezade.Interfaces.Services;

/// <summary>Moves and zooms the camera of the current view, within the borders of its scene.</summary>
public interface ICameraService : IService
{
    /// <summary>None while no scene with a world is shown.</summary>
    Camera? CurrentCamera { get; }

    void SetMainCamera(Camera newMainCamera);

    void SafeSetNewOrthoSize(float newOrtho);

    void SafeTranslateCamera(Vector3 translation);

    Vector2 ScreenSpaceDirectionToWorldSpaceDirection(Vector2 screenSpace);

    (int Width, int Height) GetScreenDimensions();

    /// <summary>In the frame after a move, at most once a frame.</summary>
    event Action OnCameraTranslation;
}
