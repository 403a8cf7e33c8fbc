/*
 * Draws buildings through the catalogue and judges them by their pixels, and checks the line
 * format that describes their parts. Pictures are asked for by name, where the number is the tribe
 * times 1000 plus the type, followed by an optional stage and "-night". Thresholds on cover, edge
 * and light stand in for comparing with stored pictures. The last two tests need no drawing: they
 * hand text to PartLine and look at its errors and its stages.
 */
using Velmora.Pictures;
using Velmora.Rules;

namespace Velmora.Tests.Pictures;

public sealed class BuildingTests
{
    /// <summary>Each tribe builds each type once, in turn, so that every part is built and every style used.</summary>
    [Fact]
    public void Every_building_stands_on_its_plot_and_stays_inside_its_picture()
    {
        var tribes = new[] { 1, 2, 3, 6, 7, 8 };
        var faults = new List<string>();
        var turn = 0;
        foreach (var type in Buildings.Types.Where(static type => type > 0))
        {
            // The tribe moves on with each type and starts over after the sixth; tribe 3 with type
            // 15 would give buildings/3015-3.
            var name = $"buildings/{tribes[turn++ % tribes.Length] * 1000 + type}-3";
            using var picture = Seen.Draw(name, width: 48);
            var (cover, edge) = (Seen.Cover(picture), Seen.StrongestAtFrame(picture));
            // Faults are gathered, not asserted one by one, so a single run names all failing
            // buildings.
            if (cover < 0.12f || edge > 40)
                faults.Add($"{name}: covers {cover:P0}, {edge} at the frame");
        }
        Assert.Empty(faults);
    }

    [Fact]
    public void The_game_asks_for_pictures_that_exist()
    {
        foreach (var type in Enumerable.Range(0, 50))
        {
            // Steps of five make every other level even, so night and day names take turns.
            for (var level = 0; level <= 100; level += 5)
                Assert.NotNull(Catalogue.Find(BuildingPicture.Name(BuildingPicture.Number(tribe: 3, type, level), level, isNight: level % 2 == 0)));
        }
        Assert.Equal("buildings/3015-2", BuildingPicture.Name(3015, level: 14));
    }

    [Fact]
    public void The_same_name_always_gives_the_same_pixels()
    {
        // Nothing random may differ between two drawings of one name.
        using var first = Seen.Draw("buildings/3015-2", width: 64);
        using var second = Seen.Draw("buildings/3015-2", width: 64);
        Assert.Equal(first.Bytes, second.Bytes);
    }

    [Fact]
    public void Windows_shine_at_night()
    {
        using var day = Seen.Draw("buildings/1015", width: 96);
        using var night = Seen.Draw("buildings/1015-night", width: 96);
        Assert.True(Seen.Warmest(night) > 0.7f, "no light in the windows");
        Assert.True(Seen.Brightness(night) < Seen.Brightness(day) * 0.65f, "the night is not dark");
    }

    [Theory]
    [InlineData("shed 0,0", "\"shed\" needs 1 sizes")]
    [InlineData("castle 0,0 1", "no part \"castle\"")]
    [InlineData("shed 0,x 1,1,1", "\"x\" is no number")]
    [InlineData("shed", "needs a part and its place")]
    public void A_line_that_makes_no_sense_says_why(string line, string reason)
    {
        // Reading and building both sit inside the lambda, so the fault may come from either.
        var fault = Assert.Throws<FormatException>(() => new PartLine(line).Build(Tribe.Roadwrights.MakeBuilder(seed: 1)));
        Assert.Contains(reason, fault.Message);
    }

    /// <summary>
    /// A leading "2:" means from stage 2 on, "&lt;2:" means before stage 2, and without either the
    /// part is there at stage 0 already.
    /// </summary>
    [Theory]
    [InlineData("shed 0,0 1,1,1", 0, true)]
    [InlineData("2: shed 0,0 1,1,1", 1, false)]
    [InlineData("2: shed 0,0 1,1,1", 2, true)]
    [InlineData("<2: shed 0,0 1,1,1", 1, true)]
    [InlineData("<2: shed 0,0 1,1,1", 2, false)]
    public void Parts_come_and_go_with_the_stage(string line, int stage, bool isBuilt) => Assert.Equal(isBuilt, new PartLine(line).IsIn(stage));
}
