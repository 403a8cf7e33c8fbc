/*
 * Sets the node's angle each frame from the game clock instead of adding up steps, so spinners
 * turn in step: 0.45 seconds into a round gives -180 degrees.
 */
namespace Velmora.Screens.Kit;

/// <summary>A turning ring: something is under way.</summary>
public sealed class Spinner : Ring
{
    private const float SecondsARound = 0.9f;

    public Spinner() => (Value, Thickness) = (0.28f, 3);

    protected override void OnAdding()
    {
        base.OnAdding();
        Box.Size = new(22);
    }

    protected override void OnFrame() =>
        Node.Angles = new(0, 0, (float)(-360 * (Clock.GameTime / SecondsARound % 1)));
}
