using DODezade.Utilities;
using RADadedudev.PointerExtension;
using Velmora.Screens.Kit;
using Velmora.Screens.Shell;

namespace Velmora.Tests.Client;

/// <summary>Every window with its sample, against the local world.</summary>
public sealed class EveryWindowTests : IDisposable
{
    private readonly HeadlessClient client = new();

    public void Dispose() => client.Dispose();

    [Fact]
    public void Every_window_opens_without_an_error_and_leaves_nothing_behind_when_closed()
    {
        var wrong = new List<string>();
        foreach (var window in DetailWindowToBlueprint.All)
        {
            var errors = client.Program.Errors.Count;
            // A long list has its time to fill the page.
            OpenAndClose(window, times: 1, seconds: 1, () => wrong.AddRange(client.Windows.InstantiatedWindows[window].Node.GetInChildren<Label>()
                .Where(static label => label.IsRunning && label.Text.Contains("!!", StringComparison.Ordinal)).Select(label => $"{window} has no text for {label.Text}")));
            OpenAndClose(window, times: 2);
            // The others would go by themselves, one after the other, while this one is looked at.
            foreach (var other in client.Windows.InstantiatedWindows.Keys.Where(other => other != window).ToArray())
                client.Windows.DestroyWindow(other);
            // The main screen behind it lives on, and now and then a row of it comes or goes. What a window leaves, it leaves each time.
            if (ChangeByOpening(window) is not null && ChangeByOpening(window) is { } change)
                wrong.Add($"{window}: {change}");
            wrong.AddRange(client.Program.Errors.Skip(errors).Select(error => $"{window}: {error.Text}"));
        }

        Assert.True(wrong.Count == 0, string.Join(Environment.NewLine, wrong));
    }

    [Fact]
    public void What_can_be_pressed_in_a_window_the_keyboard_reaches_too()
    {
        var wrong = new HashSet<string>();
        foreach (var window in DetailWindowToBlueprint.All)
        {
            WindowSamples.Open(window);
            client.Run(0.5);
            if (client.Windows.InstantiatedWindows.TryGetValue(window, out var opened) && opened.Node.Active)
            {
                for (var page = 0; page < Math.Max(1, opened.availableTabs.Count); page++)
                {
                    opened.SetWindowTab(page);
                    client.Run(0.5);
                    wrong.UnionWith(opened.Node.GetInChildren<PointerDatabinding>().Where(IsOnlyForThePointer).Select(press => $"{window}, page {page}: {press.Node.Path}"));
                }
            }
            while (client.Windows.OpenWindows is [.., var top])
                top.Hide();
        }

        Assert.True(wrong.Count == 0, string.Join(Environment.NewLine, wrong));
    }

    [Fact]
    public void Names_are_shown_as_they_were_typed()
    {
        const string typed = "<b>Quill</b> [i]Vetch[/i] {{Coordinates|5}} {1} &amp;";
        client.World.With(static world =>
        {
            world.State.Players.ForEach(static player => player.Name = typed);
            world.State.Villages.ForEach(static village => village.Name = typed);
            world.State.Alliances.ForEach(static alliance => (alliance.Name, alliance.Tag) = (typed, typed));
        });
        OwnPlayer.Get(forceRefresh: true);
        client.Run(seconds: 1);

        var (right, wrong) = (0, new HashSet<string>());
        foreach (var window in DetailWindowToBlueprint.All)
        {
            WindowSamples.Open(window);
            client.Run(0.5);
            for (var page = 0; client.Windows.InstantiatedWindows.TryGetValue(window, out var opened) && page < Math.Max(1, opened.availableTabs.Count); page++)
            {
                opened.SetWindowTab(page);
                client.Run(0.5);
                foreach (var label in opened.Node.GetInChildren<Label>().Where(static label => label.IsRunning))
                {
                    var shown = string.Concat((label.IsMarkup ? Markup.Parse(label.Text) : Markup.Plain(label.Text)).Select(static run => run.Text)).Replace("\u2060", "");
                    if (shown.Contains(typed))
                        right++;
                    else if (shown.Contains("Quill") || shown.Contains("Vetch"))
                        wrong.Add($"{window}, page {page}: {shown}");
                }
            }
            while (client.Windows.OpenWindows is [.., var top])
                top.Hide();
        }

        Assert.True(wrong.Count == 0, string.Join(Environment.NewLine, wrong));
        Assert.True(right > 100, $"Only {right} names were seen.");
    }

    [Fact]
    public void Windows_that_nobody_opens_any_more_go_and_take_all_along()
    {
        OpenAll();
        client.Run(seconds: 100);
        Assert.InRange(client.Windows.InstantiatedWindows.Count, 5, 15);
        Findings.Forget();
        Assert.Empty(client.Windows.InstantiatedWindows);
        client.Run(seconds: 3600);
        var before = Count();

        // All open again as if for the first time, also when nothing is known of their classes and files any more.
        OpenAll();
        client.Run(seconds: 100);
        Findings.Forget();
        client.Run(seconds: 3600);
        var after = Count();
        Assert.Empty(client.Program.Errors);
        // The main screen behind them lives on: in an hour some rows of it come and go.
        Assert.InRange(after.Nodes - before.Nodes, -100, 100);
        Assert.InRange(after.Observers - before.Observers, -200, 200);
    }

    /// <summary>
    /// Others do the same as some: the tick box in a row, the picture above the number of troops, the coordinates below a map, and
    /// Escape instead of a press beside a window.
    /// </summary>
    private static bool IsOnlyForThePointer(PointerDatabinding press) =>
        press is { IsRunning: true, isDisabled: false, targetType: PointerDatabinding.BindingTarget.PointerClick }
        && press.Node.Get<Graphic>() is not (Scrim or WorldPane or TroopNumber) && !press.Node.GetInChildren<IFocusable>().Any();

    private void OpenAll()
    {
        foreach (var window in DetailWindowToBlueprint.All)
            OpenAndClose(window, times: 1, seconds: 0.5);
    }

    private string? ChangeByOpening(DetailWindows window)
    {
        var before = Count();
        OpenAndClose(window, times: 100);
        var after = Count();
        return after == before ? null : $"{before} became {after}";
    }

    private void OpenAndClose(DetailWindows window, int times, double seconds = 0.05, Action? whileOpen = null)
    {
        for (var i = 0; i < times; i++)
        {
            WindowSamples.Open(window);
            client.Run(seconds);
            whileOpen?.Invoke();
            while (client.Windows.OpenWindows is [.., var top])
                top.Hide();
            client.Run(0.05);
        }

        // What moves ends, what was asked is answered.
        client.Run(1);
    }

    private static (int Nodes, int Observers, int Polled) Count()
    {
        var observers = new Dictionary<string, int>();
        CacheService.DoDebugCallbackAnalyzation(observers);
        var polled = GraphQLDataPollingManagerForLocalPolling.Instance.RegisteredPollingIntervalsForServerIds.Values;
        var nodes = Scenes.Loaded.Append(Scenes.Lasting).SelectMany(static scene => scene.Roots).Sum(CountNodes);
        return (nodes, observers.Values.Sum() + VXObservable.observes, polled.Sum(static variants => variants.Values.Sum(static variant => variant.Intervals.Count)));
    }

    private static int CountNodes(Node node) => 1 + node.Children.Sum(CountNodes);
}
