using System.IO;
using Velmora.Engine;

namespace Velmora.Desktop;

public static class Program
{
    /// <summary>All screens that can be looked at by name.</summary>
    private static readonly Dictionary<string, Action<Scene>> Screens = new(StringComparer.OrdinalIgnoreCase)
    {
        ["engine"] = EngineScreen.Build,
    };

    public static int Main(string[] arguments)
    {
        try
        {
            var options = Options.Parse(arguments);
            if (options.Shot is { } name)
                return Shoot(name, options.Out!);
            if (options.Gallery is { } folder)
                return Screens.Keys.Sum(screen => Shoot(screen, Path.Combine(folder, screen + ".png")));
            return Show(options);
        }
        catch (FormatException exception)
        {
            Console.Error.WriteLine(exception.Message);
            Console.Error.WriteLine(Options.Usage);
            return 2;
        }
        catch (InvalidOperationException exception) when (exception.Message.StartsWith("No window", StringComparison.Ordinal))
        {
            Console.Error.WriteLine($"{exception.Message} Without a display, --shot and --gallery save pictures.");
            return 3;
        }
    }

    /// <summary>The number of errors that were logged.</summary>
    private static int Show(Options options)
    {
        var errors = 0;
        Log.Written += entry => errors += entry.Level >= LogLevel.Error ? 1 : 0;
        using var host = new Host(new MachineTime(), options.Data);
        using var window = new Window("Velmora");
        Open(options.Screen ?? "engine");
        window.Run(host, options.Seconds);
        if (options.Out is { } path)
            File.WriteAllBytes(path, window.Picture());
        return errors;
    }

    private static int Shoot(string screen, string path)
    {
        using var program = new Headless(scale: 2);
        Open(screen);
        program.Run(seconds: 1);
        program.Shot(path);
        return program.Errors.Count;
    }

    private static void Open(string screen)
    {
        if (!Screens.TryGetValue(screen, out var build))
            throw new FormatException($"There is no screen \"{screen}\". There are: {string.Join(", ", Screens.Keys)}.");
        Scenes.Register(screen, build);
        Scenes.Load(screen).Done();
    }
}
