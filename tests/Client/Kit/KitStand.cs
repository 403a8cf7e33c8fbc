/*
 * Sets up a canvas and a headless client on which kit tests build small views. The constructor
 * copies the kit's view files to a temporary folder and points the shared ViewLibrary there; Open
 * then writes the test's markup beside them, builds it and fills View and Model. Find and Tap work
 * on the canvas afterwards, and Dispose removes the folder.
 */
using System.IO;
using System.Numerics;
using RADadedudev;
using Velmora.Engine;
using Velmora.Framework;
using Velmora.Screens.Kit;

namespace Velmora.Tests.Client.Kit;

/// <summary>Parts of the kit on a real canvas, with a view model behind them, a finger and a keyboard.</summary>
public sealed class KitStand : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("kit").FullName;
    private readonly Node canvas = new("canvas");

    public KitStand()
    {
        Log.Output = null;
        foreach (var file in Directory.EnumerateFiles(Path.Combine(Assets.Folder, "views", "kit"), "*.xml"))
            File.Copy(file, Path.Combine(folder, Path.GetFileName(file)));
        ViewLibrary.Folder = folder;
        canvas.EnterScene(Scenes.Lasting);
        canvas.Add<GameHelper>().frameworkConfig = new();
        canvas.Add<Canvas>();
    }

    public Headless Client { get; } = new();

    /// <summary>
    /// Null until Open has run, as is View; each further Open replaces both.
    /// </summary>
    public KitSample Model { get; private set; } = null!;

    public Node View { get; private set; } = null!;

    public Node Open(string content)
    {
        File.WriteAllText(Path.Combine(folder, "view.xml"), $"<Column controller=\"KitSample\" gap=\"20\" padding=\"30\">{content}</Column>");
        // Every Open reuses the name view.xml, so the library is renewed between writing the file
        // and making the view.
        ViewLibrary.Renew();
        View = ViewLibrary.Make("view", canvas);
        Model = View.Get<KitSample>()!;
        Client.Run(0.2);
        return View;
    }

    /// <summary>
    /// Throws if the node or its component is missing, so a test needs no check of its own.
    /// </summary>
    public T Find<T>(string name = "it") where T : class => canvas.Find(name)!.Get<T>()!;

    public static Vector2 MiddleOf(Node node)
    {
        var rect = node.Get<Box>()!.WorldRect;
        return new(rect.X + rect.Width / 2, rect.Y + rect.Height / 2);
    }

    public void Tap(string name) => Tap(canvas.Find(name)!);

    public void Tap(Node node)
    {
        Client.Tap(MiddleOf(node));
        Client.Run(0.3);
    }

    public void Dispose()
    {
        Client.Dispose();
        Directory.Delete(folder, true);
    }
}
