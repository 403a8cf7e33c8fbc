/*
 * Tests how windows and popups are stacked, hidden, reused and destroyed by the windows service.
 * The constructor puts bare frames in place of four windows, so that opening them needs no game
 * data. Tests then open windows through the service or the show controller, and compare the stack
 * of open windows with the nodes that are active on the canvas.
 */
using DODezade.UIComponents.Windows;
using Velmora.Screens.Shell;

namespace Velmora.Tests.Client.Shell;

public sealed class WindowStackTests : IDisposable
{
    private readonly WindowScreen screen = new();

    // Frames that ask for nothing: there is no game behind this screen.
    public WindowStackTests()
    {
        screen.UseViews(
            ("bare-window", """<View controller="DetailWindowController"> <Window title="Bare" onClose="{Hide()}" /> </View>"""),
            ("bare-popup", """<Popup controller="DetailWindowController" title="Bare" onClose="{Hide()}" />"""));
        // Starts from a copy of the present table and overwrites four entries, because the check
        // refuses a table in which a window is missing.
        screen.Windows.SetAvailableWindowsBlueprints(
            new Dictionary<DetailWindows, ViewBlueprint>(screen.Windows.AvailableWindows)
            {
                [DetailWindows.Messages] = new("bare-window"),
                [DetailWindows.Statistics] = new("bare-window"),
                [DetailWindows.NewMessage] = new("bare-window"),
                [DetailWindows.PlayerSearchPopup] = new("bare-popup"),
            },
            checkWindowsBlueprintExistance: true);
    }

    [Fact]
    public void A_number_without_a_window_opens_nothing_and_says_so()
    {
        // WebViewPopup has no usable window here, so the result is null, the stack stays empty and
        // one error is logged.
        Assert.Null(screen.Opener.ShowPopup(DetailWindows.WebViewPopup));
        Assert.Equal("", screen.Open);
        Assert.Single(screen.Program.Errors);
    }

    public void Dispose() => screen.Dispose();

    /// <summary>"+" opens a window, "^" a popup, "-" closes one, "esc" is the key.</summary>
    [Theory]
    [InlineData("+Messages", "Messages", 1, 1)]
    [InlineData("+Messages +Statistics", "Statistics", 1, 1)]
    [InlineData("+Messages ^NewMessage ^PlayerSearchPopup", "Messages NewMessage PlayerSearchPopup", 1, 3)]
    [InlineData("+Messages ^NewMessage ^PlayerSearchPopup -PlayerSearchPopup", "Messages NewMessage", 1, 2)]
    [InlineData("+Messages ^NewMessage ^PlayerSearchPopup esc", "Messages NewMessage", 1, 2)]
    [InlineData("+Messages ^NewMessage ^PlayerSearchPopup esc esc esc esc", "", 0, 0)]
    [InlineData("+Messages ^NewMessage ^PlayerSearchPopup +Statistics", "Statistics", 1, 1)]
    [InlineData("+Messages ^NewMessage ^PlayerSearchPopup ^NewMessage", "Messages PlayerSearchPopup NewMessage", 1, 3)]
    [InlineData("+Messages ^NewMessage -Messages", "NewMessage", 1, 1)]
    [InlineData("^NewMessage", "NewMessage", 0, 1)]
    [InlineData("^NewMessage -NewMessage", "", 0, 0)]
    [InlineData("+Messages +Messages", "Messages", 1, 1)]
    [InlineData("+Messages -Messages -Messages", "", 0, 0)]
    public void What_is_open(string steps, string open, int windows, int all)
    {
        // The first sign of a step is the action and the rest is the name in the enum. Only "+"
        // asks for the last window to be deactivated; "^" leaves it below the new one. Closing
        // looks among the instantiated windows, so the window must have been opened by an earlier
        // step, though it may be hidden by now.
        foreach (var step in steps.Split(' '))
        {
            if (step == "esc")
                screen.Program.Press(Key.Escape);
            else if (step[0] == '-')
                screen.Windows.InstantiatedWindows[Enum.Parse<DetailWindows>(step[1..])].Hide();
            else
                screen.Windows.ShowWindow(Enum.Parse<DetailWindows>(step[1..]), deactivateLastWindow: step[0] == '+');
            // Each step gets half a second to settle, so that the next one does not meet a window
            // that is still opening or closing.
            screen.Run(0.5);
        }

        Assert.Equal(open, screen.Open);
        // Open gives the order of the stack but Seen is sorted by name, so both are sorted here.
        // With nothing open, both sides split into one empty string and still match.
        Assert.Equal(open.Split(' ').Order(), screen.Seen.Split(' ').Order());
        // NewMessage counts as a popup although its view here is a plain window frame: "+Messages
        // ^NewMessage" followed by "-Messages" leaves 0 windows... and 1 in all only if the row
        // says so.
        Assert.Equal((windows, all), (screen.Windows.GetOpenWindowAmount(ignorePopups: true), screen.Windows.GetOpenWindowAmount(ignorePopups: false)));
        Assert.Equal(all > 0, screen.Opener.detailWindowIsOpen);
        Assert.Empty(screen.Program.Errors);
    }

    [Fact]
    public void A_window_can_be_filled_before_it_is_shown_and_stays_the_same()
    {
        // GetWindow makes the window without showing it, so a caller can fill it while it is
        // inactive.
        var window = screen.Windows.GetWindow<DetailWindowController>(DetailWindows.NewMessage);
        Assert.False(window!.Node.Active);

        Assert.Same(window, screen.Opener.ShowPopup(DetailWindows.NewMessage));
        window.Hide();
        Assert.Same(window, screen.Opener.ShowPopup(DetailWindows.NewMessage));
        // Hiding keeps the instance for the next showing; only destroying it makes the next call
        // build a new one.
        screen.Windows.DestroyWindow(DetailWindows.NewMessage);
        Assert.NotSame(window, screen.Opener.ShowPopup(DetailWindows.NewMessage));
    }

    [Fact]
    public void Windows_of_an_earlier_scene_are_made_anew()
    {
        var old = screen.Opener.ShowWindow(DetailWindows.Messages);
        screen.Opener.ShowPopup(DetailWindows.NewMessage);

        // Destroys the canvas with both windows on it, so the service must drop them from its
        // stack and its store.
        screen.BeginScene();
        Assert.Equal(0, screen.Windows.GetOpenWindowAmount(ignorePopups: true));

        Assert.NotSame(old, screen.Opener.ShowWindow(DetailWindows.Messages));
        Assert.Equal("Messages", screen.Open);
        // The popup of the old scene must not turn up again beside the new window.
        Assert.Equal("Messages", screen.Seen);
    }

    [Fact]
    public void Handlers_of_closing_are_called_once()
    {
        var closed = 0;
        var window = screen.Opener.ShowPopup(DetailWindows.NewMessage)!;
        window.OnHide += () => closed++;

        window.Hide();
        screen.Opener.ShowPopup(DetailWindows.NewMessage);
        // The handler is dropped after the first hiding, so this second one leaves the count at 1.
        // Whoever wants to hear of a later closing has to subscribe again.
        window.Hide();

        Assert.Equal(1, closed);
    }

    [Fact]
    public void What_is_closed_already_is_not_closed_again()
    {
        var closed = new List<string>();
        foreach (var (id, name) in new[] { (DetailWindows.NewMessage, "message"), (DetailWindows.MainMenuPopup, "menu") })
        {
            var window = screen.Opener.ShowPopup(id)!;
            if (id == DetailWindows.NewMessage)
                window.Hide();
            // For the message the handler is attached after the window was hidden, so it would run
            // only if HideAll closed that window a second time.
            window.OnHide += () => closed.Add(name);
        }

        ((IWindowsService)screen.Windows).HideAll();
        Assert.Equal(["menu"], closed);
        Assert.Empty(screen.Windows.OpenWindows);
    }

    [Fact]
    public void A_table_without_a_single_window_is_refused_whole()
    {
        var table = screen.Windows.AvailableWindows.Where(entry => entry.Key != DetailWindows.Default).ToDictionary();

        // No table at all is answered with false, while a table with a gap throws and names the
        // missing window.
        Assert.False(screen.Windows.SetAvailableWindowsBlueprints(null, checkWindowsBlueprintExistance: true));
        var failure = Assert.Throws<ApplicationException>(() => screen.Windows.SetAvailableWindowsBlueprints(table, checkWindowsBlueprintExistance: true));
        Assert.Equal("Blueprint is missing for window Default. Please configure the WindowsService with all the windows blueprints.", failure.Message);
    }
}
