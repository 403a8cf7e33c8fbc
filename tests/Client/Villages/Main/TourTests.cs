/*
 * Plays the introduction for new players in a headless client, once by tapping through it to its
 * end and once by trying to get round it. Both tests start the client with isToured, let a second
 * pass and tap the text of tutorial_begin. From then on they act, let simulated time run and
 * compare the step of the tour with the state of the main screen. Tour and Screen are looked up
 * anew at each use, so a client has to be running before a test touches them.
 */
using DODezade.MainUI;
using static DODezade.MainUI.TutorialOnRailsController;

namespace Velmora.Tests.Client.Main;

public sealed class TourTests
{
    private static TutorialOnRailsController Tour => ViewModel.GetInstanceOf<TutorialOnRailsController>()!;

    private static MainUIStateController Screen => StageServiceProvider.Get<ISharedUIService>().MainUIStateController!;

    [Theory]
    [InlineData("en-US", false, 1340)]
    [InlineData("de-DE", true, 960)]
    public void A_new_player_is_led_through_the_main_screen_by_taps(string language, bool pullsThePanel, int height)
    {
        // Where a player is new, nothing is built yet and nobody is on his way.
        using var world = HeadlessGame.MakeWorld(new() { IsGrown = false, Size = 101 });
        using var client = new HeadlessClient(language: language, world: world, isToured: true, height: height);
        var program = client.Program;
        client.Run(seconds: 1);
        program.TapText(Translate.DoTranslate("tutorial_begin"));

        // Each round notes the step before it acts on it. The loop looks at the step right after
        // the tap, so VillagesList, which ends it, is not in the list.
        var steps = new List<(TutorialSteps, int)>();
        while (Tour.currentStepEnum != TutorialSteps.VillagesList)
        {
            client.Run(seconds: 1);
            steps.Add((Tour.currentStepEnum, Tour.currentStepNumber));
            // MainMenu and BuildingActivity show no text and keep the number of the step before
            // them, so the eight steps listed below count only up to 6.
            Assert.Equal(Tour.currentStepEnum is not (TutorialSteps.MainMenu or TutorialSteps.BuildingActivity), Tour.showText);
            Assert.True(Tour.DarkBackground!.Lifted!.Node.Active && Tour.DarkBackground.Target!.Node.Active, $"{Tour.currentStepEnum} shows nothing");
            var place = Tour.DarkBackground.Target.WorldRect.Center;
            // In the second row of data the finger pulls from the middle of the target to X = 100
            // at the same height, and must lead on just as a tap does.
            if (pullsThePanel && Tour.currentStepEnum == TutorialSteps.SideMenus)
                program.Drag(place, place with { X = 100 }, frames: 40);
            else
                program.Tap(place);
        }
        Assert.Equal(
            [
                (TutorialSteps.BottomNavigation, 1), (TutorialSteps.MainMenu, 1), (TutorialSteps.ResourceBarFold, 2), (TutorialSteps.ResourceBarUnfold, 3),
                (TutorialSteps.RightSideNavigation, 4), (TutorialSteps.BuildingActivity, 4), (TutorialSteps.RallyPoint, 5), (TutorialSteps.SideMenus, 6),
            ],
            steps);

        client.Run(seconds: 1);
        Assert.Equal(MainUIStateController.VisibleSidePanel.Right, Screen.currentVisibleSidePanel);
        Assert.False(IsDone);
        program.TapText(Translate.DoTranslate("tutorial_finish"));
        client.Run(seconds: 1);
        Assert.True(IsDone);
        Assert.False(Screen.showsEmptyBoxes || Screen.swipeableSidePanelsAreDisabled || Screen.openWindowFullyOverlaysUi);
        Assert.Equal(MainUIStateController.VisibleSidePanel.None, Screen.currentVisibleSidePanel);
        Assert.Empty(program.Errors);
    }

    [Fact]
    public void Nothing_but_what_the_finger_points_at_answers_during_the_tour()
    {
        using var client = new HeadlessClient(isToured: true);
        var program = client.Program;
        client.Run(seconds: 1);
        program.TapText(Translate.DoTranslate("tutorial_begin"));
        client.Run(seconds: 1);

        // Outside the tour the key 3 leads to the map. Here neither it nor the other two inputs
        // may change the view or the step.
        program.TapText(Translate.DoTranslate("main_reports"));
        program.Press(Key.D3);
        program.Press(Key.Escape);
        client.Run(seconds: 1);
        Assert.Equal((MainUIStateController.MainUIView.Village, false), (Screen.mainUIView, Screen.openWindowFullyOverlaysUi));
        Assert.Equal(TutorialSteps.BottomNavigation, Tour.currentStepEnum);

        // Enter does the work of a tap on the target. In the step it leads to, Escape, which did
        // nothing before, opens what covers the screen.
        program.Press(Key.Enter);
        client.Run(seconds: 1);
        Assert.Equal(TutorialSteps.MainMenu, Tour.currentStepEnum);
        program.Press(Key.Escape);
        client.Run(seconds: 1);
        Assert.True(Screen.openWindowFullyOverlaysUi);
    }
}
