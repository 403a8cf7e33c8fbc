/*
 * Goes back and forth between village, fields and map, and looks at what the camera shows and at
 * what becomes of taps made while clouds hide the change. A change takes simulated time: tests let
 * three seconds or more pass where it should be finished, and 0.2 to 1.2 seconds where they want
 * to act in its midst. World positions are turned into places on the screen by the camera as it
 * stands at that moment, so they have to be worked out in the view they are meant for.
 */
using DODezade;
using DODezade.UIComponents.Windows;
using Velmora.Screens.VillageViews;
using static DODezade.MainUI.MainUIStateController;

namespace Velmora.Tests.Client.Main;

// The way from one view to another.
public sealed partial class VillageViewTests
{
    [Fact]
    public void While_the_camera_comes_down_to_the_village_there_is_land_on_both_sides()
    {
        Main.SwitchToResourcesView();
        client.Run(seconds: 3);
        Main.SwitchToVillageView();
        client.Run(seconds: 1);

        var seen = Camera.Main!.View;
        // The camera is still so high that it sees over a fifth more than the width of the
        // village, so one picture of the ground could not fill the view.
        Assert.True(seen.Width > VillageScene.Size.X * 1.2f);
        var lands = Village.Node.GetInChildren<Sprite>().Where(static sprite => sprite.Source.StartsWith("village/ground-", StringComparison.Ordinal)).ToList();
        // Either edge of the view must lie within half a width of the middle of some picture of
        // the ground, or there would be a bare strip.
        foreach (var edge in (ReadOnlySpan<float>)[seen.X, seen.X + seen.Width])
            Assert.Contains(lands, land => MathF.Abs(land.Node.WorldPosition.X - edge) <= land.Extent.X / 2);
    }

    [Theory]
    [InlineData(450, 975)]
    [InlineData(768, 1024)]
    [InlineData(1900, 900)]
    public void A_window_of_another_shape_shows_each_view_in_its_whole_width(int width, int height)
    {
        Screen.Resize(width, height);
        client.Run(seconds: 0.5);
        AssertWhole();
        Main.SwitchToResourcesView();
        client.Run(seconds: 3);
        AssertWhole();

        // In the clouds, too.
        Main.SwitchToVillageView();
        client.Run(seconds: 1.2);
        Screen.Resize(600, 960);
        client.Run(seconds: 3);
        AssertWhole();

        static void AssertWhole()
        {
            var view = Camera.Main!.View;
            Assert.Equal(-300, view.X, tolerance: 0.1f);
            Assert.Equal(600, view.Width, tolerance: 0.1f);
            // Y is the lower edge, so the upper limit takes the height off. A view 960 high may
            // begin anywhere from -670 to -290, with a tenth to spare.
            Assert.InRange(view.Y, -670.1f, 670.1f - view.Height);
        }
    }

    /// <summary>Players know where things are, and tap before they see them.</summary>
    [Fact]
    public void A_tap_into_the_clouds_is_meant_for_what_they_hide()
    {
        Main.SwitchToResourcesView();
        client.Run(seconds: 3);
        var marker = ViewModel.GetInstanceOf<DODezade.ResourceFields.ResourceFieldsController>()!.slotPositions[3];
        // Worked out while the fields are shown and the camera is at rest. The tap comes later,
        // 0.2 seconds into the next change, when the camera would give another place.
        var place = Camera.Main!.ToScreen(new(marker.X, marker.Y));
        Main.SwitchToVillageView();
        client.Run(seconds: 3);

        Main.SwitchToResourcesView();
        client.Run(seconds: 0.2);
        client.Program.Tap(place);
        client.Run(seconds: 3);
        var window = client.Windows.InstantiatedWindows.Single(static window => window.Value.IsRunning);
        Assert.Equal(3, ((BuildingDetailWindowController)window.Value).building!.slotId);
        window.Value.HideAll();
        client.Run(seconds: 1);

        // The same with the buttons of the other views.
        Main.SwitchToVillageView();
        client.Run(seconds: 0.2);
        Main.SwitchToMapView();
        client.Run(seconds: 3);
        Assert.Equal(MainUIView.Map, Main.mainUIView);
    }

    [Fact]
    public void The_views_change_by_their_buttons_and_the_village_in_the_middle_of_its_fields()
    {
        client.Program.TapText("Fields");
        client.Run(seconds: 3);
        Assert.Equal((MainUIView.Resources, MainUIView.Village), (Main.mainUIView, Main.previousMainUIView));
        Assert.Equal(18, ViewModel.GetInstanceOf<DODezade.ResourceFields.ResourceFieldsController>()!.resourceFields.Count);

        // The village stands in the middle of the fields' world, close to its origin, and a tap on
        // it goes back to the village view.
        client.Program.Tap(Camera.Main!.ToScreen(new(0, 15)));
        client.Run(seconds: 3);
        Assert.Equal(MainUIView.Village, Main.mainUIView);

        client.Program.Press(Key.D3);
        client.Run(seconds: 3);
        Assert.Equal(MainUIView.Map, Main.mainUIView);
        Assert.Empty(client.Program.Errors);
    }

    [Fact]
    public void Of_two_quick_taps_the_second_counts_and_its_button_is_lit()
    {
        client.Program.TapText("Fields");
        client.Run(seconds: 0.3);
        client.Program.TapText("Village");
        client.Run(seconds: 4);
        // The scene and the main screen each keep their own idea of the view. Both must have
        // followed the second tap, or the wrong button would be lit.
        Assert.Equal((SceneStatus.VillageView, MainUIView.Village), (StageServiceProvider.Get<ISceneService>().CurrentSceneStatus, Main.mainUIView));
    }

    [Fact]
    public void A_session_that_ends_in_the_clouds_leaves_no_trace_on_the_next()
    {
        client.Program.TapText("Fields");
        client.Run(seconds: 0.3);
        // A tap in the clouds is kept for the view that comes. As the session ends first, it must
        // be dropped and may not open a window after the next login.
        client.Program.Tap(new(300, 480));
        StageServiceProvider.Get<ISceneService>().ExitToLogin();
        client.RunUntil(static () => ViewModel.GetInstanceOf<LoginPanelController>() is { IsRunning: true });
        var login = ViewModel.GetInstanceOf<LoginPanelController>()!;
        (login.username!.Text, login.password!.Text) = (client.World.PlayerName, client.World.Password);
        client.Wait(login.Login());
        client.Run(seconds: 2);
        Assert.Empty(client.Windows.OpenWindows);

        // A new tap has to work, so that the quiet after the login is not owed to a dead screen.
        var slot = Village.buildings.First(static slot => slot.building!.typeIdEnum == Building.TypeId.Workshop);
        client.Program.Tap(Camera.Main!.ToScreen(new(slot.villagePosition!.position.X, slot.villagePosition.position.Y + 20)));
        client.Run(seconds: 1);
        Assert.Single(client.Windows.OpenWindows);
        Assert.Empty(client.Program.Errors);
    }
}
