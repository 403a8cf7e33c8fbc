namespace Velmora.Pictures;

/// <summary>One direction from which light comes, with the depth of the model as seen from there: what lies behind is in its shadow.</summary>
internal sealed class LightRay : IDisposable
{
    private readonly Vector3 right, top;
    private readonly Vector2 origin;
    private readonly float scale, texel;
    private readonly int size;
    private readonly Scratch<float> depth;

    public LightRay(Vector3 direction, ReadOnlySpan<Triangle> model, Vector3 middle, float radius, int size)
    {
        Direction = direction;
        this.size = size;
        var helper = MathF.Abs(direction.Z) > 0.95f ? Vector3.UnitY : Vector3.UnitZ;
        right = Vector3.Normalize(Vector3.Cross(helper, direction));
        top = Vector3.Cross(direction, right);
        scale = (size - 4) / (2 * radius);
        texel = 1 / scale;
        origin = new(size / 2f - scale * Vector3.Dot(middle, right), size / 2f + scale * Vector3.Dot(middle, top));
        depth = new(size * size);
        depth.All.Fill(DepthMap.Nothing);
        new DepthMap(right, top, direction, scale, origin, size, 0, size).Draw(model, depth.All);
    }

    public Vector3 Direction { get; }

    public void Dispose() => depth.Dispose();

    /// <summary>Whether light from here reaches a place on a face that looks to <paramref name="normal"/>.</summary>
    public bool Reaches(Vector3 place, Vector3 normal)
    {
        // A step away from the face keeps it from shading itself.
        place += normal * (texel * 1.6f) + Direction * (texel * 0.8f);
        var x = (int)(origin.X + scale * Vector3.Dot(place, right));
        var y = (int)(origin.Y - scale * Vector3.Dot(place, top));
        return (uint)x >= (uint)size || (uint)y >= (uint)size || depth[y * size + x] <= Vector3.Dot(place, Direction) + texel * 0.4f;
    }
}
