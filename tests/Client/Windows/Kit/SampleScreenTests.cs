/*
 * Loads the sample screens of KitScreens as scenes and looks for labels that no longer fit, first
 * with longer texts and then with the layout running from right to left. A further test counts the
 * frames that ask for drawing while nothing changes. Both go through Open, which registers a
 * screen under its own name and lets it settle.
 */
using Velmora.Pictures;
using Velmora.Screens.Kit;

namespace Velmora.Tests.Client.Kit;

/// <summary>The sample screens in languages that need more room, or run the other way.</summary>
public sealed class SampleScreenTests : IDisposable
{
    private readonly Headless client = new();

    public SampleScreenTests()
    {
        GamePictures.Install(areDrawn: false);
    }

    public void Dispose() => client.Dispose();

    public static TheoryData<string> Names => [.. KitScreens.Names];

    [Theory]
    [MemberData(nameof(Names))]
    public void Longer_words_and_the_other_direction_break_nothing(string name)
    {
        Open(name);
        // Each text gets its own beginning once more, rounded up: six letters gain three, as 2.4
        // becomes 3.
        foreach (var label in Labels())
            label.Text += label.Text[..(int)Math.Ceiling(label.Text.Length * 0.4)];
        client.Run(0.5);
        Check();
        Screen.IsRightToLeft = true;
        client.Run(0.5);
        Check();
        Assert.Empty(client.Errors);

        void Check()
        {
            // Being cut counts only for labels of buttons, while leaving the parent's box counts
            // for all that Labels returns.
            var faults = Labels().Where(static label => label is ButtonLabel && label.IsCut).Select(static label => $"\"{label.Text}\" is cut")
                .Concat(Labels().Where(IsOutside).Select(static label => $"\"{label.Text}\" leaves its place: {label.Box.WorldRect} in {label.Node.Parent!.Get<Box>()!.WorldRect}"));
            Assert.Empty(faults);
        }
    }

    [Fact]
    public void A_still_window_costs_no_drawing()
    {
        Open("components");
        // Taking the focus away, waiting and drawing once use up what is left over from loading,
        // so the 60 frames start from a settled window.
        Focus.Set(null);
        client.Run(1);
        client.Picture().Dispose();
        var drawn = 0;
        for (var i = 0; i < 60; i++)
        {
            client.Frame();
            drawn += Screen.NeedsDrawing ? 1 : 0;
        }

        Assert.Equal(0, drawn);
    }

    private void Open(string name)
    {
        Scenes.Register(name, scene => KitScreens.Build(scene, name));
        Scenes.Load(name).Done();
        client.Run(0.5);
    }

    private static IEnumerable<Label> Labels() => Canvas.All.SelectMany(static canvas => canvas.Node.GetInChildren<Label>()).Where(static label => label.Text.Length > 1);

    private static bool IsOutside(Label label)
    {
        var (own, parent) = (label.Box.WorldRect, label.Node.Parent!.Get<Box>()!.WorldRect);
        // Only the sides are compared, with one unit of tolerance: a right edge at 201 passes in a
        // parent that ends at 200.
        return own.X < parent.X - 1 || own.Right > parent.Right + 1;
    }
}
