/*
 * Drives a headless client through what a new player sees first. One test gives the human a tribe
 * as the client is made and looks for the fitting sentences on the help page. The other walks
 * through village, fields and map by day and by night, then compares the pictures that were shown
 * with the names in FirstPictures.
 */
using DODezade.VillageView;
using Velmora.Pictures;

namespace Velmora.Tests.Client.Main;

public sealed class FirstMinutesTests
{
    /// <summary>One tribe has builders for the fields and others for the houses, another one a seat of its own.</summary>
    [Theory]
    [InlineData(Rules.Tribes.Romans, "Your builders can raise a field and a house at once.", "train three settlers in a residence at")]
    [InlineData(Rules.Tribes.Huns, "Your builders do one thing at a time.", "train three settlers in a command centre at")]
    public void The_help_knows_how_the_players_tribe_builds(int tribe, string sentence, string settlers)
    {
        using var client = new HeadlessClient(world => world.Human.Tribe = tribe);
        client.Open(DetailWindows.OwnWorldPage);
        client.Run(seconds: 0.5);
        Assert.Contains(client.Shown<Label>(), label => label.Text.Contains(sentence, StringComparison.Ordinal));
        Assert.Contains(client.Shown<Label>(), label => label.Text.Contains(settlers, StringComparison.Ordinal));
    }

    /// <summary>Whatever is missing here would be drawn while the new player looks at its empty place.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void All_pictures_of_the_first_village_its_fields_and_the_map_come_with_the_program(bool isGrown)
    {
        using var world = HeadlessGame.MakeWorld(new() { Size = 101, IsGrown = isGrown });
        using var client = new HeadlessClient(world: world);
        var scenes = StageServiceProvider.Get<ISceneService>();
        foreach (var isNight in new[] { false, true })
        {
            ViewModel.GetInstanceOf<DayNightController>()!.ForceDayNightMode(isNight);
            scenes.SwitchToVillageView();
            Look();
            scenes.SwitchToResourcesView();
            Look();
            scenes.SwitchToMapView(OwnVillage.GetCurrent()!.x, OwnVillage.GetCurrent()!.y);
            Look();
        }

        // Without this lower bound the comparison below would also pass when nothing was drawn,
        // since an empty set lacks nothing.
        Assert.True(GamePictures.Shown.Count > 40, "hardly anything was shown");
        // Except keeps the shown names that the list doesn't have, so a listed name that was never
        // shown does no harm here.
        var missing = string.Join(", ", GamePictures.Shown.Except(FirstPictures.Names));
        Assert.True(missing.Length == 0, $"{nameof(FirstPictures)} lacks {missing}.");

        void Look()
        {
            // Nobody looks at the picture itself: it is made so that the view really gets drawn,
            // and disposed at once.
            client.Run(seconds: 3);
            client.Program.Picture().Dispose();
        }
    }
}
