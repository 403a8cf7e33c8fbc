namespace Velmora.Pictures;

/// <summary>A small picture that is put into a larger one many times, with the point that stands on the ground.</summary>
public sealed record Stamp(SKBitmap Picture, Vector2 Foot) : IDisposable
{
    private const float Margin = 0.6f;

    /// <summary>Draws what is built, as seen in the village, with so many pixels per unit.</summary>
    public static Stamp Of(Builder builder, Lighting light, float scale, Quality? quality = null)
    {
        var (low, high) = (new Vector2(-1), new Vector2(1));
        var view = Viewpoint.Village(1, 1, scale, 0, 0);
        foreach (var face in builder.Faces)
        {
            foreach (var corner in (ReadOnlySpan<Vector3>)[face.A, face.B, face.C])
            {
                // The shadow falls to the right and is about as long as the thing is high.
                var place = new Vector2(Vector3.Dot(corner, view.Right), -Vector3.Dot(corner, view.Top));
                (low, high) = (Vector2.Min(low, place), Vector2.Max(high, place + new Vector2(corner.Z * 0.6f, 0)));
            }
        }
        var foot = new Vector2(MathF.Ceiling((Margin - low.X) * scale), MathF.Ceiling((Margin - low.Y) * scale));
        var size = (high + new Vector2(Margin)) * scale + foot;
        view = view with { Width = (int)size.X + 1, Height = (int)size.Y + 1, Origin = foot };
        return new(new Shot(builder, view) { Quality = quality ?? Shot.Standard.For(view.Width) }.Draw(light), foot);
    }

    public void Put(SKCanvas canvas, Vector2 place) =>
        canvas.DrawBitmap(Picture, MathF.Round(place.X - Foot.X), MathF.Round(place.Y - Foot.Y), SKSamplingOptions.Default);

    public void Dispose() => Picture.Dispose();
}
