/*
 * Checks that taps, long presses and the Enter key reach the right method of a view model. Open
 * writes a view file, builds it below the canvas and runs a frame; Tap then aims at the boxes that
 * this frame laid out. CommandModel notes each call in Sent, so the tests compare that list, and
 * it hands out the promise of the latest Send for a test to settle.
 */
using System.IO;
using RADadedudev;
using Velmora.Engine;
using Velmora.Framework;
using Velmora.Tests.Framework.Binding;

namespace Velmora.Tests.Framework.Views;

/// <summary>Views on a real canvas, with a finger that taps on them.</summary>
public sealed class ScreenTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("views").FullName;
    private readonly Headless client = new(scale: 2);
    private readonly Node canvas = new("canvas");

    public ScreenTests()
    {
        ViewLibrary.Folder = folder;
        // This fixture has no TestFrames below it, so it brings its own scheduler and canvas and
        // places them in the lasting scene.
        canvas.EnterScene(Scenes.Lasting);
        canvas.Add<GameHelper>().frameworkConfig = new();
        canvas.Add<Canvas>();
    }

    public void Dispose()
    {
        client.Dispose();
        Directory.Delete(folder, true);
    }

    /// <summary>
    /// T has to be the controller named in the XML, or the model comes back as null. Each call
    /// overwrites the same file, hence the Renew before Make.
    /// </summary>
    private (T Model, Node Node) Open<T>(string xml) where T : ViewModel
    {
        File.WriteAllText(Path.Combine(folder, "view.xml"), xml);
        ViewLibrary.Renew();
        var node = ViewLibrary.Make("view", canvas);
        client.Frame();
        return (node.Get<T>()!, node);
    }

    /// <summary>
    /// Taps the middle of the box, read at the time of the tap, then runs a frame. Tests that aim
    /// beside a box call the client themselves.
    /// </summary>
    private void Tap(Node node)
    {
        var rect = node.Get<Box>()!.WorldRect;
        client.Tap(new(rect.X + (rect.Width / 2), rect.Y + (rect.Height / 2)));
        client.Frame();
    }

    [Fact]
    public void A_tap_calls_the_method_with_its_values_once_until_its_promise_is_settled()
    {
        var (model, node) = Open<CommandModel>("""
            <Column controller="CommandModel">
              <Label name="send" text="send" onClick="{Send('wood', 5, Wet, both)}" height="60" />
              <Label name="fail" text="fail" onClick="{Fail()}" height="60" />
            </Column>
            """);
        Tap(node.Find("send")!);
        Tap(node.Find("send")!);
        // The second tap is dropped because the promise of the first is still open. Wet arrives as
        // a Weather, and "both" is read from the model.
        Assert.Equal(["wood 5 Wet True"], model.Sent);

        // The second half of a double click is no new command, however fast the answer was.
        model.Answer.Resolve();
        Tap(node.Find("send")!);
        Assert.Single(model.Sent);
        // Time has to pass after the last tap before another one counts as a command of its own.
        client.Run(seconds: 0.4);
        Tap(node.Find("send")!);
        Assert.Equal(2, model.Sent.Count);
        Assert.Empty(client.Errors);

        Tap(node.Find("fail")!);
        // An exception in a called method must not come out of the tap; it is logged once, with
        // the call that failed.
        Assert.Contains("Tried to execute Fail() but failed.", Assert.Single(client.Errors).Where);
    }

    [Fact]
    public void A_rejected_command_reaches_the_one_place_that_shows_errors()
    {
        var errors = new List<Exception>();
        PromiseCore.Unhandled += errors.Add;
        var (model, node) = Open<CommandModel>("""<Label controller="CommandModel" text="send" onClick="{Send('a', 1, Dry, false)}" />""");
        Tap(node);
        // Answer is the very promise that the tap received, so it can be rejected only after the
        // tap.
        model.Answer.Reject(new InvalidOperationException("refused"));
        client.Frame();
        Assert.Equal("refused", Assert.Single(errors).Message);
    }

    [Fact]
    public void A_row_is_tapped_also_between_what_stands_in_it()
    {
        var (model, node) = Open<CommandModel>("""
            <Column controller="CommandModel" gap="40" onClick="{Note('row')}"> <Label name="above" text="a" height="20" /> <Label text="b" height="20" /> </Column>
            """);
        var above = node.Find("above")!.Get<Box>()!.WorldRect;
        // This tap lies 20 above the first label and must hit nothing. The next lies 20 below it,
        // in the middle of the gap of 40, and belongs to the row.
        client.Tap(new(above.X + 5, above.Y - 20));
        client.Tap(new(above.X + 5, above.Y + above.Height + 20));
        client.Frame();
        Assert.Equal(["row"], model.Sent);
    }

    [Fact]
    public void The_nearest_binding_with_a_use_for_the_tap_gets_it()
    {
        var (model, node) = Open<CommandModel>("""
            <Column controller="CommandModel" onClick="{Note('page')}">
              <Label name="hint" text="hint" onEnter="{Note('enter')}" height="60" />
              <Label name="row" text="row" onClick="{Note('row')}" enabled="{both}" height="60" />
              <Label name="hold" text="hold" onLongPress="{Note('held')}" onClick="{Note('tapped')}" height="60" />
            </Column>
            """);
        Tap(node.Find("hint")!);
        Tap(node.Find("row")!);
        model.both = false;
        Tap(node.Find("row")!);
        // The hint has no use for a tap, so the column gets it. The disabled row still keeps its
        // tap: neither "row" nor "page" is added a second time.
        Assert.Equal(["page", "row"], model.Sent);

        model.Sent.Clear();
        var place = node.Find("hold")!.Get<Box>()!.WorldRect;
        client.Press(new(place.X + 5, place.Y + 5));
        // Half a second is long enough for a long press, and the release after it must not count
        // as a tap too.
        client.Run(0.5);
        client.Release(new(place.X + 5, place.Y + 5));
        client.Frame();
        Tap(node.Find("hold")!);
        Assert.Equal(["held", "tapped"], model.Sent);
        Assert.Empty(client.Errors);
    }

    [Fact]
    public void Enter_calls_what_has_the_focus()
    {
        var (model, node) = Open<CommandModel>("""<TextField controller="CommandModel" text="x" onSubmit="{Note('sent')}" />""");
        // Nothing has the focus yet, so this first Enter must leave no entry.
        client.Press(Key.Enter);
        Focus.Set(node);
        client.Press(Key.Enter);
        Assert.Equal(["sent"], model.Sent);
    }
}

/// <summary>
/// The controller of the views above, with one method for each way a command can go: with a
/// promise, without one, and with an exception.
/// </summary>
public sealed class CommandModel : ViewModel
{
    /// <summary>
    /// Serves as an argument of Send and as the switch of a row, so it has to report its changes to
    /// the bindings.
    /// </summary>
    [ObservableValue] public bool both { get; set => Set(ref field, value); } = true;

    public List<string> Sent { get; } = [];

    public Promise Answer { get; private set; } = new();

    /// <summary>
    /// Each call makes a new promise and keeps it in Answer, so a test that settles Answer settles
    /// the latest call only.
    /// </summary>
    [UICallable]
    public Promise Send(string what, int amount, Weather weather, bool really)
    {
        Sent.Add($"{what} {amount} {weather} {really}");
        return Answer = new();
    }

    [UICallable] public void Note(string what) => Sent.Add(what);

    [UICallable] public void Fail() => throw new InvalidOperationException("no");
}
