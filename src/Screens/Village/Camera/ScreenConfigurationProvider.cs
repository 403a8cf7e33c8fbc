/*
 * Translates sprites and a node placed in a scene into the numbers of IScreenConfiguration, which
 * CameraToSceneFitter uses to place its camera. The values are computed from world positions and
 * bounds at each reading, so a moved or resized mark counts at once. The getters expect their
 * marks to be set, which Init checks.
 */
using System.Drawing;
using System.Numerics;

namespace DODezade.CameraManagement;

/// <summary>Tells from the marks of a scene what a camera may show of it. It stands beside the scene's camera.</summary>
public sealed class ScreenConfigurationProvider : Component, IScreenConfiguration
{
    [Stored] public Sprite? screenBorders { get; set; }

    [Stored] public Node? optimalCenterPositionTransform { get; set; }

    [Stored] public Sprite? targetWidthCoverage { get; set; }

    [Stored] public Sprite? minimalCoveredWidth { get; set; }

    [Stored] public Sprite? minimalCoveredHeight { get; set; }

    [Stored] public Sprite? maximumCoveredHeight { get; set; }

    public Vector2 OptimalCenterPosition => new(optimalCenterPositionTransform!.WorldPosition.X, optimalCenterPositionTransform.WorldPosition.Y);

    public RectangleF ScreenBorders
    {
        get
        {
            // Top is the smaller Y and Bottom is Y plus Height, which the fitter relies on when it
            // keeps the view inside.
            var bounds = screenBorders!.WorldBounds;
            return new(bounds.X, bounds.Y, bounds.Width, bounds.Height);
        }
    }

    public float TargetScreenWidth => targetWidthCoverage!.WorldBounds.Width;

    public float MinScreenWidth => minimalCoveredWidth!.WorldBounds.Width;

    /// <summary>
    /// An orthographic size is half of what is seen from top to bottom: a mark 1000 high allows a
    /// size of 500.
    /// </summary>
    public float MaximumOrthoSize => maximumCoveredHeight!.WorldBounds.Height / 2;

    public float MinimumOrthoSize => minimalCoveredHeight!.WorldBounds.Height / 2;

    /// <summary>
    /// Throws on a missing mark before anything is assigned, so a failed call leaves the earlier
    /// marks in place. The last two sprites give their heights, which the getters halve into sizes.
    /// </summary>
    public void Init(Sprite? screenBorders, Node? optimalCenterPosition, Sprite? targetWidth, Sprite? minimalWidth, Sprite? minimumOrthoSize, Sprite? maximumOrthoSize)
    {
        ArgumentNullException.ThrowIfNull(screenBorders);
        ArgumentNullException.ThrowIfNull(optimalCenterPosition);
        ArgumentNullException.ThrowIfNull(targetWidth);
        ArgumentNullException.ThrowIfNull(minimalWidth);
        ArgumentNullException.ThrowIfNull(maximumOrthoSize);
        ArgumentNullException.ThrowIfNull(minimumOrthoSize);
        (this.screenBorders, optimalCenterPositionTransform, targetWidthCoverage) = (screenBorders, optimalCenterPosition, targetWidth);
        (minimalCoveredWidth, minimalCoveredHeight, maximumCoveredHeight) = (minimalWidth, minimumOrthoSize, maximumOrthoSize);
    }

    /// <summary>
    /// Hands the stored marks back to Init unchanged, just for its checks: a scene with a missing
    /// mark fails here, with the name of the parameter, and not later in a getter.
    /// </summary>
    protected override void OnCreated() =>
        Init(screenBorders, optimalCenterPositionTransform, targetWidthCoverage, minimalCoveredWidth, minimalCoveredHeight, maximumCoveredHeight);
}
