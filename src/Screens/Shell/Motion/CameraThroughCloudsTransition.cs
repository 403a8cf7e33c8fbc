/*
 * Hides a change of view behind clouds while the camera's size runs through two tweens.
 * BeginTransition reports the start, closes the clouds and plays the first zoom; when that is done
 * it reports the change, starts the second zoom and opens the clouds. The end is reported when the
 * second zoom is over. The constructor works out both size ranges, so BeginTransition only plays
 * them.
 */
using System.Numerics;

namespace DODezade.UIComponents;

/// <summary>The camera flies through a layer of clouds: towards the ground, or up from it.</summary>
public sealed class CameraThroughCloudsTransition : ViewTransition
{
    private const float CameraTransitionDuration = 0.9f;
    private const float MoveShare = 0.9f;
    private const float Near = 0.5f;
    private const float Far = 1.5f;

    private readonly ICloudsController? cloudsController;
    private readonly (float Start, float End) before;
    private readonly (float Start, float End) after;

    public CameraThroughCloudsTransition(float orthoStart, float orthoEnd, Direction direction)
    {
        if (StageServiceProvider.Instance is null)
            throw new InvalidOperationException("StageServiceProvider instance is needed for CameraThroughCloudsTransition to function.");
        cloudsController = StageServiceProvider.Get<IAnimationsToolboxService>().CloudsController;
        // ZoomIn from 10 to 8 shrinks the size from 10 to 5, then from 12 to 8; ZoomOut grows it
        // from 10 to 15, then from 4 to 8. Both legs move the same way, and the jump between them
        // falls on the change.
        before = (orthoStart, orthoStart * (direction == Direction.ZoomIn ? Near : Far));
        after = (orthoEnd * (direction == Direction.ZoomIn ? Far : Near), orthoEnd);
    }

    public enum Direction
    {
        ZoomIn = 0,
        ZoomOut = 1,
    }

    public override void BeginTransition(bool scaled)
    {
        TellStart();
        var camera = StageServiceProvider.Get<ICameraService>().CurrentCamera!;
        var centre = StageServiceProvider.Get<ISceneService>().GetCurrentScreenConfiguration()!.OptimalCenterPosition;
        var target = new Vector3(centre, camera.Node.Position.Z);
        cloudsController?.SetClouding(scaled);
        // The move takes 0.81 of the zoom's 0.9 seconds, so the camera is centred before the
        // change is told.
        Tween.To(() => camera.Node.Position, place => camera.Node.Position = place, target, CameraTransitionDuration * MoveShare).For(camera);
        Zoom(camera, before).Then(() =>
        {
            TellChange();
            Zoom(camera, after).Then(TellEnd);
            cloudsController?.SetClearing();
        });
    }

    private static Tween Zoom(Camera camera, (float Start, float End) sizes)
    {
        camera.Size = sizes.Start;
        return Tween.To(() => sizes.Start, size => camera.Size = size, sizes.End, CameraTransitionDuration).For(camera);
    }
}
