using System.Drawing;
using System.Numerics;

namespace DODezade.CameraManagement;

/// <summary>What part of a scene a camera may show, in world units.</summary>
public interface IScreenConfiguration
{
    Vector2 OptimalCenterPosition { get; }

    /// <summary>From its lower left corner; an empty one at the origin sets no borders.</summary>
    RectangleF ScreenBorders { get; }

    float TargetScreenWidth { get; }

    float MinScreenWidth { get; }

    float MaximumOrthoSize { get; }

    float MinimumOrthoSize { get; }
}
