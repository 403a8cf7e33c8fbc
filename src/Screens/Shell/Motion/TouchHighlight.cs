using System.Numerics;

namespace DODezade.UIComponents;

/// <summary>A light that grows where the screen was touched, and goes.</summary>
public sealed class TouchHighlight : Behaviour
{
    private Sequence? fadeIn;

    /// <param name="position">On the screen, from its lower left corner.</param>
    public void PlayHighlight(Vector2 position, Canvas canvas)
    {
        var size = canvas.Box.Size;
        var share = position / new Vector2(Screen.Width, Screen.Height);
        Node.Position = new(share * size - size / 2, 0);
        Node.Scale = new(0, 0, 1);
        fadeIn = new Sequence().Insert(0, Tween.To(() => Node.Scale, scale => Node.Scale = scale, new Vector3(1.5f, 1.5f, 1), 0.25f));
        fadeIn.For(this).Then(Node.Destroy);
    }

    public void Stop() => fadeIn?.Complete();

    protected override void OnAdding() => Node.GetOrAdd<Box>();
}
