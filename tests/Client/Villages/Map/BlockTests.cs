/*
 * Checks how BlockAxis cuts an axis of 801 cells, from -400 to 400, into blocks of 10 that repeat
 * in copies beyond both edges, and how cells lead back to blocks.
 */
using DODezade.Map;

namespace Velmora.Tests.Client.Map;

public sealed class BlockTests
{
    private readonly BlockAxis axis = new(Cells: 801, BlockSize: 10);

    /// <summary>The world goes on over its edge, and its last block is one cell wide.</summary>
    [Theory]
    [InlineData(0, 0, 0, 10, -400, -395f)]
    [InlineData(5, 5, 0, 10, -350, -345f)]
    [InlineData(80, 80, 0, 1, 400, 400f)]
    [InlineData(81, 0, 1, 10, -400, 406f)]
    [InlineData(-1, 80, -1, 1, 400, -401f)]
    [InlineData(-81, 0, -1, 10, -400, -1196f)]
    public void A_block_has_its_place_in_every_copy_of_the_world(int block, int normalised, int copy, int size, int firstCell, float place) =>
        Assert.Equal((normalised, copy, size, firstCell, place), (axis.Normalise(block), axis.Copy(block), axis.RealSize(block), axis.FirstCell(block), axis.Place(block)));

    [Theory]
    [InlineData(101)]
    [InlineData(200)]
    [InlineData(205)]
    public void The_blocks_of_a_world_of_any_size_leave_no_gap(int cells)
    {
        var world = new BlockAxis(cells, BlockSize: 10);
        // The loop crosses the seams to the neighbouring copies, where a short last block (one
        // cell for 101, five for 205) meets a full one; there too the end of a block must be the
        // start of the next.
        for (var block = -world.Blocks; block <= world.Blocks; block++)
            Assert.Equal(world.Place(block) - (world.RealSize(block) / 2) + world.RealSize(block), world.Place(block + 1) - (world.RealSize(block + 1) / 2));
    }

    /// <summary>
    /// Distance counts from first cells, not middles: -394 is closer to -390, where block 1 starts,
    /// than to -400. The ties -395 and -385 go to the even blocks 0 and 2.
    /// </summary>
    [Theory]
    [InlineData(-400, 0)]
    [InlineData(-395, 0)]
    [InlineData(-394, 1)]
    [InlineData(-385, 2)]
    [InlineData(400, 80)]
    [InlineData(401, 81)]
    [InlineData(-401, -1)]
    [InlineData(-410, -2)]
    [InlineData(-1201, -81)]
    public void A_cell_leads_to_the_nearest_block(int cell, int block) => Assert.Equal(block, axis.Nearest(cell));
}
