using System.Numerics;

namespace DODezade.Services;

/// <summary>How the camera stands when a view is opened.</summary>
public readonly record struct SceneCameraData(Vector3 Position, float Size);
