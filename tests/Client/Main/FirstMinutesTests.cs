/*
 * Walks a new client through village, fields and map, then checks that the pictures shown on the
 * way are among those named in FirstPictures.
 */
using DODezade.Generated.GraphQL;
using DODezade.Interfaces.Services;
using DODezade.Services;
using Velmora.Desktop;
using Velmora.Pictures;

namespace Velmora.Tests.Client.Main;

public sealed class FirstMinutesTests
{
    /// <summary>Whatever is missing here would be drawn while the new player looks at its empty place.</summary>
    [Fact]
    public void All_pictures_of_the_first_village_its_fields_and_the_map_come_with_the_program()
    {
        using var client = new HeadlessClient();
        client.Run(seconds: 1);
        var scenes = StageServiceProvider.Get<ISceneService>();
        scenes.SwitchToResourcesView();
        client.Run(seconds: 1);
        scenes.SwitchToMapView(OwnVillage.GetCurrent()!.x, OwnVillage.GetCurrent()!.y);
        client.Run(seconds: 2);

        // An empty list would pass the next check, so more than 80 pictures must have been shown
        // first.
        Assert.True(GamePictures.Shown.Count > 80, "hardly anything was shown");
        Assert.Empty(GamePictures.Shown.Except(FirstPictures.Names));
    }
}
