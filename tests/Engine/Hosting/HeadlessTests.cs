/*
 * Runs whole programs without a window and checks their clock, scenes, opened pages, pictures and
 * taps. Each test makes a Headless, lets it run for some turned seconds, and then looks at the
 * engine's static state, such as Clock, Scenes and Device. Disposing of the Headless ends the
 * program, and one test checks that nothing of it reaches the next.
 */
using SkiaSharp;
using Velmora.Engine;
using Velmora.Tests.Engine.Http;

namespace Velmora.Tests.Engine.Hosting;

public sealed class HeadlessTests
{
    [Fact]
    public void The_clock_stands_still_while_a_request_is_under_way()
    {
        using var program = new Headless();
        // The answer takes 150 ms of real time, which would be nine frames if the clock went on
        // meanwhile.
        using var server = new LittleServer("HTTP/1.1 200 OK\nContent-Length: 0\n\n", delay: TimeSpan.FromMilliseconds(150));
        var request = new HttpRequest("GET", server.Address);
        var arrived = 0.0;
        request.Send((_, _) => arrived = Clock.RealTime);
        program.Run(seconds: 2);

        Assert.Equal(HttpState.Finished, request.State);
        // 120 frames in 2 seconds make 1/60 of a second each, so the answer came within the first
        // two or so, at about 0.017 or 0.033.
        Assert.InRange(arrived, 0.01, 0.04);
        Assert.Equal(2, Clock.RealTime, 0.001);
        Assert.Equal(120, Clock.FrameCount);
    }

    [Fact]
    public void An_answer_that_is_held_back_on_purpose_lets_time_pass()
    {
        using var program = new Headless();
        using var server = new LittleServer();
        // Eleven turned seconds pass before a real connection stands.
        var request = new HttpRequest("GET", server.Address) { ConnectTimeout = 60 };
        request.Send((_, _) => { });
        // From here on the clock no longer waits for the request, so 11 seconds pass although the
        // server gives no answer. LetGo stands in a finally because the hold belongs to the static
        // Outside and would outlast a failed test.
        Outside.HoldBack();
        try
        {
            program.Run(seconds: 11);
        }
        finally
        {
            Outside.LetGo();
        }
        Assert.Equal(HttpState.TimedOut, request.State);
    }

    [Fact]
    public void The_end_of_one_program_leaves_nothing_for_the_next()
    {
        using (var first = new Headless())
        {
            Scenes.Register("one", scene => new Node("root").EnterScene(scene));
            Scenes.Load("one").Done();
            // Due at 0.5 seconds, but the first program ends after 0.1. Had the sequence survived,
            // it would throw in the second one, which runs for a whole second, and show up among
            // its errors.
            new Sequence().Call(0.5f, static () => throw new InvalidOperationException("still there"));
            Device.Clipboard = "mine";
            Preferences.Plain.SetInt("a", 1);
            first.Run(seconds: 0.1);
            Assert.Single(Scenes.Loaded);
        }
        using var second = new Headless();
        second.Run(seconds: 1);
        Assert.Empty(Scenes.Loaded);
        Assert.Empty(second.Errors);
        Assert.Equal("", Device.Clipboard);
        Assert.False(Preferences.Plain.Has("a"));
        Assert.False(Scenes.CanLoad("one"));
    }

    [Fact]
    public void A_scene_that_fails_half_way_leaves_nothing_over_the_others()
    {
        using var program = new Headless();
        Scenes.Register("one", static scene => new Node("ground").EnterScene(scene));
        Scenes.Register("two", static scene =>
        {
            // The node is already in the scene when the loading fails, so the engine has to clear
            // away a half-built scene and leave the earlier one loaded.
            new Node("fog").EnterScene(scene);
            throw new InvalidOperationException("no land");
        });
        Scenes.Load("one").Done();
        var second = Scenes.Load("two", add: true);
        program.Run(seconds: 0.1);
        Assert.Equal("no land", second.Error?.Message);
        Assert.Equal(["ground"], Scenes.Loaded.SelectMany(static scene => scene.Roots).Select(static root => root.Name));
    }

    [Theory]
    [InlineData("https://velmora.example/help?a=1", true)]
    [InlineData("http://localhost/", true)]
    [InlineData("file:///etc/passwd", false)]
    [InlineData("javascript:alert(1)", false)]
    [InlineData("//elsewhere/x", false)]
    [InlineData("/etc/passwd", false)]
    [InlineData("", false)]
    public void Only_web_pages_are_opened(string address, bool opened)
    {
        using var program = new Headless();
        // An address needs the scheme http or https: other schemes, bare paths and an empty text
        // are refused. Pages counts what was let through.
        Assert.Equal(opened, Device.OpenPage(address));
        Assert.Equal(opened ? 1 : 0, program.Pages.Count);
    }

    [Fact]
    public void A_picture_shows_what_is_on_the_canvas()
    {
        using var program = new Headless(scale: 0.5f);
        var scene = new Scene("test");
        var root = new Node("canvas");
        root.Add<Canvas>();
        var patch = new Node("patch", root);
        // Pinned to the upper left corner, 100 x 50 units become 50 x 25 pixels at half scale. So
        // (48, 23) is just inside, (52, 23) just to the right and (48, 27) just below.
        patch.Add<Box>().Pin(new(0, 1), new(100, 50));
        patch.Add<Patch>();
        root.EnterScene(scene);
        program.Run(seconds: 0.1);

        using var picture = program.Picture();
        using var pixels = SKBitmap.FromImage(picture);
        Assert.Equal((300, 480), (pixels.Width, pixels.Height));
        Assert.Equal(SKColors.Red, pixels.GetPixel(48, 23));
        Assert.Equal(Screen.Background, pixels.GetPixel(52, 23));
        Assert.Equal(Screen.Background, pixels.GetPixel(48, 27));
        // Taking the picture has to leave the screen up to date, with no drawing still owed.
        Assert.False(Screen.NeedsDrawing);
    }

    [Fact]
    public void A_text_is_tapped_where_it_stands_and_a_missing_one_names_the_others()
    {
        using var program = new Headless();
        var scene = new Scene("test");
        var root = new Node("canvas");
        root.Add<Canvas>();
        // The column sets the two labels apart; in one place, a tap on one text could land on the
        // other's counter.
        root.Add<Column>();
        foreach (var text in new[] { "Cancel", "Accept" })
        {
            var label = new Node("button", root).Add<Label>();
            label.Text = text;
            label.Node.Add<Counter>();
        }
        root.EnterScene(scene);
        program.Run(seconds: 0.1);

        program.TapText("Accept");
        program.TapText("Accept");
        Assert.Equal([0, 2], root.GetInChildren<Counter>().Select(counter => counter.Clicks));
        // The message lists the texts that are there, in their order on the canvas, so that a
        // failing tap explains itself.
        Assert.Contains("\"Cancel\", \"Accept\"", Assert.Throws<InvalidOperationException>(() => program.TapText("Refuse")).Message);
        root.DestroyNow();
    }

    private sealed class Counter : Behaviour, IPointerClick
    {
        public int Clicks { get; private set; }

        public void OnPointerClick(PointerEvent pointer) => Clicks++;
    }

    private sealed class Patch : Graphic
    {
        /// <summary>
        /// The colour is set when the patch is made, and Draw fills the whole area it is given, so
        /// the picture shows the exact edges of the box.
        /// </summary>
        public Patch() => Color = SKColors.Red;

        protected override void Draw(SKCanvas canvas, SKRect area)
        {
            using var paint = new SKPaint { Color = Color };
            canvas.DrawRect(area, paint);
        }
    }
}
