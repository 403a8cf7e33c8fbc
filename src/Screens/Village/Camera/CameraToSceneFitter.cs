/*
 * Sets a camera's size and place once, when the component is created, from the limits of an
 * IScreenConfiguration and the shape of the screen. The size is half the visible height.
 */
namespace DODezade.CameraManagement;

/// <summary>Places a camera so that it shows the width that its scene wants to be seen with.</summary>
public sealed class CameraToSceneFitter : Component
{
    [Stored] public Camera? targetCamera { get; set; }

    [Stored] public ScreenConfigurationProvider? screenConfiguration { get; set; }

    public static void SetOptimalConfiguration(Camera? cameraToSetup, IScreenConfiguration? screenConfiguration, float actualScreenAspectRatio)
    {
        ArgumentNullException.ThrowIfNull(cameraToSetup);
        ArgumentNullException.ThrowIfNull(screenConfiguration);
        if (actualScreenAspectRatio <= 0)
            throw new ArgumentException("actualScreenAspectRatio cannot be less or equal than zero!!", nameof(actualScreenAspectRatio));

        var borders = screenConfiguration.ScreenBorders;
        // Neither limit may exceed half the height of the borders, and the smallest may not exceed
        // the largest, or Math.Clamp would throw.
        var largest = MathF.Min(screenConfiguration.MaximumOrthoSize, borders.Height / 2);
        var smallest = MathF.Min(screenConfiguration.MinimumOrthoSize, largest);
        // A wanted width of 1000 at an aspect ratio of 0.5 needs a height of 2000, so a size of
        // 1000 before clamping.
        var size = Math.Clamp(screenConfiguration.TargetScreenWidth / actualScreenAspectRatio / 2, smallest, largest);

        var (x, y) = (screenConfiguration.OptimalCenterPosition.X, screenConfiguration.OptimalCenterPosition.Y);
        // Y grows towards Bottom. With borders from 0 to 100 and a size of 30, a centre at 90
        // moves to 70. As the size is at most half the borders, the view cannot stick out on both
        // sides.
        if (borders.Bottom < y + size)
            y = borders.Bottom - size;
        else if (borders.Top > y - size)
            y = borders.Top + size;
        cameraToSetup.Node.WorldPosition = new(x, y, cameraToSetup.Node.WorldPosition.Z);
        cameraToSetup.Size = size;
    }

    protected override void OnCreated() => SetOptimalConfiguration(targetCamera, screenConfiguration, Screen.Width / Screen.Height);
}
