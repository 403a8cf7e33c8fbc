using System.Drawing;
using System.Numerics;

namespace DODezade.CameraManagement;

/// <summary>Stands beside the camera of a view's scene and says what part of it may be seen.</summary>
public sealed class ViewBorders : Component, IScreenConfiguration
{
    [Stored] public Vector2 OptimalCenterPosition { get; set; }

    [Stored] public RectangleF ScreenBorders { get; set; }

    [Stored] public float TargetScreenWidth { get; set; }

    [Stored] public float MinScreenWidth { get; set; }

    [Stored] public float MaximumOrthoSize { get; set; } = 10;

    [Stored] public float MinimumOrthoSize { get; set; } = 3;
}
