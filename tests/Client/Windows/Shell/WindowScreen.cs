using System.IO;
using DODezade.UIComponents.Windows;
using Velmora.Framework;
using Velmora.Screens.Shell;

namespace Velmora.Tests.Client.Shell;

/// <summary>A screen with nothing but windows, and no server.</summary>
internal sealed class WindowScreen : IDisposable
{
    private DirectoryInfo? folder;

    public WindowScreen(float scale = 1)
    {
        Program = new(scale: scale);
        var services = new Node("Services");
        services.Add<GameHelper>().frameworkConfig = new();
        services.Add<BuildSettingsService>();
        services.Add<StageServiceProvider>();
        services.Add<ServerObjectUpdatingService>();
        ScreenServices.AddTo(services);
        services.EnterScene(Scenes.Lasting);
        BeginScene();
    }

    public Headless Program { get; }

    public Node Canvas { get; private set; } = null!;

    public WindowsService Windows => (WindowsService)StageServiceProvider.Get<IWindowsService>();

    public ISharedUIService Shared => StageServiceProvider.Get<ISharedUIService>();

    public DetailWindowsShowController Opener => Shared.DetailWindowsShowController!;

    /// <summary>The names of the open windows, the topmost last.</summary>
    public string Open => string.Join(' ', Windows.OpenWindows.Select(window => window.WindowID));

    /// <summary>The names of the windows that can be seen.</summary>
    public string Seen => string.Join(' ', Windows.InstantiatedWindows.Where(window => window.Value is { IsDestroyed: false, Node.Active: true }).Select(window => window.Key).Order());

    /// <summary>A new canvas in place of the old one, as after a change of scene.</summary>
    public void BeginScene()
    {
        Canvas?.DestroyNow();
        Canvas = new Node("canvas");
        Canvas.Add<Canvas>();
        Canvas.EnterScene(Scenes.Lasting);
        ScreenServices.AddWindowLayers(Canvas);
    }

    /// <summary>Adds views to those of the program.</summary>
    public void UseViews(params (string Name, string Text)[] views)
    {
        folder ??= Directory.CreateTempSubdirectory("velmora-");
        foreach (var file in Directory.EnumerateFiles(ViewLibrary.Folder, "*.xml", SearchOption.AllDirectories))
            File.Copy(file, Path.Combine(folder.FullName, Path.GetFileName(file)), overwrite: true);
        foreach (var (name, text) in views)
            File.WriteAllText(Path.Combine(folder.FullName, name + ".xml"), text);
        ViewLibrary.Folder = folder.FullName;
    }

    public void Run(double seconds) => Program.Run(seconds);

    public void Dispose()
    {
        Program.Dispose();
        folder?.Delete(recursive: true);
    }
}
