/*
 * Holds the camera in use and keeps its zoom and place within the limits of the current screen
 * configuration. Size is half the height that is seen, and AspectFactor turns it into half the
 * width. Both zooming and moving end in ClosestCentre, which pushes the view back inside the
 * borders; without a configuration or borders, the camera goes where it is told.
 */
using System.Drawing;
using System.Numerics;
using DODezade.CameraManagement;

namespace DODezade.Services;

/// <inheritdoc cref="ICameraService"/>
public sealed class CameraService : Component, ICameraService
{
    private Camera? currentCamera;

    public event Action? OnCameraTranslation;

    /// <summary>The canvas is never wider than this share of its height, and neither is what is seen of the world.</summary>
    public float maxAspectRatio { get; set; } = 0.625f;

    // The camera ends with its scene.
    public Camera? CurrentCamera => IsMissing(currentCamera) ? null : currentCamera;

    /// <summary>
    /// A screen of 1080 x 2400 gives 0.45; one of 1600 x 1200 would give 1.33 and is held at 0.625.
    /// </summary>
    private float AspectFactor => MathF.Min(maxAspectRatio, Velmora.Engine.Screen.Width / Velmora.Engine.Screen.Height);

    private static IScreenConfiguration? Configuration => StageServiceProvider.Get<ISceneService>()?.GetCurrentScreenConfiguration();

    public void SetMainCamera(Camera newMainCamera)
    {
        ArgumentNullException.ThrowIfNull(newMainCamera);
        currentCamera = newMainCamera;
    }

    public void SafeSetNewOrthoSize(float newOrtho)
    {
        if (CurrentCamera is not { } camera)
            return;
        if (Configuration is not { } view)
        {
            camera.Size = newOrtho;
            return;
        }

        // The limits of the scene come first; the borders below can still make the view smaller
        // than the minimum.
        var size = newOrtho < view.MinimumOrthoSize ? view.MinimumOrthoSize : MathF.Min(newOrtho, view.MaximumOrthoSize);
        var borders = view.ScreenBorders;
        if (borders == RectangleF.Empty)
        {
            camera.Size = size;
            return;
        }

        var halfWidth = size * AspectFactor;
        // With borders 10 wide, a factor of 0.5 and size 12, the view would be 12 wide; size 10
        // makes it exactly 10.
        if (borders.Width < 2 * halfWidth)
            size = borders.Width * 0.5f / AspectFactor;
        camera.Size = borders.Height < 2 * size ? borders.Height / 2 : size;
        camera.Node.WorldPosition = ClosestCentre(camera.Node.WorldPosition, halfWidth, size, borders);
    }

    public void SafeTranslateCamera(Vector3 translation)
    {
        // Asked for before the camera is looked up, so listeners are told even when there is none
        // to move.
        GameHelper.PleaseCallNextFrame(TellOfTranslation);
        if (CurrentCamera is not { } camera)
            return;
        var place = camera.Node.WorldPosition + translation;
        camera.Node.WorldPosition = Configuration is { } view && view.ScreenBorders != RectangleF.Empty
            ? ClosestCentre(place, AspectFactor * camera.Size, camera.Size, view.ScreenBorders)
            : place;
    }

    /// <summary>
    /// Twice the size is the world height on the screen: at size 6 and 2400 pixels, 100 pixels are
    /// 0.5 in the world.
    /// </summary>
    public Vector2 ScreenSpaceDirectionToWorldSpaceDirection(Vector2 screenSpace) =>
        CurrentCamera is { } camera ? screenSpace * (2 * camera.Size / Velmora.Engine.Screen.Height) : Vector2.Zero;

    public (int Width, int Height) GetScreenDimensions() => ((int)Velmora.Engine.Screen.Width, (int)Velmora.Engine.Screen.Height);

    protected override void OnCreated()
    {
        // The registry must exist before this component, as the screen configuration is found
        // through it.
        if (StageServiceProvider.Instance is null)
            throw new InvalidOperationException("StageServiceProvider instance is required for CameraService to work properly.");
        currentCamera = Camera.Main;
    }

    /// <summary>Where a view is larger than its borders, their upper right side counts.</summary>
    private static Vector3 ClosestCentre(Vector3 place, float halfWidth, float halfHeight, RectangleF borders)
    {
        var (x, y) = (place.X, place.Y);
        // With borders from 0 to 10 and a half width of 2, x = 1 becomes 2 and x = 9 becomes 8.
        if (borders.Left > x - halfWidth)
            x = borders.Left + halfWidth;
        // Top is the smaller Y of a RectangleF, which is the lower edge in the world.
        if (borders.Top > y - halfHeight)
            y = borders.Top + halfHeight;
        if (borders.Right < x + halfWidth)
            x = borders.Right - halfWidth;
        if (borders.Bottom < y + halfHeight)
            y = borders.Bottom - halfHeight;
        return new(x, y, place.Z);
    }

    private void TellOfTranslation() => OnCameraTranslation?.Invoke();
}
