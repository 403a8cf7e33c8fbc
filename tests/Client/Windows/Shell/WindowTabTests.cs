/*
 * Tests the tabs of a detail window with a small view of three pages, registered under one window
 * id. Showing the window, tapping a tab and calling SetWindowTab all lead to a page, and the pages
 * count how often they are opened. The tests follow the current tab, the nodes of the pages during
 * a change, and the popups that come up for pages that must be paid for.
 */
using DODezade.UIComponents.Windows;
using Velmora.Screens.Kit;
using Velmora.Screens.Shell;

namespace Velmora.Tests.Client.Shell;

/// <summary>A window with three pages, in the place of one that has none yet.</summary>
public sealed class WindowTabTests : IDisposable
{
    private const DetailWindows Id = DetailWindows.Marketplace;

    private readonly WindowScreen screen = new();

    public WindowTabTests()
    {
        screen.UseViews(
            ("three-pages", """
                <View controller="DetailWindowController" availableTabs="first-page, second-page, third-page" defaultTab="1">
                  <Window title="Three pages" onClose="{Hide()}">
                    <Tabs chosen="{both:chosenTab}"> <Tab text="One" /> <Tab text="Two" /> <Tab text="Three" /> </Tabs>
                    <Pages />
                  </Window>
                </View>
                """),
            ("first-page", """<Column controller="FirstPage"> <Text text="The first" /> </Column>"""),
            ("second-page", """<Column controller="SecondPage"> <Text text="The second" /> </Column>"""),
            ("third-page", """<Column controller="ThirdPage"> <Text text="The third" /> </Column>"""));
        // The table holds a single window, which the check for missing blueprints would refuse, so
        // it is turned off.
        screen.Windows.SetAvailableWindowsBlueprints(new Dictionary<DetailWindows, ViewBlueprint> { [Id] = new("three-pages") }, checkWindowsBlueprintExistance: false);
    }

    public void Dispose() => screen.Dispose();

    [Fact]
    public void The_default_page_comes_unless_another_was_chosen_in_the_same_frame()
    {
        var window = screen.Opener.ShowWindow(Id)!;
        screen.Run(0.5);
        Assert.Equal(1, window.currentWindowTab);
        // Tabs count from 0 and the default is 1, so the second page comes up and the first is not
        // even made.
        Assert.Null(Page<FirstPage>());

        window.Hide();
        // The tab asked for wins over the default one, although the same call also shows the
        // window.
        Assert.Same(window, screen.Opener.ShowWindowAndTab(Id, 2));
        screen.Run(0.5);
        Assert.Equal(2, window.currentWindowTab);

        window.Hide();
        screen.Opener.ShowWindow(Id);
        screen.Run(0.5);
        Assert.Equal(1, window.currentWindowTab);
        // The second page was opened by the first and the last showing. The one between went
        // straight to the third page and must not count.
        Assert.Equal(2, Page<SecondPage>()!.Openings);
        Assert.Empty(screen.Program.Errors);
    }

    [Fact]
    public void Pages_change_by_taps_with_one_left_in_the_end()
    {
        var window = screen.Opener.ShowWindow(Id)!;
        screen.Run(0.5);
        screen.Program.TapText("Three");
        var (second, third) = (Page<SecondPage>()!, Page<ThirdPage>()!);
        // Right after the tap both pages are active: the old one is leaving while the new one
        // grows from a small scale.
        Assert.True(second.Node.Active && third.Node.Active);
        Assert.True(third.Node.Scale.X < 0.5f);

        // A second change in the middle of the first one ends that.
        screen.Program.TapText("One");
        Assert.False(second.Node.Active);
        // Going to a lower tab, the new page starts large and shrinks, where the step to a higher
        // tab started small.
        Assert.True(Page<FirstPage>()!.Node.Scale.X > 1.5f);

        screen.Run(0.5);
        Assert.Equal(0, window.currentWindowTab);
        Assert.Equal([true, false, false], new[] { Page<FirstPage>()!.Node.Active, second.Node.Active, third.Node.Active });
        // The change that was cut short must leave the third page at full scale and opacity, or it
        // would look wrong when it is shown again.
        Assert.Equal((1f, 1f), (third.Node.Scale.X, third.Node.Get<OpacityGroup>()!.Alpha));
    }

    [Theory]
    [InlineData(-5, 0)]
    [InlineData(99, 2)]
    public void A_page_beyond_the_ends_is_the_nearest(int asked, int shown)
    {
        var window = screen.Opener.ShowWindow(Id)!;
        // With three pages -5 becomes 0 and 99 becomes 2. The tab is set at once, without a frame
        // in between.
        Assert.NotNull(window.SetWindowTab(asked));
        Assert.Equal(shown, window.currentWindowTab);
    }

    [Fact]
    public void A_page_is_found_by_its_class()
    {
        var window = screen.Opener.ShowWindow(Id)!;
        Assert.IsType<ThirdPage>(window.SetWindowTab<ThirdPage>());
        Assert.Null(window.SetWindowTab<ForeignPage>());
        // A class that none of the tabs has gives null, and the window then stands at tab 0, not
        // at the third page found before.
        Assert.Equal(0, window.currentWindowTab);
    }

    [Fact]
    public void Who_has_not_paid_for_a_page_gets_the_offer_and_keeps_his_place()
    {
        // The offers are windows too, so this test needs the full table with only the marketplace
        // replaced.
        screen.Windows.SetAvailableWindowsBlueprints(
            new Dictionary<DetailWindows, ViewBlueprint>(new DetailWindowToBlueprint().windowsBlueprints) { [Id] = new("three-pages") }, checkWindowsBlueprintExistance: true);
        var window = screen.Opener.ShowWindow(Id)!;
        (window.tabsOnlyWithPlus, window.tabsOnlyWithGold) = ([2], [0]);
        screen.Run(0.5);

        screen.Program.TapText("Three");
        screen.Run(0.5);
        // Tab 2 is listed as needing Plus and brings up the advantages; tab 0 is listed as needing
        // gold and brings up the activation below.
        Assert.Equal("Marketplace GoldShopAdvantagesPopup", screen.Open);
        screen.Program.Press(Key.Escape);
        screen.Program.TapText("One");
        screen.Run(0.5);

        Assert.Equal("Marketplace GoldActivationPopup", screen.Open);
        Assert.Equal(1, window.currentWindowTab);
        // The row of tabs is bound both ways, so it has to go back to 1 together with the window
        // and not stay on the tapped tab.
        Assert.Equal(1, window.Node.GetInChildren<Tabs>().Single().Chosen);
    }

    /// <summary>
    /// Finds hidden pages as well and gives null for one not made yet. A page made twice would
    /// throw.
    /// </summary>
    private T? Page<T>() where T : class => screen.Canvas.GetInChildren<T>(includeInactive: true).SingleOrDefault();
}

public class CountingPage : DetailWindowTabController
{
    public int Openings { get; private set; }

    public override void OnOpen(int tabNumber) => Openings++;
}

public sealed class FirstPage : CountingPage;

public sealed class SecondPage : CountingPage;

public sealed class ThirdPage : CountingPage;

/// <summary>
/// Stands in no view, so that a search for its class finds nothing.
/// </summary>
public sealed class ForeignPage : CountingPage;
