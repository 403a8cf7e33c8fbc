/*
 * Gives tests a small engine without a window. Stand sets the shared clock and screen, puts a
 * canvas into a scene and plays the main loop in Frame; mouse reports wait until the next frame,
 * and Draw shows what the last one left. Patch, Tile, Flame and Words are simple graphics whose
 * size, colour or number of drawings a test can steer or read. Dispose destroys the canvas and
 * clears the stage.
 */
using System.Numerics;
using SkiaSharp;
using Velmora.Engine;

namespace Velmora.Tests.Engine;

/// <summary>A screen of 600 × 960 with one canvas, a clock to turn and a mouse to hold.</summary>
internal sealed class Stand : IDisposable
{
    /// <summary>
    /// Starts at a fixed moment and moves only in Frame, so each run sees the same times.
    /// </summary>
    private readonly ManualTime time = new(new(2026, 1, 1, 0, 0, 0, TimeSpan.Zero));

    public Stand()
    {
        Clock.Use(time);
        Screen.Resize(600, 960);
        Scene = new("Test");
        Root = new("canvas");
        Root.Add<Canvas>();
        Root.EnterScene(Scene);
    }

    public Scene Scene { get; }

    public Node Root { get; }

    /// <summary>A coloured patch on a node of its own.</summary>
    public Patch Add(string name = "patch", Node? parent = null, float width = 0, float height = 0, SKColor? color = null)
    {
        var patch = new Node(name, parent ?? Root).Add<Patch>();
        patch.Color = color ?? SKColors.White;
        // A size of 0 leaves the box's own width alone, and likewise the height.
        if (width > 0)
            patch.Box.Width = width;
        if (height > 0)
            patch.Box.Height = height;
        return patch;
    }

    /// <summary>
    /// Goes through one turn of the loop: time, input, updates, the end of the frame, then layout.
    /// Layout comes last, so that destroyed nodes are gone and places read afterwards belong to
    /// this frame. Tweens are not moved, and nothing is drawn.
    /// </summary>
    public void Frame(double seconds = 1 / 60.0)
    {
        time.Advance(seconds);
        Clock.Advance();
        InputState.Advance();
        Interaction.Dispatch();
        Stage.Update();
        Stage.LateUpdate();
        Stage.EndFrame();
        Screen.Layout();
    }

    public void Run(double seconds)
    {
        // Counts in sixtieths and never falls short: 0.04 seconds gives 3 frames, zero gives none.
        for (var passed = 0.0; passed < seconds; passed += 1 / 60.0)
            Frame();
    }

    /// <summary>Canvas units; y up.</summary>
    public void Move(float x, float y) => InputState.ReportMouse(x, 960 - y);

    /// <summary>
    /// The mouse is reported with y from above, so canvas y is turned round: 50 becomes 910.
    /// </summary>
    public void Press(float x, float y) => InputState.ReportMouseButton(false, true, x, 960 - y);

    public void Release(float x, float y) => InputState.ReportMouseButton(false, false, x, 960 - y);

    /// <summary>
    /// Press and release are both reported before a frame runs; the two frames that follow let the
    /// click be dealt with before the caller looks.
    /// </summary>
    public void Click(float x, float y)
    {
        Move(x, y);
        Press(x, y);
        Release(x, y);
        Frame();
        Frame();
    }

    /// <summary>
    /// The bitmap belongs to the caller, who has to dispose it.
    /// </summary>
    public SKBitmap Draw()
    {
        var bitmap = new SKBitmap(600, 960);
        using var surface = new SKCanvas(bitmap);
        Screen.Draw(surface);
        return bitmap;
    }

    public void Dispose()
    {
        Root.DestroyNow();
        Stage.Clear();
    }

    /// <summary>Where a box lies on the screen, as x, y from above, width, height.</summary>
    public static (float X, float Down, float Width, float Height) PlaceOf(Component component)
    {
        // The rectangle counts y upwards, so a top edge at 100 lies 860 below the top of the
        // screen. Rounding lets tests compare the numbers exactly. The node must have a Box.
        var rect = component.Node.Get<Box>()!.WorldRect;
        return (MathF.Round(rect.X, 2), MathF.Round(960 - rect.Top, 2), MathF.Round(rect.Width, 2), MathF.Round(rect.Height, 2));
    }
}

/// <summary>Fills its box; counts how often it was drawn.</summary>
internal sealed class Patch : Graphic, ISized
{
    public int Drawn { get; private set; }

    public SKSize Natural { get; set; }

    public SKSize Measure(float widthLimit) => Natural;

    public void Grow(SKSize size)
    {
        Natural = size;
        // Follows the new size, so that a layout begun by this call measures the new one.
        SizeChanged();
    }

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        Drawn++;
        using var paint = new SKPaint { Color = Color };
        canvas.DrawRect(area, paint);
    }
}

/// <summary>A piece of the world, in one colour.</summary>
internal sealed class Tile : WorldGraphic
{
    public Vector2 Size { get; set; } = Vector2.One;

    public override Vector2 Extent => Size;

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        using var paint = new SKPaint { Color = Color };
        canvas.DrawRect(area, paint);
    }
}

/// <summary>A piece of the world that stays where it is and changes its colour all the time.</summary>
internal sealed class Flame : WorldGraphic
{
    private SKColor light = SKColors.Red;

    public Flame() => Order = 3;

    public override Vector2 Extent => new(1.5f, 2);

    public void Flicker(SKColor now)
    {
        light = now;
        // The colour drawn is a private field here, not Color, so the change has to be announced
        // for it to be drawn again.
        Stirred();
    }

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        using var paint = new SKPaint { Color = light };
        // Takes a quarter off each side: an area 1.5 wide is painted 0.75 wide, in the middle.
        canvas.DrawRect(SKRect.Inflate(area, -area.Width / 4, 0), paint);
    }
}

/// <summary>Wraps like a text: letters of 10 × 20 that go on in the next line.</summary>
internal sealed class Words(int letters) : Graphic, ISized
{
    public Words() : this(0)
    {
    }

    [Stored]
    public int Letters
    {
        get;
        // The starting value goes straight into the field, so SizeChanged is called only for later
        // changes and not while the object is being built.
        set
        {
            field = value;
            SizeChanged();
        }
    } = letters;

    public SKSize Measure(float widthLimit)
    {
        // With 12 letters and a limit of 55, 5 fit in a line, which gives 50 wide and 3 lines or
        // 60 high. At least one letter goes in a line however narrow the limit, and the inner Max
        // keeps the bounds of Clamp in order when there are no letters.
        var inLine = Math.Clamp((int)(widthLimit / 10), 1, Math.Max(1, Letters));
        return new(inLine * 10, MathF.Ceiling(Letters / (float)inLine) * 20);
    }

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        // The colour follows from the number of letters, so a changed number shows in the picture
        // even where the size stays the same.
        using var paint = new SKPaint { Color = new((byte)(Letters * 37), (byte)(Letters * 91), 90, 200), IsAntialias = true };
        canvas.DrawRoundRect(area, 7, 7, paint);
        canvas.DrawCircle(0, 0, 20, paint);
    }
}
