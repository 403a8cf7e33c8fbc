/*
 * Checks which sprites MapCellRenderer picks for a map cell, near and from afar, by name and in
 * the order they are added. Names runs Draw into a fresh list and returns the names, so an exact
 * comparison also fixes the drawing order. Movements are asked for separately through GetMovement,
 * which also gives place, scale and order.
 */
using System.Numerics;
using DODezade.Map;

namespace Velmora.Tests.Client.Map;

public sealed class CellPictureTests
{
    /// <summary>
    /// The only adventure is on map id 9, so only a cell with that id can get a difficulty sign.
    /// </summary>
    private readonly Dictionary<int, Adventure> adventures = new() { [9] = new() { mapId = 9, difficulty = 1 } };

    /// <summary>
    /// The directions become part of the name. Only land joined on all four sides gets a number
    /// too, which changes with the place: sea-nwse-1 at (1, 2), but plain sea-nws with one side
    /// open.
    /// </summary>
    [Theory]
    [InlineData(MapCell.GroundType.Forest, 50, 0, "ne", "wald-ne")]
    [InlineData(MapCell.GroundType.Forest, 50, 0, "", "wald-")]
    [InlineData(MapCell.GroundType.Sea, 1, 2, "nwse", "sea-nwse-1")]
    [InlineData(MapCell.GroundType.Sea, 1, 2, "nws", "sea-nws")]
    [InlineData(MapCell.GroundType.Desert, -5, 3, "nwse", "desert-nwse-2")]
    [InlineData(MapCell.GroundType.Desert, 0, 0, "nwse", "desert-nwse-0")]
    [InlineData(MapCell.GroundType.DesertWild, 50, 0, "", "desert_w")]
    public void Land_joins_with_its_neighbours(MapCell.GroundType ground, int x, int y, string directions, string name) =>
        Assert.Contains(name, Names(new() { x = x, y = y, groundTypeEnum = ground, sameGroundTypeInDirections = directions, neighborRegionInfo = 15 }));

    /// <summary>
    /// Burnt land hides the riches: at (15, 15) and (16, 15) the distribution 3 does not show,
    /// while at (16, 16) it gives grassland2. From afar, or with the distribution 99, the ground is
    /// grassland0. Being drawn first, it is element 0.
    /// </summary>
    [Theory]
    [InlineData(15, 15, 3, false, "dark-nw")]
    [InlineData(16, 15, 3, true, "dark-nw")]
    [InlineData(16, 16, 3, false, "grassland2")]
    [InlineData(16, 16, 3, true, "grassland0")]
    [InlineData(16, 16, 99, false, "grassland0")]
    public void The_ground_shows_its_riches_and_the_burnt_land(int x, int y, int distribution, bool isFar, string name) =>
        Assert.Equal(name, Names(new() { x = x, y = y, landDistribution = distribution, sameRegionDirections = "nw" }, isFar: isFar)[0]);

    [Fact]
    public void From_afar_only_what_matters_is_shown()
    {
        // One cell carries nearly everything at once, so the lists below show what is left out
        // from afar and what takes the place of what.
        var cell = new MapCell
        {
            id = 9,
            x = 50,
            neighborRegionInfo = 3,
            typeEnum = MapCell.Type.OccupiedOasis,
            oasis = new OccupiedOasis { type = 5 },
            village = new Village { tribeId = 3, population = 300 },
        };
        var signs = new MapPlayerData { markId = 2, flags = [4, 6, 1, 1] };

        Assert.Equal(
            ["grassland0", "vid3dorf2", "mark-regionBorder-top", "mark-regionBorder-left", "difficulty-1", "fullOasisType5Occupied", "mark2_60", "flag-4", "flag-6", "flag-1", "flag-1"],
            Names(cell, signs));
        // From afar borders, difficulty and flags go. The player's mark takes the place of the
        // oasis, which shows only when there is no mark, as in the next check.
        Assert.Equal(["grassland0", "vid3dorf2", "mark2_256_LessDetailed"], Names(cell, signs, isFar: true));
        Assert.Equal(["grassland0", "vid3dorf2", "fullOasisType5Occupied"], Names(cell, isFar: true));
        Assert.Contains("fullOasisType0Free", Names(new() { x = 50, typeEnum = MapCell.Type.FreeOasis }));
    }

    /// <summary>
    /// The order in the list does not matter: raid wins though it comes last, attack though it
    /// comes first. An unknown type gives no movement at all.
    /// </summary>
    [Theory]
    [InlineData("support return raid", "raid1", -0.05f, 0.05f)]
    [InlineData("reinforcement spy", "spy1", -0.05f, 0.05f)]
    [InlineData("reinforcement", "reinforcement1", -0.34f, -0.34f)]
    [InlineData("attack support", "attack1", -0.05f, 0.05f)]
    [InlineData("swimming", null, 0, 0)]
    public void The_most_urgent_movement_is_shown_after_the_flags(string types, string? name, float x, float y)
    {
        var signs = new MapPlayerData { flags = [1, 2, 3, 4], movementTypes = [.. types.Split(' ')] };
        var near = MapCellRenderer.GetMovement(signs, isZoomedOut: false);
        Assert.Equal(name, near?.Name);
        if (near is null)
            return;
        Assert.Equal(0, Vector2.Distance(new(x, y), near.Value.Place), 4);
        // From afar the place no longer depends on the type: it is zero, at full scale. A missing
        // movement would turn into an all-zero tuple and fail on scale and order.
        Assert.Equal((default, 1f, 37), MapCellRenderer.GetMovement(signs, isZoomedOut: true) is { } far ? (far.Place, far.Scale, far.Order) : default);
    }

    private string[] Names(MapCell cell, MapPlayerData? signs = null, bool isFar = false)
    {
        var sprites = new List<CellSprite>();
        MapCellRenderer.Draw(cell, signs, adventures, isFar, sprites);
        return [.. sprites.Select(sprite => sprite.Name)];
    }
}
