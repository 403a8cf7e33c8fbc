/*
 * Starts the program and picks one thing for it to do: open the window, or draw pictures into
 * files and end. Main reads the options, checks the places and hands over to the first mode that
 * fits; each mode returns a number of errors that becomes the exit code. Show runs the slow
 * preparations on threads of their own and collects their results before the first scene starts.
 * Show and Shoot both reach the screens listed here through Open.
 */
using System.IO;
using System.Threading;
using System.Threading.Tasks;
using Velmora.Engine;
using Velmora.Framework;
using Velmora.Game.Plugins;
using Velmora.Game.Session;
using Velmora.Pictures;
using Velmora.Screens.Kit;
using Velmora.Screens.Shell;
using Velmora.Screens.Testing;

namespace Velmora.Desktop;

public static class Program
{
    /// <summary>Screens that need no game.</summary>
    private static readonly Dictionary<string, Action<Scene>> Screens = new(StringComparer.OrdinalIgnoreCase)
    {
        ["engine"] = EngineScreen.Build,
        ["plugins"] = PluginsScreen.Build,
    };

    /// <summary>
    /// Runs after the initialiser of Screens and before Main. Add throws on a name that is already
    /// there, even in other case, so a kit screen called "Engine" would keep the program from
    /// starting.
    /// </summary>
    static Program()
    {
        foreach (var name in KitScreens.Names)
            Screens.Add(name, scene => KitScreens.Build(scene, name));
    }

    /// <summary>Ends with the number of errors that were logged, 100 at most.</summary>
    public static int Main(string[] arguments)
    {
        // The worlds speak there, too.
        Console.SetError(Log.ErrorOutput);
        Memory.KeepSmall();
        // Only as the first argument. After another option, --help reaches Options.Parse and is
        // refused as unknown.
        if (arguments is ["--help" or "-h", ..])
        {
            Console.WriteLine(Options.Usage);
            return 0;
        }

        try
        {
            var options = Options.Parse(arguments);
            options.CheckPlaces();
            // The order of the cases decides when several fit. A name that neither the gallery nor
            // the game screens know goes to Shoot, where Open throws if it is unknown there, too.
            // The limit matters where exit codes have only eight bits: 256 errors would look like
            // 0.
            return Math.Min(100, options switch
            {
                { Shot: { } screen } when Gallery.Find(screen) is { } show => Gallery.Shoot(show, options.Out!, options),
                { Shot: { } screen } when GameScreens.Has(screen) => GameScreens.Shoot(screen, options.Out!, options),
                { Shot: { } screen } => Shoot(screen, options.Out!, options),
                { Gallery: { } folder } => Screens.Keys.Sum(screen => Shoot(screen, Path.Combine(folder, screen + ".png"), options))
                    + GameScreens.Names.Sum(screen => GameScreens.Shoot(screen, Path.Combine(folder, screen + ".png"), options))
                    + Gallery.ShootAll(folder, options),
                { Pictures: { } folder } => DrawPictures(folder),
                { Icon: { } icon } => ProgramIcon.Draw(icon),
                { Page: { } page } => KitPage.Draw(page, static () => GamePictures.Install()),
                _ => Show(options),
            });
        }
        catch (FormatException exception)
        {
            Console.Error.WriteLine(exception.Message);
            Console.Error.WriteLine(Options.Usage);
            return 2;
        }
        catch (NoWindowException exception)
        {
            Console.Error.WriteLine($"{exception.Message} Without a display, --shot and --gallery save pictures.");
            return 3;
        }
    }

    private static int Show(Options options)
    {
        // Comes before the host and the local game, which start on other threads below and use the
        // same folder.
        options.MakeDataPrivate();
        var errors = 0;
        // Subscribed before any work starts beside, so that errors logged there count as well.
        Log.Written += entry => errors += entry.Level >= LogLevel.Error ? 1 : 0;
        // Finding a display and opening a window is mostly waiting, so all else is done beside it.
        Beside(Fonts.ListInstalled);
        var hosting = Beside(() => new Host(new MachineTime(), options.Data));
        var worlds = Beside(() =>
        {
            // They belong to a player whom the host's preferences know.
            hosting.Wait();
            // A world of its own is needed only without --screen and --worlds; otherwise the
            // result is null.
            return options is { Screen: null, Worlds: null } ? new LocalGame(options.Data) : null;
        });
        if (options is { Screen: null, Worlds: { } list })
        {
            Beside(() =>
            {
                hosting.Wait();
                // A stored far world goes before the address from the command line.
                Lines.Begin(StoredSession.FarWorld ?? list);
            });
        }
        Window.FindDisplay();
        // GetResult throws the task's own exception, where Wait would wrap it and Main's catch
        // clauses would miss it.
        using var host = hosting.GetAwaiter().GetResult();
        OutsideServices.Folder = options.Data is { } folder ? Path.Combine(folder, "logs") : null;
        GamePictures.Install();
        MadeUpLanguages.Speak(options.Language);
        if (GameSetup.IsPublished)
            ViewLibrary.Failed += ChangedFiles.Tell;
        else
            ViewLibrary.Watch();
        var firstPicture = Beside(GameScenes.PrepareFirstPicture);
        if (options.Screen is null)
            Beside(GameScenes.LearnViews);
        using var window = new Window("Velmora", Path.Combine(Assets.Folder, "Velmora.ico"));
        // Disposed before the window and the host, in reverse order of declaration. Dispose can
        // run twice, from finish below and from here, so LocalGame has to bear that; this one also
        // covers an exception before the window runs.
        using var local = worlds.GetAwaiter().GetResult();
        firstPicture.GetAwaiter().GetResult();
        // Without a screen, local is null only if Worlds was given, so the setup always has one of
        // the two.
        if (options.Screen is { } screen)
            Open(screen);
        else
            GameScenes.Start((local?.Setup ?? new() { WorldList = options.Worlds! }) with { IsForTesters = options.IsForTesters, Settings = options.Settings });
        window.Run(host, options.Seconds, finish: () => local?.Dispose());
        // Still inside the window's lifetime, as it is disposed only when the method ends.
        if (options.Out is { } path)
            window.Shot(path);
        return errors;
    }

    /// <summary>
    /// LongRunning asks for a thread outside the pool, so tasks that wait for the host don't hold
    /// up others.
    /// </summary>
    private static Task Beside(Action work) => Task.Factory.StartNew(() => Guard.Run(work), CancellationToken.None, TaskCreationOptions.LongRunning, TaskScheduler.Default);

    /// <summary>
    /// Without Guard, unlike the one above: an exception stays in the task and is thrown to whoever
    /// waits for the result.
    /// </summary>
    private static Task<T> Beside<T>(Func<T> work) => Task.Factory.StartNew(work, CancellationToken.None, TaskCreationOptions.LongRunning, TaskScheduler.Default);

    /// <summary>
    /// Each call has a headless program of its own, so the count returned is this screen's alone
    /// and --gallery can add them up.
    /// </summary>
    private static int Shoot(string screen, string path, Options options)
    {
        using var program = new Headless(options.Height, scale: 2);
        GamePictures.Install();
        Open(screen);
        program.Run(seconds: 1);
        program.Shot(path);
        return program.Errors.Count;
    }

    private static int DrawPictures(string folder)
    {
        AllSheets.Save(folder, Console.WriteLine);
        return 0;
    }

    /// <summary>
    /// An unknown name ends in Main with the usage text and code 2. The screen must be registered
    /// before Load can find it by the same name.
    /// </summary>
    private static void Open(string screen)
    {
        if (!Screens.TryGetValue(screen, out var build))
            throw new FormatException($"There is no screen \"{screen}\". There are: {string.Join(", ", Screens.Keys.Concat(GameScreens.Names).Concat(Gallery.Names))}, and every window by its name or number.");
        Scenes.Register(screen, build);
        Scenes.Load(screen).Done();
    }
}
