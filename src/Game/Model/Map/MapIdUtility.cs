using DODezade.Generated.GraphQL;
using Velmora.Rules;

namespace DODezade.Utilities;

/// <summary>
/// Cells of this game world by id and by place. While its size is unknown, or an even number that leaves it without a middle,
/// everything lies at (0, 0).
/// </summary>
public static class MapIdUtility
{
    public static int CoordinatesToId((int X, int Y) coordinates, MapConfiguration? mapConfiguration = null) =>
        GetSize(mapConfiguration) is var (width, height) ? WorldMap.CellId(coordinates.X, coordinates.Y, width, height) : 0;

    public static (int X, int Y) IdToCoordinates(int id) =>
        GetSize() is var (width, height) ? WorldMap.Cell(id, width, height) : (0, 0);

    /// <param name="direction">0 for x, 1 for y.</param>
    public static float SanitizeCoordinateToWorld(float coord, int direction) =>
        GetSize() is { } size ? WorldMap.Wrap(coord, direction == 0 ? size.Width : size.Height) : coord;

    /// <inheritdoc cref="SanitizeCoordinateToWorld(float, int)"/>
    public static int SanitizeCoordinateToWorld(int coord, int direction) =>
        (int)MathF.Round(SanitizeCoordinateToWorld((float)coord, direction));

    public static bool IsUsable(MapConfiguration map) => map is { width: > 0, height: > 0 } && int.IsOddInteger(map.width) && int.IsOddInteger(map.height);

    /// <summary>In cells; over the edge of the world where it allows that.</summary>
    public static float GetDistance((int X, int Y) source, (int X, int Y) destination, BootstrapData? bootstrap)
    {
        SanityCheckUtil.CheckForNull<ArgumentNullException>(bootstrap, "bootstrap parameter can't be null.");
        SanityCheckUtil.CheckForNull<ArgumentNullException>(bootstrap.serverSupportedFeatures, "serverSupportedFeatures parameter can't be null.");
        SanityCheckUtil.CheckForNull<ArgumentNullException>(bootstrap.mapConfiguration, "mapConfiguration parameter can't be null.");
        var map = bootstrap.mapConfiguration;
        return WorldMap.Distance(source, destination, map.width, map.height, bootstrap.serverSupportedFeatures.travelOverTheWorldEdge);
    }

    private static (int Width, int Height)? GetSize(MapConfiguration? given = null) =>
        (given ?? BootstrapData.GetNoFetch().mapConfiguration) is { } map && IsUsable(map) ? (map.width, map.height) : null;
}
