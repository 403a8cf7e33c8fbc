/*
 * Tests three widgets on a screen without a server: the button of a main view, the glow of the
 * exchange button and the holder that switches between blueprints. Each test builds its nodes
 * below the screen's canvas, changes a property and lets frames run where an animation is
 * involved. Dispose ends the program and deletes the folder of added views.
 */
using DODezade.MainUI;
using DODezade.Scripts.DataManagementHelpers;
using DODezade.UIComponents;
using Velmora.Framework;
using Velmora.Screens.Shell;
using static DODezade.MainUI.MainUIStateController;

namespace Velmora.Tests.Client.Shell;

public sealed class WidgetTests : IDisposable
{
    private readonly WindowScreen screen = new();

    public void Dispose() => screen.Dispose();

    [Fact]
    public void The_button_of_the_current_view_is_the_large_one()
    {
        // UseViews writes this view into a temporary folder and points the ViewLibrary there, so
        // it has to come before Make.
        screen.UseViews(("view-button", """
            <View>
              <Box name="village" controller="BottomMenuAnimationController" buttonRectObject="village" circleObject="circle" circleImageObject="circle" shineOverlayObject="shine">
                <Image name="circle" source="glyphs/check" /> <Image name="shine" source="glyphs/check" />
              </Box>
            </View>
            """));
        var button = ViewLibrary.Make("view-button", screen.Canvas).GetInChildren<BottomMenuAnimationController>().Single();
        screen.Run(0.5);
        Assert.Equal(1.2f, button.Node.Scale.X, 0.001f);

        button.currentView = MainUIView.Map;
        screen.Run(0.5);
        Assert.Equal(1, button.Node.Scale.X, 0.001f);
        Assert.False(button.circleImageObject!.Node.Active);

        button.currentView = MainUIView.Village;
        screen.Run(0.1);
        Assert.Equal(1, button.circleObject!.Node.Scale.X, 0.001f);
        Assert.True(button.circleImageObject.Node.Active);
    }

    /// <summary>There are 100 of each in the village.</summary>
    [Theory]
    [InlineData(300, 10, 1000, true)]
    [InlineData(300, 10, 200, false)]
    [InlineData(90, 90, 1000, false)]
    [InlineData(300, 100, 1000, false)]
    public void The_exchange_shines_when_it_would_help(int wood, int others, int storage, bool shines)
    {
        // The player's current village and the village below share the id 7, which ties the stocks
        // to the current village.
        GameState.Player("""{"id":1,"currentVillageId":7}""");
        var village = GameState.Village("""{"id":7}""");
        village.resources = new() { lumberStock = 100, clayStock = 100, ironStock = 100, cropStock = 100, maxStorageCapacity = storage, maxCropStorageCapacity = storage };
        var node = new Node("exchange", screen.Canvas);
        var glow = new Node("glow", node).Add<Flash>();
        var exchange = new ExchangeButtonAnimationController { highlightObject = glow };
        node.Add(exchange);
        var costs = new ResourceAmounts(others);
        // Replaces only the first of the four equal costs. With 300 and 10 the sum is 330, which
        // the 400 in stock can cover by exchange. A storage of 200 cannot hold 300, four times 90
        // is covered already, and 300 + 3 × 100 = 600 is more than there is.
        costs.Set(1, wood, updateAmountArray: false);
        exchange.costs = costs;

        screen.Run(0.5);
        Assert.Equal(shines, glow.Color.Alpha > 50);
        // The glow, or its absence, must last and not be a passing state of the animation.
        screen.Run(3);
        Assert.Equal(shines, glow.Color.Alpha > 50);
        node.SetActive(false);
        Assert.Empty(screen.Program.Errors);
    }

    [Fact]
    public void Each_view_of_several_is_made_once()
    {
        screen.UseViews(("one-of-two", """<Box controller="BlueprintInstantiator" blueprints="first-choice, second-choice" />"""), ("first-choice", "<Box />"), ("second-choice", "<Box />"));
        var choice = ViewLibrary.Make("one-of-two", screen.Canvas).Get<BlueprintInstantiator>()!;
        var first = choice.InstantiatedBlueprint;
        choice.chosenBlueprintNumber = 1;
        Assert.False(first!.Active);
        // A number past the two blueprints leaves none chosen, and the next line but one shows
        // that the choice can recover from it.
        choice.chosenBlueprintNumber = 9;
        Assert.Null(choice.InstantiatedBlueprint);
        choice.chosenBlueprintNumber = 0;
        Assert.Same(first, choice.InstantiatedBlueprint);
        // Both views stay as children and only the chosen one is active, so switching back to 0
        // makes no third node.
        Assert.Equal((2, 1), (choice.Node.Children.Count, choice.Node.Children.Count(static child => child.Active)));
    }
}
