/*
 * Holds six camera values that can each be set after construction; the second constructor reads
 * them once from another configuration, so later changes there don't show here.
 */
using System.Drawing;
using System.Numerics;

namespace DODezade.CameraManagement;

/// <summary>The values alone, for scenes that work them out and for those that are gone.</summary>
public sealed class PlainScreenConfiguration(
    Vector2 optimalCenterPosition, RectangleF screenBorders, float targetScreenWidth, float minScreenWidth, float minimumOrtho, float maximumOrtho)
    : IScreenConfiguration
{
    /// <summary>
    /// The null check sits in the first argument because arguments are evaluated from left to
    /// right, so it runs before any other property is read. The minimum ortho size is passed before
    /// the maximum.
    /// </summary>
    public PlainScreenConfiguration(IScreenConfiguration original)
        : this(
            (original ?? throw new ArgumentNullException(nameof(original))).OptimalCenterPosition, original.ScreenBorders,
            original.TargetScreenWidth, original.MinScreenWidth, original.MinimumOrthoSize, original.MaximumOrthoSize)
    {
    }

    public Vector2 OptimalCenterPosition { get; set; } = optimalCenterPosition;

    public RectangleF ScreenBorders { get; set; } = screenBorders;

    public float TargetScreenWidth { get; set; } = targetScreenWidth;

    public float MinScreenWidth { get; set; } = minScreenWidth;

    public float MaximumOrthoSize { get; set; } = maximumOrtho;

    public float MinimumOrthoSize { get; set; } = minimumOrtho;
}
