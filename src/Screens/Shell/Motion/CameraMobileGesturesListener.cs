using System.Collections;
using System.Numerics;
using DODezade.UIComponents;
using RADadedudev.PointerExtension;

namespace DODezade.CameraManagement;

/// <summary>Fingers push the world, and pull it nearer; after a quick push it glides on. The wheel of a mouse is a pinch.</summary>
public sealed class CameraMobileGesturesListener : Behaviour
{
    private const float BaseInertiaTime = 5;
    private const float SpeedThresholdForInertia = 5;

    private Routine? glide;
    private TouchHighlight? currentlyPlayingTabHighlight;

    /// <summary>Lights up where the world is tapped.</summary>
    [Stored] public ViewBlueprint highlightBlueprint { get; set; } = new("touch-light");

    /// <summary>Length of the glide, in per cent of five seconds.</summary>
    [Stored] public float Inertia { get; set => field = Math.Clamp(value, 0, 100); } = 18;

    /// <summary>Canvas units a second.</summary>
    [Stored] public float MaxSpeed { get; set => field = Math.Clamp(value, 300, 1200); } = 1200;

    /// <summary>Per cent of the glide in which a quicker push slows down to <see cref="MaxSpeed"/>.</summary>
    [Stored] public float EasingToMax { get; set => field = Math.Clamp(value, 0, 100); } = 30;

    /// <summary>Per cent of the glide in which it comes to rest.</summary>
    [Stored] public float EasingToZero { get; set => field = Math.Clamp(value, 0, 100); } = 70;

    private static ICameraService Cameras => StageServiceProvider.Get<ICameraService>();

    /// <summary>The steps of a glide; the velocity is that of the finger on the screen.</summary>
    public IEnumerator InertiaOnCamera(Vector2 velocity)
    {
        var direction = velocity.Length() > 0.00001f ? Vector2.Normalize(velocity) : Vector2.Zero;
        var time = Inertia * BaseInertiaTime / 100;
        var speed = ToWorld(velocity);
        var greatest = ToWorld(new(0, MaxSpeed));
        var timeToMax = EasingToMax / 100 * time;
        var timeToRest = EasingToZero / 100 * time;
        if (speed > greatest)
        {
            if (timeToMax > 0)
                yield return MoveWithAcceleration(speed, (speed - greatest) / timeToMax, timeToMax, direction);
            speed = greatest;
        }

        var cruise = time - timeToMax - timeToRest;
        if (cruise > 0)
            yield return MoveWithAcceleration(speed, 0, cruise, direction);
        else
            timeToRest = time - timeToMax;
        if (timeToRest > 0)
            yield return MoveWithAcceleration(speed, speed / timeToRest, timeToRest, direction);

        static float ToWorld(Vector2 way) => Cameras.ScreenSpaceDirectionToWorldSpaceDirection(way).Length();
    }

    protected override void OnEnabled()
    {
        Gestures.Pinched += Zoom;
        Gestures.Panned += Move;
        Gestures.Tapped += Tap;
        // All views share one camera: what glides on would open the next one somewhere else.
        StageServiceProvider.Get<ISceneService>().ViewChanged += StopGlide;
    }

    protected override void OnDisabled()
    {
        Gestures.Pinched -= Zoom;
        Gestures.Panned -= Move;
        Gestures.Tapped -= Tap;
        if (StageServiceProvider.Instance is { } services && services.TrySibling<ISceneService>(out var scenes))
            scenes.ViewChanged -= StopGlide;
    }

    protected override void OnFrame()
    {
        foreach (var touch in InputState.Touches)
        {
            // The one that has just let go has begun the glide.
            if (!touch.Ended)
                StopGlide();
        }
    }

    private static IEnumerator MoveWithAcceleration(float speed, float acceleration, float time, Vector2 direction)
    {
        for (var elapsed = 0f; elapsed < time; elapsed += Clock.DeltaTime)
        {
            yield return null;
            speed -= acceleration * Clock.DeltaTime;
            Cameras.SafeTranslateCamera(new(-direction * MathF.Max(speed, 0) * Clock.DeltaTime, 0));
        }
    }

    /// <summary>What lies between the fingers stays there.</summary>
    private void Zoom(Pinch pinch)
    {
        StopHighlight();
        if (pinch.State != GestureState.Moved || !IsInWorld(pinch.StartedOn) || Cameras.CurrentCamera is not { } camera)
            return;
        StopGlide();
        var before = camera.ToWorld(pinch.Focus);
        Cameras.SafeSetNewOrthoSize(camera.Size / pinch.Factor);
        Cameras.SafeTranslateCamera(new(before - camera.ToWorld(pinch.Focus), 0));
    }

    private void Move(Pan pan)
    {
        StopHighlight();
        if (!IsInWorld(pan.StartedOn) || SwipeablePanel.TakesPushFrom(MouseInfo.instance.mouseDownPos) || IsForPanel(pan))
            return;
        if (pan.State == GestureState.Began)
            StopGlide();
        else if (pan.State == GestureState.Moved)
            Cameras.SafeTranslateCamera(new(Cameras.ScreenSpaceDirectionToWorldSpaceDirection(-pan.Delta), 0));
        else if (pan.Velocity.Length() > SpeedThresholdForInertia)
            glide = StartRoutine(InertiaOnCamera(pan.Velocity));
    }

    /// <summary>A panel at the side may follow this push. One that was over too soon for that sets the world gliding.</summary>
    private static bool IsForPanel(Pan pan) => SwipeablePanel.CurrentSwipe switch
    {
        SwipeablePanel.SwipeStatus.Swiping => true,
        SwipeablePanel.SwipeStatus.PreSwipe => pan.State != GestureState.Ended,
        _ => false,
    };

    private void Tap(Tap tap)
    {
        if (!IsInWorld(tap.StartedOn) || Canvas.All.LastOrDefault(static canvas => !canvas.IsInWorld) is not { } canvas)
            return;
        currentlyPlayingTabHighlight = highlightBlueprint.Make(canvas.Node).Get<TouchHighlight>();
        currentlyPlayingTabHighlight!.PlayHighlight(tap.Position, canvas);
    }

    private void StopHighlight()
    {
        if (!IsMissing(currentlyPlayingTabHighlight))
            currentlyPlayingTabHighlight.Stop();
        currentlyPlayingTabHighlight = null;
    }

    /// <summary>What lies on a canvas keeps its gestures; signs that stand in the world belong to it.</summary>
    private static bool IsInWorld(Node? startedOn) => startedOn?.GetInParents<Canvas>()?.Root is not { IsInWorld: false } || IsOnPane(startedOn);

    private static bool IsOnPane(Node? startedOn) => startedOn?.Get<WorldPane>() is not null;

    private void StopGlide(string view) => StopGlide();

    private void StopGlide()
    {
        glide?.Stop();
        glide = null;
    }
}
