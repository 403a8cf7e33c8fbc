/*
 * Turns a distance function, negative inside, into a mesh with one corner for each cell that the
 * skin crosses. Solid has SolidGrid take the distances, walks the cells once to collect corners,
 * then works out the normals, and walks the cells again to join the corners around each crossed
 * edge. cornerOf ties the two walks together: the first fills it and the second reads it, both by
 * the index of a cell's lowest point. The triangles go through Face, so they land at the place set
 * last.
 */
namespace Velmora.Pictures;

public partial class Model
{
    /// <summary>
    /// The skin of a solid that is told by its distance. A grid is laid over it; where the skin passes through a cell, the cell
    /// gets a corner of the mesh.
    /// </summary>
    public void Solid(Func<Vector3, float> distance, Vector3 low, Vector3 high, float step, Material material)
    {
        using var grid = new SolidGrid(distance, low, high, step);
        var corners = new List<Vector3>();
        using var cornerOf = new Scratch<int>(grid.Count);
        // Corners are numbered in the order of the walk, and -1 marks a cell that the skin misses.
        // This works because ForEachCell visits one cell after the other; Add would not bear two
        // at once.
        grid.ForEachCell((x, y, z, at) => cornerOf[at] = grid.Crossing(x, y, z) is { } corner ? Add(corner) : -1);
        var normals = new Vector3[corners.Count];
        // Each part fills its own 256 slots, so the order of the parts doesn't matter. 600 corners
        // give 600 / 256 + 1 = 3 parts; with 512 the third part is empty, as Math.Min ends its
        // loop at once.
        Workshop.For(corners.Count / 256 + 1, part =>
        {
            for (var i = part * 256; i < Math.Min(corners.Count, part * 256 + 256); i++)
                normals[i] = grid.Normal(corners[i]);
        });

        var seed = NextSeed();
        // As many squares as corners, in two faces each.
        faces.EnsureCapacity(faces.Count + corners.Count * 2);
        grid.ForEachCell((x, y, z, at) =>
        {
            // The faces below look one cell back. At the low border that index would wrap into the
            // row or layer before, so these cells only serve as neighbours.
            if (x == 0 || y == 0 || z == 0)
                return;
            // Each edge of the grid that the skin crosses is the middle of a face between the four cells around it.
            var isInside = grid.IsInside(at);
            // The edge along x is shared by four cells that differ in y and z. They are named in a
            // circle, so that a, b, c and a, c, d make up the square. The winding is the same
            // whichever end is inside; Face turns the flat normal to the side of the corner
            // normals.
            if (isInside != grid.IsInside(at + grid.X))
                Face4(cornerOf[at - grid.Y - grid.Z], cornerOf[at - grid.Z], cornerOf[at], cornerOf[at - grid.Y]);
            if (isInside != grid.IsInside(at + grid.Y))
                Face4(cornerOf[at - grid.X - grid.Z], cornerOf[at - grid.Z], cornerOf[at], cornerOf[at - grid.X]);
            if (isInside != grid.IsInside(at + grid.Z))
                Face4(cornerOf[at - grid.X - grid.Y], cornerOf[at - grid.Y], cornerOf[at], cornerOf[at - grid.X]);
        });

        int Add(Vector3 corner)
        {
            corners.Add(corner);
            return corners.Count - 1;
        }

        void Face4(int a, int b, int c, int d)
        {
            if (a < 0 || b < 0 || c < 0 || d < 0)
                return;
            Face(corners[a], corners[b], corners[c], On(a), On(b), On(c), material, seed, normals[a], normals[b], normals[c]);
            Face(corners[a], corners[c], corners[d], On(a), On(c), On(d), material, seed, normals[a], normals[c], normals[d]);
        }

        // The pattern is laid on along x and z. On a level face it shrinks to a line, and Face
        // then chooses directions of its own.
        Vector2 On(int i) => new(corners[i].X, corners[i].Z);
    }

    /// <summary>The distances at the points of a grid.</summary>
    private sealed class SolidGrid : IDisposable
    {
        private const int Block = 4;

        private readonly Func<Vector3, float> distance;
        private readonly Vector3 low;
        private readonly float step;
        private readonly int width, depth, height;
        private readonly Scratch<float> values;

        public SolidGrid(Func<Vector3, float> distance, Vector3 low, Vector3 high, float step)
        {
            (this.distance, this.low, this.step) = (distance, low, step);
            (width, depth, height) = (Points(high.X - low.X), Points(high.Y - low.Y), Points(high.Z - low.Z));
            (X, Y, Z) = (1, width, width * depth);
            // The sizes and strides must be set before this, as Count and FillBlock read them. The
            // layers of blocks are rounded up: 10 points in height give (10 + 3) / 4 = 3, and
            // FillBlock cuts off what sticks out.
            values = new(Count);
            Workshop.For((height + Block - 1) / Block, layer =>
            {
                for (var y = 0; y < depth; y += Block)
                {
                    for (var x = 0; x < width; x += Block)
                        FillBlock(x, y, layer * Block);
                }
            });
            // One point for the start and one to reach past the high end: a size of 1 with a step
            // of 0.3 gives 3 + 2 = 5 points, the last at 1.2.
            int Points(float size) => (int)(size / step) + 2;
        }

        /// <summary>The way from a point to the next one in each direction.</summary>
        public int X { get; }

        public int Y { get; }

        public int Z { get; }

        public int Count => width * depth * height;

        public void Dispose() => values.Dispose();

        /// <summary>
        /// Zero counts as outside. Crossing must use the same test, or a crossed edge could lack
        /// the corners around it.
        /// </summary>
        public bool IsInside(int at) => values[at] < 0;

        public void ForEachCell(Action<int, int, int, int> visit)
        {
            for (var z = 0; z < height - 1; z++)
            {
                for (var y = 0; y < depth - 1; y++)
                {
                    for (var x = 0; x < width - 1; x++)
                        visit(x, y, z, x + y * Y + z * Z);
                }
            }
        }

        /// <summary>The mean of the places where the skin crosses the edges of a cell; null if it doesn't.</summary>
        public Vector3? Crossing(int x, int y, int z)
        {
            var at = x + y * Y + z * Z;
            var (sum, count) = (Vector3.Zero, 0);
            for (var corner = 0; corner < 8; corner++)
            {
                for (var axis = 1; axis < 8; axis <<= 1)
                {
                    // The bits 1, 2 and 4 of a corner stand for x, y and z. Starting only from the
                    // end without the bit meets each of the twelve edges once.
                    if ((corner & axis) != 0)
                        continue;
                    var (a, b) = (values[at + Offset(corner)], values[at + Offset(corner | axis)]);
                    if (a < 0 == b < 0)
                        continue;
                    // The signs differ here, so a - b is never zero. With a = -1 and b = 3 the
                    // skin lies at -1 / -4 = 0.25 of the edge.
                    sum += Vector3.Lerp(Corner(corner), Corner(corner | axis), a / (a - b));
                    count++;
                }
            }
            return count == 0 ? null : low + (new Vector3(x, y, z) + sum / count) * step;
        }

        /// <summary>
        /// The slope of the distance, from samples a third of a step to both sides. It isn't of
        /// length 1, as Face normalizes it; where the slope vanishes, up stands in, since a zero
        /// vector can't be normalized.
        /// </summary>
        public Vector3 Normal(Vector3 place)
        {
            var near = step * 0.35f;
            var normal = new Vector3(
                distance(place + V(near, 0, 0)) - distance(place - V(near, 0, 0)),
                distance(place + V(0, near, 0)) - distance(place - V(0, near, 0)),
                distance(place + V(0, 0, near)) - distance(place - V(0, 0, near)));
            return normal.LengthSquared() > 1e-12f ? normal : Vector3.UnitZ;
        }

        /// <summary>Far from the skin one distance stands for the whole block.</summary>
        private void FillBlock(int x, int y, int z)
        {
            // The farthest point of a block is 2 * √3, about 3.5 steps, from its middle, and the
            // limit is 4 * 2.2 = 8.8 steps. So the function may change about 2.5 times as fast as
            // a true distance before a block that holds skin could be taken for far.
            const float safety = 2.2f;
            var middle = distance(low + new Vector3(x + Block / 2f, y + Block / 2f, z + Block / 2f) * step);
            var isFar = MathF.Abs(middle) > Block * step * safety;
            for (var k = z; k < Math.Min(height, z + Block); k++)
            {
                for (var j = y; j < Math.Min(depth, y + Block); j++)
                {
                    for (var i = x; i < Math.Min(width, x + Block); i++)
                        values[i + j * Y + k * Z] = isFar ? middle : distance(low + new Vector3(i, j, k) * step);
                }
            }
        }

        private int Offset(int corner) => (corner & 1) * X + (corner >> 1 & 1) * Y + (corner >> 2) * Z;

        private static Vector3 Corner(int corner) => new(corner & 1, corner >> 1 & 1, corner >> 2);
    }
}
