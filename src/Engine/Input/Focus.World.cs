using System.Numerics;

namespace Velmora.Engine;

// What stands in the world has no order but its places.
public static partial class Focus
{
    /// <summary>Of one row is what lies no further below its first than this, in canvas units.</summary>
    private const float RowHeight = 30;

    /// <summary>What lies aside counts as so much further away than what lies straight ahead.</summary>
    private const float CostOfAside = 1.2f;

    /// <summary>Row by row, as one reads.</summary>
    private static List<Node> StopsInWorld()
    {
        var stops = new List<Node>();
        foreach (var canvas in Canvas.Roots.Where(static canvas => canvas.IsInWorld))
            AddStops(canvas.Node, stops);
        stops.Sort(static (one, other) => PlaceOf(other).Y.CompareTo(PlaceOf(one).Y));
        var rows = new List<Node>(stops.Count);
        while (rows.Count < stops.Count)
        {
            var top = PlaceOf(stops[rows.Count]).Y;
            rows.AddRange(stops.Skip(rows.Count).TakeWhile(stop => PlaceOf(stop).Y > top - RowHeight).OrderBy(static stop => PlaceOf(stop).X).ToList());
        }

        return rows;
    }

    /// <summary>To the next one that way; from elsewhere to the one in the middle of the screen.</summary>
    private static bool StepInWorld(Key way)
    {
        var stops = StopsInWorld();
        if (stops.Count == 0)
            return false;
        var isThere = Current is not null && stops.Contains(Current);
        var from = isThere ? PlaceOf(Current!) : Camera.Main?.Place ?? default;
        var direction = way switch
        {
            Key.Left => -Vector2.UnitX,
            Key.Right => Vector2.UnitX,
            Key.Up => Vector2.UnitY,
            _ => -Vector2.UnitY,
        };
        var next = stops.Where(stop => !isThere || Vector2.Dot(PlaceOf(stop) - from, direction) > 1).MinBy(stop =>
        {
            var step = PlaceOf(stop) - from;
            var ahead = Vector2.Dot(step, direction);
            return isThere ? ahead + (step - ahead * direction).Length() * CostOfAside : step.Length();
        });
        if (next is not null)
            Set(next, byKeyboard: true);
        return true;
    }

    private static Vector2 PlaceOf(Node stop) => stop.Get<Box>() is { } box ? box.WorldRect.Center : new(stop.WorldPosition.X, stop.WorldPosition.Y);
}
