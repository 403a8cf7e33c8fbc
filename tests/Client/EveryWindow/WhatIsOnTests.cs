using DODezade.UIComponents.Windows;
using Velmora.Screens.Kit;
using Velmora.Screens.Shell;

namespace Velmora.Tests.Client;

/// <summary>A button that is on promises that the world will do it. Otherwise it is off, and says why.</summary>
public sealed class WhatIsOnTests
{
    /// <summary>Of the rows of a list these stand for all.</summary>
    private const int FirstRows = 3;

    /// <summary>What one press leads to, one upon the other: a thing, how many of it, and whether he is sure.</summary>
    private const int MostQuestions = 3;

    // Its sample shows an invitation that nobody has sent; only the world knows the password.
    private static readonly DetailWindows[] Untold = [DetailWindows.JoinAlliance, DetailWindows.PalaceSetCapitalPopup];

    [Fact]
    public void What_can_be_pressed_the_world_does_not_refuse()
    {
        var refused = new SortedSet<string>(StringComparer.Ordinal);
        var pressed = 0;
        foreach (var kin in Pages.All.Except(Untold).GroupBy(static window => (int)window / 100))
        {
            using var client = new HeadlessClient();
            foreach (var window in kin)
            {
                // Some presses lead out of the game.
                for (var (page, place) = (0, 0); Scenes.Active?.Name == GameScenes.Main && Open(client, window, page) is { } opened;)
                {
                    if (Pressable(opened).ElementAtOrDefault(place++) is { } control)
                    {
                        client.World.ForgetReceived();
                        var way = Press(client, opened, control);
                        refused.UnionWith(client.World.Refusals.Select(refusal => $"{window}, page {page}, {way}: {refusal}"));
                        pressed++;
                    }
                    else if (page + 1 < opened.availableTabs.Count)
                    {
                        (page, place) = (page + 1, 0);
                    }
                    else
                    {
                        break;
                    }
                }
            }
        }

        Assert.True(refused.Count == 0, string.Join(Environment.NewLine, refused));
        Assert.True(pressed > 500, $"Only {pressed} could be pressed.");
    }

    private static DetailWindowController? Open(HeadlessClient client, DetailWindows window, int page)
    {
        client.Windows.HideAll();
        WindowSamples.Open(window);
        client.Run(seconds: 0.3);
        if (!client.Windows.InstantiatedWindows.TryGetValue(window, out var opened) || !opened.Node.Active)
            return null;
        if (opened.availableTabs.Count > 0)
        {
            opened.SetWindowTab(page);
            client.Run(seconds: 0.4);
        }

        return opened;
    }

    private static IEnumerable<Control> Pressable(DetailWindowController window) =>
        window.Node.GetInChildren<Control>().Where(static control => control is { IsRunning: true, Interactable: true } and not (CloseButton or StepButton) && IsAmongFirst(control));

    private static bool IsAmongFirst(Control control) => control is ItemCell || control.Node.GetInParents<Repeatable>()?.Node is not { Parent: { } list } row
        || list.Children.Where(static child => child.Get<Repeatable>() is not null).Take(FirstRows).Contains(row);

    /// <returns>The words on what was pressed.</returns>
    private static string Press(HeadlessClient client, DetailWindowController window, Control control)
    {
        var way = $"\"{Hand.NameOf(control)}\"";
        Click(window, control);
        for (var questions = 0; questions < MostQuestions && client.Windows.OpenWindows is [.., var next] && next != window && MainOf(next) is { } main; questions++)
        {
            way += $", \"{main.Text}\"";
            Click(window = next, main);
        }

        return way;

        void Click(DetailWindowController window, Control control)
        {
            // One of each, where none is chosen.
            foreach (var amount in window.Node.GetInChildren<AmountInput>().Where(static amount => amount is { IsRunning: true, Value: 0 }).ToList())
                amount.Node.GetInChildren<StepButton>().LastOrDefault()?.Click();
            control.Click();
            client.Run(seconds: 0.5);
        }
    }

    private static Button? MainOf(DetailWindowController window) =>
        window.Node.GetInChildren<Button>().LastOrDefault(static button => button is { IsRunning: true, Interactable: true, Kind: ButtonKind.Main or ButtonKind.Red or ButtonKind.Gold });
}
