using System.Numerics;
using Velmora.Engine;

namespace RADadedudev.PointerExtension;

/// <summary>
/// Where the pointer is, what lies under it, and what became of its last press. It is brought up to date after all frame
/// updates, and gives things in the world the same events that the canvas gives to its own.
/// </summary>
public sealed partial class MouseInfo : ObservableModel
{
    public enum MouseButton
    {
        Left = 0,
        Right = 1,
        Middle = 2,
        Touch = 3,
    }

    public enum Direction
    {
        Left = 0,
        Right = 1,
        Up = 2,
        Down = 3,
    }

    /// <summary>On these layers a canvas lets the pointer through to the world.</summary>
    private const int LayersOverWorld = (1 << 12) | (1 << 13) | (1 << 14);

    private const int IgnoredByHits = 1 << 2;
    private const double ClickSeconds = 0.5;
    private const float ClickWay = 20;

    private bool ignoreNextClick;
    private int oldTouchCount;
    private float movedDistance;

    static MouseInfo()
    {
        GameHelper.AddOnNewFrameCallback(static () => instance.Evaluate(), timing: 1);
        Velmora.Framework.ProcessState.OnReset(static () =>
        {
            instance = new();
            OnMouseDownStatusChanged = null;
            OnElementClicked = null;
        });
    }

    private MouseInfo()
    {
    }

    public static MouseInfo instance { get; private set; } = new();

    public static event Action<MouseButton, bool>? OnMouseDownStatusChanged;

    /// <summary>Tells what was clicked: on a canvas, or in the world.</summary>
    public static event Action<Node?>? OnElementClicked;

    public event Action<Direction>? OnSwipe;

    /// <summary>Canvas units, from the lower left corner.</summary>
    [ObservableValue] public Vector2 mousePosition { get; private set => Set(ref field, value); }

    /// <summary>The pointer is on something in the world, and no canvas hides it.</summary>
    [ObservableValue] public bool mouseHasHit { get; private set => Set(ref field, value); }

    /// <summary>Topmost on the canvases.</summary>
    [ObservableValue] public Node? isOverUi { get; private set => Set(ref field, value); }

    /// <summary>What was topmost on the canvases when the last press began.</summary>
    [ObservableValue] public Node? startedOverUi { get; private set => Set(ref field, value); }

    [ObservableValue] public HitInfo mouseHit { get; private set => Set(ref field, value); }

    /// <summary>What is meant in the world; an <see cref="OtherPointerTarget"/> may send the pointer on.</summary>
    [ObservableValue] public Node? mouseOver { get; private set => Set(ref field, value); }

    /// <summary>What was hit itself.</summary>
    [ObservableValue] public Node? mouseOverOriginal { get; private set => Set(ref field, value); }

    [ObservableValue] public Node? oldMouseOver { get; private set => Set(ref field, value); }

    [ObservableValue] public bool wasTouchInput { get; private set => Set(ref field, value); }

    [ObservableValue] public bool mouseOverChanged { get; private set => Set(ref field, value); }

    /// <summary>True from the release until the next frame.</summary>
    [ObservableValue] public bool mouseClicked { get; private set => Set(ref field, value); }

    [ObservableValue] public bool mouseClickedRight { get; private set => Set(ref field, value); }

    [ObservableValue] public bool mouseDown { get; private set => Set(ref field, value); }

    [ObservableValue] public bool mouseDownRight { get; private set => Set(ref field, value); }

    /// <summary>Something is being dragged; whoever drags says so.</summary>
    [ObservableValue]
    public bool mouseDragging
    {
        get;
        set
        {
            if (Set(ref field, value))
                ShowHoveredClickables();
        }
    }

    [ObservableValue] public double mouseDownStartTime { get; private set => Set(ref field, value); }

    [ObservableValue] public double mouseDownStartTimeRight { get; private set => Set(ref field, value); }

    [ObservableValue] public Vector2 mouseDownPos { get; private set => Set(ref field, value); }

    [ObservableValue] public Vector2 mouseDownPosRight { get; private set => Set(ref field, value); }

    /// <summary>Layers that the pointer does not see at all.</summary>
    public int ignoreLayerMask { get; set; }

    /// <summary>Whoever deals with a click says so, or the same touch counts twice.</summary>
    public void ConsumeClick()
    {
        ignoreNextClick = true;
        mouseClicked = false;
    }

    /// <summary>The press was short, did not wander, and nobody has dealt with it.</summary>
    public bool IsEligibleForClick() => isDelivering ||
        Clock.GameTime - mouseDownStartTime < ClickSeconds && !ignoreNextClick && movedDistance < ClickWay;

    public void FireSwipe(Direction direction)
    {
        if (OnSwipe is not null)
            Guard.Run(OnSwipe, direction);
    }

    private static int CountTouches()
    {
        var count = 0;
        foreach (var touch in InputState.Touches)
        {
            if (!touch.Ended)
                count++;
        }

        return count;
    }

    private void Evaluate()
    {
        UpdateMousePosition();
        var touches = CountTouches();
        if (touches > 0)
        {
            wasTouchInput = true;
            if (oldTouchCount > 0 && touches != oldTouchCount)
            {
                // A finger more or less is no release: the next frame begins a new press.
                mouseDown = false;
                oldTouchCount = touches;
                return;
            }
        }

        oldTouchCount = touches;
        oldMouseOver = mouseOver;
        if (touches > 0 || Interaction.HasMouseMoved)
        {
            // What lay there before a press began may have gone with the last one.
            if (!mouseDown)
                ForgetCanvases();
            DoHitTest();
        }
        else if (!InputState.HasMouse)
        {
            mouseHasHit = false;
        }

        var pointer = new PointerEvent { Position = mousePosition, PressPosition = mouseDownPos, PressTime = mouseDownStartTime, EligibleForClick = true };
        mouseOverChanged = !ReferenceEquals(oldMouseOver, mouseOver);
        if (mouseOverChanged)
        {
            Tell<IPointerExit>(oldMouseOver, handler => handler.OnPointerExit(pointer));
            Tell<IPointerEnter>(mouseOver, handler => handler.OnPointerEnter(pointer));
        }

        mouseClicked = mouseClickedRight = false;
        if (InputState.WasInterrupted)
            Interrupt(pointer);
        else if (touches > 0)
            Press(pointer);
        else if (mouseDown)
            Release(pointer);
        FollowRightButton();
        ignoreNextClick = false;
    }

    private static void TellStatus(MouseButton button, bool isDown)
    {
        if (OnMouseDownStatusChanged is not null)
            Guard.Run(() => OnMouseDownStatusChanged(button, isDown));
    }

    /// <summary>Tells the components of a kind on a node and above it, the nearest first; false when there are none.</summary>
    private static bool Tell<T>(Node? from, Action<T> tell) where T : class
    {
        var found = new List<T>();
        for (var node = from; node is { IsDestroyed: false }; node = node.Parent)
        {
            if (node.Active)
                found.AddRange(node.GetAll<T>());
        }

        foreach (var handler in found)
            Guard.Run(tell, handler, handler);
        return found.Count > 0;
    }
}
