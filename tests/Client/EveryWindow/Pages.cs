using System.Text.RegularExpressions;
using DODezade.UIComponents.Windows;
using Velmora.Screens.Kit;
using Velmora.Screens.Shell;

namespace Velmora.Tests.Client;

/// <summary>What all pages of all windows say, so that two looks at them can be compared.</summary>
internal sealed partial class Pages
{
    private const string LongList = ", list";

    private const int FirstBehindBuildings = 5000;

    /// <summary>
    /// But for the one that shows the device's log. Buildings come last: who logs in looks at overviews before anybody has asked what is
    /// in a building.
    /// </summary>
    public static IEnumerable<DetailWindows> All { get; } = DetailWindowToBlueprint.All.Except([DetailWindows.PluginTests]).OrderBy(static window => (int)window < FirstBehindBuildings);

    private readonly SortedDictionary<string, List<string>> texts = new(StringComparer.Ordinal);

    /// <summary>Opens windows with each of their pages, as their samples do, and reads them; all that there are, if none is named.</summary>
    public static Pages Read(HeadlessClient client, params DetailWindows[] windows)
    {
        var pages = new Pages();
        foreach (var window in windows.Length > 0 ? windows : All)
            pages.ReadWindow(client, window);
        return pages;
    }

    /// <summary>Each with its page before it.</summary>
    public IEnumerable<string> Texts => texts.SelectMany(static page => page.Value.Select(text => $"{page.Key}: {text}"));

    /// <summary>Where the two differ, a line for each page.</summary>
    public IEnumerable<string> DifferencesFrom(Pages others)
    {
        foreach (var (page, mine) in texts)
        {
            if (!others.texts.TryGetValue(page, out var theirs))
                yield return $"{page} is only there once.";
            else if (Without(mine, theirs) is var more && Without(theirs, mine) is var less && (page.EndsWith(LongList, StringComparison.Ordinal) ? more.Count * less.Count > 0 : more.Count + less.Count > 0))
                yield return $"{page}: \"{string.Join(" | ", more.Take(4))}\" instead of \"{string.Join(" | ", less.Take(4))}\"";
        }
    }

    private void ReadWindow(HeadlessClient client, DetailWindows window)
    {
        WindowSamples.Open(window);
        // A long list has its time to fill the page.
        client.Run(seconds: 1.5);
        if (client.Windows.InstantiatedWindows.TryGetValue(window, out var opened) && opened.Node.Active)
        {
            for (var page = 0; page < Math.Max(1, opened.availableTabs.Count); page++)
            {
                if (opened.availableTabs.Count > 0)
                {
                    opened.SetWindowTab(page);
                    client.Run(seconds: 1);
                }

                foreach (var place in opened.Node.GetInChildren<Label>().Where(IsKept).GroupBy(IsInLongList))
                    texts[$"{window}, page {page}{(place.Key ? LongList : "")}"] = [.. place.Select(Say)];
            }
        }

        while (client.Windows.OpenWindows is [.., var top])
            top.Hide();
        client.Run(seconds: 0.1);
    }

    // What counts down or rolls is another text at each moment.
    private static bool IsKept(Label label) => label is { IsRunning: true, Text.Length: > 0 } and not Countdown;

    // How much of one is loaded depends on the way there.
    private static bool IsInLongList(Label label)
    {
        if (label.Node.GetInParents<Repeatable>() is null)
            return false;
        for (var type = label.Node.GetInParents<DetailWindowTabController>()?.GetType(); type is not null; type = type.BaseType)
        {
            if (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(DetailWindowTabControllerWithPagination<>))
                return true;
        }

        return false;
    }

    private static string Say(Label label) =>
        Times().Replace(string.Concat((label.IsMarkup ? Markup.Parse(label.Text) : Markup.Plain(label.Text)).Select(static run => run.Text)), "#");

    private static List<string> Without(List<string> texts, List<string> others)
    {
        var left = texts.ToList();
        others.ForEach(text => left.Remove(text));
        return left;
    }

    [GeneratedRegex(@"\d+:\d\d(:\d\d)?|\d+ \w+ ago")]
    private static partial Regex Times();
}
