using System.Collections;
using System.Numerics;
using DODezade.Interfaces.Services;
using DODezade.Services;
using DODezade.UIComponents;
using RADadedudev.PointerExtension;
using Velmora.Engine;
using Velmora.Screens.Shell;

namespace DODezade.CameraManagement;

/// <summary>Moves the camera with the hand: one finger pushes the world, which glides on after a flick, two fingers zoom.</summary>
public sealed class CameraMobileGesturesListener : Behaviour
{
    private const float BaseInertiaTime = 5;
    private const float SpeedThresholdForInertia = 5;

    /// <summary>Pushes that begin so near to the edge, as a part of the width, belong to the side panels.</summary>
    private const float Edge = 0.15f;

    private TouchHighlight? currentlyPlayingTabHighlight;
    private Routine? gliding;
    private float heightBefore;

    [Stored] public ViewBlueprint highlightBlueprint { get; set; } = new("touch-light");

    /// <summary>How long the world glides, in per cent of five seconds.</summary>
    [Stored] public float Inertia { get; set => field = Math.Clamp(value, 0, 100); } = 20;

    /// <summary>Canvas units a second.</summary>
    [Stored] public float MaxSpeed { get; set => field = Math.Clamp(value, 300, 1200); } = 900;

    /// <summary>The part of the glide, in per cent, in which a flick that was too fast slows down to <see cref="MaxSpeed"/>.</summary>
    [Stored] public float EasingToMax { get; set => field = Math.Clamp(value, 0, 100); } = 30;

    /// <summary>The part of the glide, in per cent, in which it comes to rest.</summary>
    [Stored] public float EasingToZero { get; set => field = Math.Clamp(value, 0, 100); } = 60;

    private static ICameraService Service => StageServiceProvider.Get<ICameraService>();

    public IEnumerator InertiaOnCamera(Vector2 velocity)
    {
        var length = velocity.Length();
        var direction = length > 0.00001f ? velocity / length : Vector2.Zero;
        var camera = Service;
        var time = Inertia * BaseInertiaTime / 100;
        var speed = camera.ScreenSpaceDirectionToWorldSpaceDirection(velocity).Length();
        var highest = camera.ScreenSpaceDirectionToWorldSpaceDirection(new(0, MaxSpeed)).Length();

        var slowing = EasingToMax / 100 * time;
        if (speed > highest)
        {
            if (slowing > 0)
                yield return MoveWithAcceleration(speed, (speed - highest) / slowing, slowing, direction, camera);
            speed = highest;
        }

        var left = time - slowing;
        var stopping = time * EasingToZero / 100;
        if (left > stopping)
            yield return MoveWithAcceleration(speed, 0, left - stopping, direction, camera);
        else
            stopping = left;
        if (stopping > 0)
            yield return MoveWithAcceleration(speed, speed / stopping, stopping, direction, camera);
    }

    /// <summary>Nothing moves in the frame in which it begins.</summary>
    public static IEnumerator MoveWithAcceleration(float speed, float acceleration, float time, Vector2 direction, ICameraService cameraService)
    {
        for (var elapsed = 0f; elapsed < time; elapsed += Clock.DeltaTime)
        {
            yield return null;
            speed = MathF.Max(0, speed - acceleration * Clock.DeltaTime);
            cameraService.SafeTranslateCamera(new(-direction * speed * Clock.DeltaTime, 0));
        }
    }

    protected override void OnStarted()
    {
        if (StageServiceProvider.Instance is null)
            throw new InvalidOperationException("StageServiceProvider instance is required for CameraMobileGesturesListener to work properly.");
        heightBefore = Screen.Height;
        Gestures.Pinched += Zoom;
        Gestures.Panned += Move;
        Gestures.Tapped += Tap;
        Screen.Resized += KeepWidth;
    }

    protected override void OnFrame()
    {
        if (gliding is { IsEnded: false } && InputState.Touches.Count > 0)
            gliding.Stop();
    }

    protected override void OnDestroyed()
    {
        Gestures.Pinched -= Zoom;
        Gestures.Panned -= Move;
        Gestures.Tapped -= Tap;
        Screen.Resized -= KeepWidth;
    }

    /// <summary>Whatever lies on a canvas keeps its gestures; signs that stand in the world belong to it.</summary>
    private static bool IsInWorld(Node? startedOn) => startedOn?.GetInParents<Canvas>()?.Root is not { IsInWorld: false };

    private void Tap(Tap tap)
    {
        if (!IsInWorld(tap.StartedOn) || Node.GetInParents<Canvas>() is not { } canvas)
            return;
        currentlyPlayingTabHighlight = highlightBlueprint.Make(canvas.Node).Get<TouchHighlight>();
        currentlyPlayingTabHighlight!.PlayHighlight(tap.Position, canvas);
    }

    private void Zoom(Pinch pinch)
    {
        StopHighlight();
        if (pinch.State != GestureState.Moved || !IsInWorld(pinch.StartedOn) || Service.CurrentCamera is not { } camera)
            return;
        var before = camera.ToWorld(pinch.Focus);
        Service.SafeSetNewOrthoSize(camera.Size / pinch.Factor);
        Service.SafeTranslateCamera(new(before - camera.ToWorld(pinch.Focus), 0));
    }

    private void Move(Pan pan)
    {
        StopHighlight();
        if (!IsInWorld(pan.StartedOn) || MouseInfo.instance.mouseDownPos.X / Screen.Width is < Edge or > 1 - Edge)
            return;
        if (pan.State != GestureState.Moved)
            gliding?.Stop();
        if (pan.State == GestureState.Ended && pan.Velocity.Length() > SpeedThresholdForInertia)
            gliding = StartRoutine(InertiaOnCamera(pan.Velocity));
        else if (pan.State == GestureState.Moved)
            Service.SafeTranslateCamera(new(Service.ScreenSpaceDirectionToWorldSpaceDirection(-pan.Delta), 0));
    }

    private void StopHighlight()
    {
        if (!IsMissing(currentlyPlayingTabHighlight))
            currentlyPlayingTabHighlight.Stop();
        currentlyPlayingTabHighlight = null;
    }

    /// <summary>Another shape of the window shows more or less above and below, not at the sides.</summary>
    private void KeepWidth()
    {
        if (Service.CurrentCamera is { } camera)
            Service.SafeSetNewOrthoSize(camera.Size * Screen.Height / heightBefore);
        heightBefore = Screen.Height;
    }
}
