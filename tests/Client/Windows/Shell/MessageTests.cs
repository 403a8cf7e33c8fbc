/*
 * Checks what the player is told outside of the windows: toast messages, notices about worlds and
 * files, the overlay for long waits, and panels that fade. Each test has a WindowScreen of its
 * own, sets something off, lets a number of seconds pass with screen.Run and reads what is there.
 * The durations lie on both sides of the moment at which something should appear or go, so a
 * change of timing in the controllers shows up here. Shown reads the toasts by their height on the
 * screen, and Panel builds a fading panel without a view.
 */
using System.IO;
using DODezade.Interfaces;
using DODezade.MainUI;
using Velmora.Framework;
using Velmora.Screens.Kit;
using Velmora.Screens.Shell;

namespace Velmora.Tests.Client.Shell;

public sealed class MessageTests : IDisposable
{
    private readonly WindowScreen screen = new();

    private ToastMessageController Toasts => (ToastMessageController)screen.Shared.ToastMessageController!;

    private WaitForBackendScreenController Overlay => screen.Shared.WaitForBackendScreenController!;

    public void Dispose() => screen.Dispose();

    [Fact]
    public void Five_messages_are_shown_and_the_others_wait_for_their_turn()
    {
        // Seven messages are two more than have room. The newest shown stands on top, and 6 and 7
        // wait in the queue.
        for (var i = 1; i <= 7; i++)
            Toasts.ShowMessage($"Message {i}", ToastMessageType.Success);
        screen.Run(0.5);
        Assert.Equal(["Message 5", "Message 4", "Message 3", "Message 2", "Message 1"], Shown());
        Assert.Equal(2, Toasts.QueueCurrentSize());

        screen.Run(2.6);
        // After 3.1 seconds the first five are gone and the two from the queue have taken their
        // place.
        Assert.Equal(["Message 7", "Message 6"], Shown());
        screen.Run(3);
        Assert.Empty(Shown());
        Toasts.ShowMessage("Again", ToastMessageType.Error);
        screen.Run(0.5);
        Assert.Equal(["Again"], Shown());
        // Eight messages have been shown by now, yet there are only six children. Toasts that are
        // done do not pile up.
        Assert.Equal(6, Toasts.Node.Children.Count);
    }

    [Fact]
    public void A_message_pops_up_settles_and_fades()
    {
        Toasts.ShowMessage("Done", ToastMessageType.Success);
        var toast = Toasts.Node.GetInChildren<ToastMessageAnimator>().Single();
        var scales = new List<(double, float, float)>();
        foreach (var moment in new[] { 0.13, 0.37, 1.33, 2.0, 2.75 })
        {
            // The moments count from the start, while Run takes the time since the last one: for
            // 0.37 it runs 0.24 seconds.
            screen.Run(moment - (scales.Count == 0 ? 0 : scales[^1].Item1));
            scales.Add((moment, MathF.Round(toast.canvasGroup!.Node.Scale.X, 1), MathF.Round(toast.canvasGroup.Alpha, 1)));
        }

        // The toast overshoots to 1.2 and is back at its size by 0.37. It is still opaque at 1.33,
        // nearly faded at 2.0 and gone at 2.75. Rounding to one decimal leaves room for the length
        // of a frame.
        Assert.Equal([(0.13, 1.2f, 1f), (0.37, 1f, 1f), (1.33, 1f, 1f), (2.0, 1f, 0.3f), (2.75, 1f, 0f)], scales);
    }

    [Fact]
    public void What_became_of_a_world_is_told_until_the_player_has_read_it()
    {
        KeptWorldNotice.Show("Ended", "/home/maren/Velmora");
        screen.Run(1);
        // Find throws when the text is not there, so the call alone is the check. The next line
        // uses the same behaviour to show that the other notice is absent.
        screen.Program.Find("!!shell_worldEnded!!");
        Assert.Throws<InvalidOperationException>(() => screen.Program.Find("!!shell_worldDamaged!!"));
        screen.Program.TapText("!!kit_close!!");
        screen.Run(1);
        Assert.Throws<InvalidOperationException>(() => screen.Program.Find("!!kit_close!!"));
    }

    /// <param name="next">What a newer version has in each of its views; without it they are gone.</param>
    [Theory]
    [InlineData("<Popup><NewControl /></Popup>")]
    [InlineData(null)]
    public void Whoever_replaces_the_games_files_while_he_plays_is_told_once_why_no_page_opens(string? next)
    {
        screen.UseViews();
        screen.BeginScene();
        // The opener only throws. The player hears of it because ChangedFiles listens for views
        // that failed.
        ViewLibrary.Failed += ChangedFiles.Tell;
        // The files are changed after the screen has been set up, as an update would do it during
        // a running game.
        foreach (var file in Directory.GetFiles(ViewLibrary.Folder))
        {
            if (next is null)
                File.Delete(file);
            else
                File.WriteAllText(file, next);
        }

        Assert.ThrowsAny<Exception>(() => screen.Opener.ShowPopup(DetailWindows.MainMenuPopup));
        Assert.ThrowsAny<Exception>(() => screen.Opener.ShowWindow(DetailWindows.Marketplace));
        screen.Run(0.5);
        // Two openings have failed, but only one toast is there.
        Assert.Equal(["!!shell_filesChanged!!"], Shown());
    }

    [Fact]
    public void Only_a_world_that_needs_a_while_to_catch_up_says_so()
    {
        CatchingUpNotice.Show(0.1f);
        screen.Run(0.5);
        CatchingUpNotice.Show(0.2f);
        // After half a second there is no bar yet, although the world has reported twice.
        Assert.Empty(Bars());
        screen.Run(0.6);
        CatchingUpNotice.Show(0.3f);
        screen.Run(0.5);
        CatchingUpNotice.Show(0.6f);
        screen.Run(0.1);
        // After 1.7 seconds the bar is there, and it shows the latest value, not the one with
        // which the wait began.
        Assert.Equal([0.6f], Bars());
        // A value of 1 means that the world has caught up, and the bar goes.
        CatchingUpNotice.Show(1);
        screen.Run(0.1);
        Assert.Empty(Bars());

        static IEnumerable<float> Bars() => Scenes.Lasting.Roots.SelectMany(static root => root.GetInChildren<Progress>()).Select(static bar => bar.Value);
    }

    [Fact]
    public void A_sentence_stays_until_it_could_be_read()
    {
        Toasts.ShowMessage("You have no embassy yet. Build one in your village: it lets you join an alliance.", ToastMessageType.Warning);
        screen.Run(4.5);
        // A short "Done" has faded at 2.75 seconds. This longer text is still fully opaque at 4.5
        // and gone by 7, so the time depends on the text.
        Assert.Equal(1, Toasts.Node.GetInChildren<ToastMessageAnimator>().Single().canvasGroup!.Alpha);
        screen.Run(2.5);
        Assert.Empty(Shown());
    }

    [Fact]
    public void A_message_lets_taps_through_to_what_lies_below()
    {
        Toasts.ShowMessage("Done", ToastMessageType.Success);
        screen.Run(0.5);
        var text = Toasts.Node.GetInChildren<Toast>().Single().Node;
        // The topmost hit at the middle of the toast must not belong to the toasts. Hitting
        // nothing at all is fine as well.
        Assert.NotSame(Toasts, Hits.Top(text.Get<Box>()!.WorldRect.Center)?.GetInParents<ToastMessageController>());
    }

    [Fact]
    public void A_long_wait_is_said_and_a_short_one_is_not()
    {
        // The overlay tells requests apart by the object, so the same one has to be given to Show
        // and to OnResponse.
        var (slow, quick) = (new object(), new object());
        Overlay.Show(slow);
        Overlay.Show(quick);
        screen.Run(1.5);
        Overlay.OnResponse(quick);
        // After 1.5 seconds it is still too early. One second later the overlay is up, and only
        // because the slow request is still open.
        Assert.False(Overlay.isActive);
        screen.Run(1);
        Assert.True(Overlay.isActive);
        Overlay.OnResponse(slow);
        screen.Run(0.1);
        Assert.False(Overlay.isActive);

        // With showImmediately there is no delay, so the overlay is checked without letting any
        // time pass.
        Overlay.Show(slow, showImmediately: true, shouldBlockInteractions: true);
        Assert.True(Overlay.isActive && Overlay.blockInteractions);
        Overlay.OnResponse(slow);
        screen.Run(0.1);
        Assert.False(Overlay.isActive || Overlay.blockInteractions);
    }

    [Fact]
    public void What_waits_for_quiet_runs_once_even_if_it_leaves_more_or_fails()
    {
        var calls = "";
        var request = new object();
        Overlay.Show(request);
        // The first callback fails on purpose. The second one has to run all the same, and so does
        // the one that it adds while the callbacks are being worked off.
        Overlay.CallbackOnFinished(() => throw new InvalidOperationException("on purpose"));
        Overlay.CallbackOnFinished(() =>
        {
            calls += "a";
            Overlay.CallbackOnFinished(() => calls += "b");
        });
        screen.Run(1);
        // A request is still open, so none of the callbacks may have run.
        Assert.Equal("", calls);

        Overlay.OnResponse(request);
        screen.Run(0.1);
        // Each callback ran once and in order, the added one last. The failure ends up among the
        // errors of the program instead of stopping the others.
        Assert.Equal("ab", calls);
        Assert.Contains("on purpose", Assert.Single(screen.Program.Errors).Text, StringComparison.Ordinal);
    }

    [Fact]
    public void A_panel_turns_back_in_the_middle_and_answers_only_when_it_is_there()
    {
        var panel = Panel<ToggledPanel>();
        panel.shouldOpen = true;
        screen.Run(0.2);
        var half = panel.menuCanvasGroup!.Alpha;
        Assert.InRange(half, 0.2f, 0.9f);
        // A panel that is still fading in takes no input. It does so only at full opacity, as the
        // last check shows.
        Assert.False(panel.menuCanvasGroup.Interactable);

        panel.shouldOpen = false;
        screen.Run(0.05);
        // Closing starts from the opacity reached so far. After 0.05 seconds the panel is fainter
        // than before but still counts as open.
        Assert.True(panel.isOpen && panel.menuCanvasGroup.Alpha < half);
        screen.Run(0.3);
        Assert.False(panel.isOpen);

        panel.shouldOpen = true;
        screen.Run(0.35);
        Assert.True(panel.menuCanvasGroup is { Interactable: true, Alpha: 1 });
    }

    [Fact]
    public void A_panel_shown_for_a_moment_stays_a_second_after_the_last_reason()
    {
        var panel = Panel<ToggledPanel>();
        panel.timedVisibilityTrigger = true;
        screen.Run(0.8);
        panel.timedVisibilityTrigger = false;
        screen.Run(0.9);
        // 1.7 seconds have passed since the trigger was set, but only 0.9 since it was taken back.
        // The second counts from the latter, or the panel would be gone by now.
        Assert.Equal(1, panel.menuCanvasGroup!.Alpha);
        screen.Run(0.5);
        Assert.False(panel.isOpen);
    }

    private T Panel<T>() where T : FadedPanelController, new()
    {
        var node = new Node("panel");
        var group = node.Add<OpacityGroup>();
        // The panel gets its group before the node is put on the canvas, so it is complete when it
        // starts to run there.
        node.Add<T>().menuCanvasGroup = group;
        node.SetParent(screen.Canvas);
        return node.Get<T>()!;
    }

    /// <summary>From top to bottom.</summary>
    private string[] Shown() => [.. Toasts.Node.GetInChildren<Toast>().OrderByDescending(toast => toast.Box.WorldRect.Center.Y).Select(toast => toast.Text)];
}
