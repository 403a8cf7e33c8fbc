/*
 * Draws a band of pixel rows from the depth test to the finished pixels, on buffers that are used
 * again for the next band. Draw first finds the face in front at each sample, then looks up
 * material, place and normal there, or on the ground where no face is. Only when the whole band is
 * known do relief, light and edges follow, since they read neighbouring samples, and DrawPixel
 * comes last. All steps index the buffers by desk row and add first to get the sample row in the
 * picture.
 */
namespace Velmora.Pictures;

/// <summary>The desk on which one worker draws some rows of a picture, with two more above and below for what neighbours tell.</summary>
internal sealed partial class Strip : IDisposable
{
    private const int Margin = 2;

    private readonly Renderer renderer;
    private readonly Viewpoint view;
    private readonly Quality quality;
    private readonly Material? ground;
    private readonly int samples, width, rows, height;
    private readonly float scale;
    private readonly Scratch<float> depth;
    private readonly Scratch<int> faces;
    private readonly Scratch<Sample> all;
    /// <summary>
    /// The sample row of the picture that lies in row 0 of the desk: 46 for pixel row 16 at 3
    /// samples, and -2 for the top strip.
    /// </summary>
    private int first;

    public Strip(Renderer renderer, int pixelRows)
    {
        this.renderer = renderer;
        (view, quality, ground) = (renderer.Shot.View, renderer.Shot.Quality, renderer.Shot.Ground);
        samples = quality.Samples;
        width = view.Width * samples;
        height = view.Height * samples;
        // An even number of rows, because the light of the sky is measured on every second one.
        rows = pixelRows * samples + 2 * Margin;
        scale = view.Scale * samples;
        depth = new(width * rows);
        faces = new(width * rows);
        all = new(width * rows);
    }

    public void Dispose()
    {
        depth.Dispose();
        faces.Dispose();
        all.Dispose();
    }

    public void Draw(int pixelRow)
    {
        first = pixelRow * samples - Margin;
        // The desk still holds the strip before. Clearing also leaves IsSeen false on rows beyond
        // the picture, which the loop below skips and later steps rely on.
        depth.All.Fill(DepthMap.Nothing);
        faces.All.Fill(-1);
        all.All.Clear();
        new DepthMap(view.Right, view.Top, view.Eye, scale, view.Origin * samples, width, first, rows).Draw(renderer.Model, depth.All, faces.All);

        for (var row = 0; row < rows; row++)
        {
            if (first + row < 0 || first + row >= height)
                continue;
            for (var x = 0; x < width; x++)
            {
                if (faces[row * width + x] >= 0)
                    LookAtModel(x, row);
                else if (ground is not null || quality.CastsShadow)
                    LookAtGround(x, row);
            }
        }
        // Has to come before CollectLight, which weighs the sky by the normals that are changed
        // here.
        if (quality.Samples == 1 && ground is { Relief: > 0 })
            RaiseGround(ground);
        CollectLight();
        FindEdges();
        // The margins are not drawn, and the last strip stops at the bottom of the picture.
        for (var row = 0; row < (rows - 2 * Margin) / samples && pixelRow + row < view.Height; row++)
        {
            for (var x = 0; x < view.Width; x++)
                DrawPixel(x, pixelRow + row, Margin + row * samples);
        }
    }

    private void LookAtModel(int x, int row)
    {
        ref readonly var face = ref renderer.Model[faces[row * width + x]];
        var (b, c) = Shares(in face, x + 0.5f, first + row + 0.5f);
        var a = 1 - b - c;
        var (normal, plane) = (Vector3.Normalize(face.NormalA * a + face.NormalB * b + face.NormalC * c), face.Normal);
        // A face seen from behind is turned to the eye, so that both sides of a thin sheet are lit
        // as fronts.
        if (Vector3.Dot(plane, view.Eye) < 0)
            (normal, plane) = (-normal, -plane);
        var pattern = face.PatternA * a + face.PatternB * b + face.PatternC * c;
        var point = new Surface
        {
            Place = face.A * a + face.B * b + face.C * c,
            Normal = normal,
            U = pattern.X,
            V = pattern.Y,
            Seed = face.Seed,
            Alpha = 1,
        };
        Keep(x, row, point, face.Material, plane, face.Along, face.Up);
    }

    private void LookAtGround(int x, int row)
    {
        // The view counts in pixels, the desk in samples, hence the division; the half aims at the
        // middle of the sample.
        var place = view.OnGround((x + 0.5f) / samples, (first + row + 0.5f) / samples);
        var point = new Surface { Place = place, Normal = Vector3.UnitZ, U = place.X, V = place.Y, Alpha = ground is null ? 0 : 1 };
        Keep(x, row, point, ground, Vector3.UnitZ, Vector3.UnitX, Vector3.UnitY);
    }

    private void Keep(int x, int row, Surface point, Material? material, Vector3 plane, Vector3 along, Vector3 up)
    {
        var normal = point.Normal;
        if (material is not null)
        {
            // Copied before Look changes the point, so that both probes start from the same
            // untouched surface.
            var (ahead, above) = (point, point);
            material.Look(ref point);
            // With one sample per pixel the relief of the ground is left to RaiseGround, which
            // needs no further calls of Look.
            if (material.Relief > 0 && point.Alpha > 0 && (material != ground || quality.Samples > 1))
            {
                var step = material.Grain;
                (ahead.U, ahead.Place) = (ahead.U + step, ahead.Place + along * step);
                (above.V, above.Place) = (above.V + step, above.Place + up * step);
                material.Look(ref ahead);
                material.Look(ref above);
                // Height differences over one grain become a slope, and the normal leans away from
                // the side that rises. With relief 0.5 and grain 0.1, a rise of 0.02 tilts it by
                // 0.1; the limit of 1.6 keeps steep steps from laying it flat.
                var slope = material.Relief / step;
                normal = Vector3.Normalize(normal
                    - along * Clamp((ahead.Height - point.Height) * slope, -1.6f, 1.6f)
                    - up * Clamp((above.Height - point.Height) * slope, -1.6f, 1.6f));
            }
        }
        all[row * width + x] = new()
        {
            Place = point.Place,
            Normal = normal,
            Face = plane,
            Color = point.Color,
            Glow = point.Glow,
            Gloss = point.Gloss,
            Alpha = point.Alpha,
            Height = point.Height,
            IsSeen = true,
        };
    }

    /// <summary>The relief of wide land, from the heights of neighbouring samples: asking the material again would take three times as long.</summary>
    private void RaiseGround(Material land)
    {
        // Runs only at one sample per pixel, so a step of one pixel is also the step to the next
        // sample. The view is parallel, and the steps measured at the corner hold everywhere; y -1
        // leads up the picture.
        var (start, right, down) = (view.OnGround(0, 0), view.OnGround(1, 0), view.OnGround(0, -1));
        var (along, back) = (right - start, down - start);
        var (alongStep, backStep) = (along.Length(), back.Length());
        (along, back) = (along / alongStep, back / backStep);
        // Starts at 1 because the row above is read. Only normals are written and only heights are
        // read, so working in place is sound; samples without a seen neighbour above or to the
        // right keep their normal.
        for (var row = 1; row < rows; row++)
        {
            for (var x = 0; x + 1 < width; x++)
            {
                var at = row * width + x;
                if (faces[at] >= 0 || !all[at].IsSeen || !all[at + 1].IsSeen || !all[at - width].IsSeen)
                    continue;
                var (rise, climb) = ((all[at + 1].Height - all[at].Height) / alongStep, (all[at - width].Height - all[at].Height) / backStep);
                all[at].Normal = Vector3.Normalize(Vector3.UnitZ - along * Clamp(rise * land.Relief, -1.6f, 1.6f) - back * Clamp(climb * land.Relief, -1.6f, 1.6f));
            }
        }
    }

    /// <summary>How much the corners B and C count at a sample.</summary>
    private (float B, float C) Shares(in Triangle face, float x, float y)
    {
        // Corners are projected as in the depth map, in samples and with y pointing down, to match
        // the x and y passed in.
        var origin = view.Origin * samples;
        var a = new Vector2(Vector3.Dot(face.A, view.Right), -Vector3.Dot(face.A, view.Top)) * scale + origin;
        var b = new Vector2(Vector3.Dot(face.B, view.Right), -Vector3.Dot(face.B, view.Top)) * scale + origin - a;
        var c = new Vector2(Vector3.Dot(face.C, view.Right), -Vector3.Dot(face.C, view.Top)) * scale + origin - a;
        var (right, down) = (x - a.X, y - a.Y);
        // Twice the area, with a sign that cancels in the division, so either winding works. With
        // b (4, 0), c (0, 4) and a sample at (1, 2) from A, the area is 16, B counts 4 / 16 and C
        // 8 / 16, which leaves 0.25 for A. The clamp holds samples just outside the edge to the
        // corners' range.
        var area = b.X * c.Y - c.X * b.Y;
        return (Clamp((c.Y * right - c.X * down) / area), Clamp((b.X * down - b.Y * right) / area));
    }
}
