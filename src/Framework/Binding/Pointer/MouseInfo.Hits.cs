using System.Numerics;
using Velmora.Engine;

namespace RADadedudev.PointerExtension;

// What lies under the pointer.
public sealed partial class MouseInfo
{
    private const int FramesBetweenChecks = 3;

    private int lastUiCheckFrame = -1;

    /// <summary>Everything on the canvases under the pointer, topmost first, as of the last test that found something.</summary>
    public List<Node> overUIElements { get; } = [];

    /// <summary>Topmost on the canvases. What was found holds for three frames, unless a new look is forced.</summary>
    public Node? IsPointerOverUIObject(bool force = false)
    {
        UpdateMousePosition();
        if (!force && isOverUi != null && lastUiCheckFrame >= Clock.FrameCount - FramesBetweenChecks)
            return isOverUi;

        lastUiCheckFrame = Clock.FrameCount;
        var found = new List<Node>();
        Hits.All(mousePosition, found);
        if (found.Count == 0)
            return null;
        overUIElements.Clear();
        overUIElements.AddRange(found);
        return IsIn(found[0], ignoreLayerMask) ? null : found[0];
    }

    public bool UILayerAllows3DRaycast(Node? element) => element != null && IsIn(element, LayersOverWorld);

    public void UpdateMousePosition()
    {
        if (InputState.PointerPosition is { X: >= 0, Y: >= 0 } position)
            mousePosition = position;
        foreach (var touch in InputState.Touches)
        {
            if (touch.Ended)
                continue;
            mousePosition = touch.Position;
            break;
        }
    }

    public void DoHitTest()
    {
        mouseOver = null;
        mouseHasHit = false;
        if (!InputState.HasFocus || (InputState.IsMouseAway && InputState.Touches.Count == 0))
            return;
        isOverUi = IsPointerOverUIObject();
        if (SceneCamera is not { } camera)
            return;

        if (WorldAt(camera) is not { } hit)
        {
            mouseOverOriginal = null;
            return;
        }

        mouseHit = new(new(camera.ToWorld(mousePosition), 0), hit);
        // The canvas hides what it covers.
        if (isOverUi != null && !UILayerAllows3DRaycast(isOverUi))
            return;
        mouseHasHit = true;
        mouseOverOriginal = hit.Node;
        mouseOver = hit.Node.Get<OtherPointerTarget>()?.realTarget ?? hit.Node;
    }

    private void ForgetCanvases() => lastUiCheckFrame = -FramesBetweenChecks - 1;

    /// <summary>Whether the pointer is on a node or on something below it.</summary>
    public static bool MouseIsOver(Node target, bool useUIOver = false)
    {
        for (var node = useUIOver ? instance.isOverUi : instance.mouseOver ?? instance.isOverUi; node is not null; node = node.Parent)
        {
            if (ReferenceEquals(node, target))
                return true;
        }

        return false;
    }

    /// <summary>Whether something in the world lies in the rectangle that the press has drawn, wider by a margin.</summary>
    public static bool IsWithinSelectionBounds(Node target, float clickMargin = 0)
    {
        if ((clickMargin == 0 && !instance.mouseDown) || Camera.Main is not { } camera)
            return false;
        var place = camera.ToScreen(new(target.WorldPosition.X, target.WorldPosition.Y));
        var (low, high) = (Vector2.Min(instance.mouseDownPos, instance.mousePosition), Vector2.Max(instance.mouseDownPos, instance.mousePosition));
        return place == Vector2.Clamp(place, low - new Vector2(clickMargin), high + new Vector2(clickMargin));
    }

    private static Camera? SceneCamera => GameHelper.instance?.currentSceneCam ?? Camera.Main;

    /// <summary>What lies topmost in the world under the pointer, unless the game's configuration keeps the world from being touched.</summary>
    private HitArea? WorldAt(Camera? camera, Vector2? place = null) =>
        Config.Instance?.Enable2DRayCasting == false ? null : camera?.HitAt(place ?? mousePosition, ~(ignoreLayerMask | IgnoredByHits));

    private static bool IsIn(Node node, int layers) => ((layers >> node.Layer) & 1) != 0;
}

/// <summary>Where in the world the pointer hit, and what.</summary>
public readonly record struct HitInfo(Vector3 point, Component? collider);

/// <summary>A hit on this node means another one.</summary>
public sealed class OtherPointerTarget : Component
{
    [Stored] public Node? realTarget { get; set; }
}
