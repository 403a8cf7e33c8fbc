/*
 * Makes a mesh from a grid of points, with two triangles for each square that has all four
 * corners. All points are fetched before the first face is built, because a normal needs the
 * neighbours on both sides.
 */
namespace Velmora.Pictures;

public partial class Model
{
    /// <summary>A smooth skin over a grid of points; where one is missing, there is a hole.</summary>
    public void Terrain(int columns, int rows, Func<int, int, Vector3?> point, Material material)
    {
        var points = new Vector3?[columns, rows];
        Workshop.For(columns, i =>
        {
            for (var j = 0; j < rows; j++)
                points[i, j] = point(i, j);
        });
        for (var i = 0; i + 1 < columns; i++)
        {
            for (var j = 0; j + 1 < rows; j++)
            {
                // One missing point inside the grid takes away the four squares around it.
                if (points[i, j] is not { } a || points[i + 1, j] is not { } b || points[i + 1, j + 1] is not { } c || points[i, j + 1] is not { } d)
                    continue;
                var (na, nb, nc, nd) = (Out(i, j), Out(i + 1, j), Out(i + 1, j + 1), Out(i, j + 1));
                Face(a, b, c, On(a), On(b), On(c), material, 3, na, nb, nc);
                Face(a, c, d, On(a), On(c), On(d), material, 3, na, nc, nd);
            }
        }

        static Vector2 On(Vector3 p) => new(p.X, p.Y);

        Vector3 Out(int i, int j)
        {
            var here = points[i, j]!.Value;
            // Beyond the rim or at a hole the point stands in for its neighbour, so the slope is
            // taken from one side only. If both neighbours are missing, the cross product is zero
            // and the normal points up.
            Vector3 Next(int column, int row) => (column >= 0 && row >= 0 && column < columns && row < rows ? points[column, row] : null) ?? here;
            var normal = Vector3.Cross(Next(i + 1, j) - Next(i - 1, j), Next(i, j + 1) - Next(i, j - 1));
            return normal.LengthSquared() > 1e-12f ? normal : Vector3.UnitZ;
        }
    }
}
