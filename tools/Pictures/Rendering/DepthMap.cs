/*
 * Rasterizes triangles into a depth grid seen along a given direction, as LightRay does for
 * shadows. Draw projects the corners with Column and Row, then walks the samples inside each
 * triangle's bounds and keeps the greatest depth along near. The caller owns the grids, of width
 * times rows samples, and fills the depths with Nothing beforehand; several calls may then add to
 * the same grid.
 */
namespace Velmora.Pictures;

/// <summary>Draws faces into a grid that keeps the nearest depth of each sample and, if wanted, the number of the face.</summary>
internal readonly struct DepthMap(Vector3 right, Vector3 top, Vector3 near, float scale, Vector2 origin, int width, int firstRow, int rows)
{
    /// <summary>
    /// Far below the depths of a model, so the first face to cover a sample replaces it.
    /// </summary>
    public const float Nothing = -1e9f;

    public void Draw(ReadOnlySpan<Triangle> model, Span<float> depth, Span<int> faces = default)
    {
        for (var i = 0; i < model.Length; i++)
        {
            ref readonly var face = ref model[i];
            var (y0, y1, y2) = (Row(face.A), Row(face.B), Row(face.C));
            // Samples lie at the middle of rows, at row + 0.5. A face from 2.3 to 4.6 covers rows
            // 2 to 4; one that falls between two middles gives from > to and is skipped.
            var from = Math.Max(0, (int)MathF.Ceiling(MathF.Min(y0, MathF.Min(y1, y2)) - 0.5f));
            var to = Math.Min(rows - 1, (int)MathF.Floor(MathF.Max(y0, MathF.Max(y1, y2)) - 0.5f));
            if (from > to)
                continue;
            var (x0, x1, x2) = (Column(face.A), Column(face.B), Column(face.C));
            var left = Math.Max(0, (int)MathF.Ceiling(MathF.Min(x0, MathF.Min(x1, x2)) - 0.5f));
            var end = Math.Min(width - 1, (int)MathF.Floor(MathF.Max(x0, MathF.Max(x1, x2)) - 0.5f));
            // Twice the area, with a sign that depends on the winding. The shares are divided by
            // it, so the sign cancels out and faces are drawn from both sides; near 0 the division
            // would blow up.
            var area = (x1 - x0) * (y2 - y0) - (x2 - x0) * (y1 - y0);
            if (left > end || MathF.Abs(area) < 1e-9f)
                continue;

            // Shares of the corners B and C in a sample change by the same amount with every column and row.
            var (bByX, bByY) = ((y2 - y0) / area, (x0 - x2) / area);
            var (cByX, cByY) = ((y0 - y1) / area, (x1 - x0) / area);
            var z0 = Vector3.Dot(face.A, near);
            var (zByB, zByC) = (Vector3.Dot(face.B, near) - z0, Vector3.Dot(face.C, near) - z0);
            var zByX = bByX * zByB + cByX * zByC;
            for (var row = from; row <= to; row++)
            {
                var (x, y) = (left + 0.5f - x0, row + 0.5f - y0);
                var (b, c) = (bByX * x + bByY * y, cByX * x + cByY * y);
                var z = z0 + b * zByB + c * zByC;
                // The shares and the depth advance in the loop header, so they keep step even when
                // a sample is skipped.
                for (var at = row * width + left; at <= row * width + end; at++, b += bByX, c += cByX, z += zByX)
                {
                    // The small tolerance keeps neighbouring faces from leaving gaps along a
                    // shared edge. At equal depth the face drawn first stays.
                    if (b < -1e-5f || c < -1e-5f || b + c > 1.00001f || z <= depth[at])
                        continue;
                    depth[at] = z;
                    if (!faces.IsEmpty)
                        faces[at] = i;
                }
            }
        }
    }

    private float Column(Vector3 place) => origin.X + scale * Vector3.Dot(place, right);

    /// <summary>
    /// Rows count downwards while top points up, hence the minus. Taking off firstRow lets a grid
    /// cover just a strip of the picture.
    /// </summary>
    private float Row(Vector3 place) => origin.Y - scale * Vector3.Dot(place, top) - firstRow;
}
