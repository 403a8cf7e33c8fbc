using Velmora.Engine;

namespace RADadedudev;

// Which world is looked at, and what lies in front.
public sealed partial class GameHelper
{
    private const string MainCamera = "MainCamera";
    private const int LowestCanvas = -998;
    private const int HighestCanvas = 10_000;

    /// <summary>The camera of the world that is shown now.</summary>
    public Camera? currentSceneCam { get => IsMissing(field) ? null : field; set; }

    /// <summary>The camera of a scene that has the tag "MainCamera", switched on or not.</summary>
    public static Camera? GetCamForScene(Scene scene) => scene.Roots
        .SelectMany(static root => root.GetInChildren<Camera>(includeInactive: true))
        .FirstOrDefault(static camera => camera.Node.Tag == MainCamera);

    /// <summary>Looks at another scene's world. A scene without a camera of its own leaves the picture as it is.</summary>
    public static void SetSceneCam(Scene s, Scene? old)
    {
        if (instance is null || GetCamForScene(s) is not { } next)
            return;

        if (old is not null && GetCamForScene(old) is { } before)
            before.Enabled = false;
        next.Enabled = true;
        instance.currentSceneCam = next;
    }

    /// <summary>The canvas on which something can lie over all others; those of extreme order are kept for what must lie higher still.</summary>
    public static Canvas? GetTopmostCanvas() => Canvas.All
        .Where(static canvas => !canvas.IsInWorld && canvas.Order is >= LowestCanvas and <= HighestCanvas)
        .MaxBy(static canvas => canvas.Order);
}
