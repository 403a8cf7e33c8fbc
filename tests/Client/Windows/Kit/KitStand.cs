/*
 * Gives a test one canvas and a headless client, so that it can open markup of the kit, find its
 * parts and tap them. Open wraps the markup in a column with a KitSample behind it and lets time
 * pass; Find, MiddleOf and Tap then work on what has been laid out.
 */
using System.Numerics;
using Velmora.Framework;
using Velmora.Pictures;
using Velmora.Screens.Kit;

namespace Velmora.Tests.Client.Kit;

/// <summary>Parts of the kit on a real canvas, with a view model behind them, a finger and a keyboard.</summary>
public sealed class KitStand : IDisposable
{
    public Node Canvas { get; } = new("canvas");

    public KitStand()
    {
        // The canvas and the client exist by now, as property initialisers run before the body of
        // a constructor.
        GamePictures.Install(areDrawn: false);
        Canvas.EnterScene(Scenes.Lasting);
        Canvas.Add<GameHelper>().frameworkConfig = new();
        Canvas.Add<Velmora.Engine.Canvas>();
    }

    public Headless Client { get; } = new();

    public KitSample Model { get; private set; } = null!;

    public Node View { get; private set; } = null!;

    public Node Open(string content)
    {
        // View and Model are null until the first call. A later call replaces both but does not
        // take the earlier view off the canvas.
        View = ViewLibrary.MakeFrom($"<Column controller=\"KitSample\" gap=\"20\" padding=\"30\">{content}</Column>", Canvas);
        Model = View.Get<KitSample>()!;
        Client.Run(0.2);
        return View;
    }

    public T Find<T>(string name = "it") where T : class => Canvas.Find(name)!.Get<T>()!;

    public static Vector2 MiddleOf(Node node)
    {
        var rect = node.Get<Box>()!.WorldRect;
        return new(rect.X + rect.Width / 2, rect.Y + rect.Height / 2);
    }

    public void Tap(string name) => Tap(Canvas.Find(name)!);

    public void Tap(Node node)
    {
        Client.Tap(MiddleOf(node));
        Client.Run(0.3);
    }

    public void Dispose() => Client.Dispose();
}
