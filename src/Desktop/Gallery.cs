using System.Globalization;
using System.IO;
using DODezade.Enums;
using Velmora.Screens.Shell;

namespace Velmora.Desktop;

/// <summary>Pictures of windows with the data of a local world.</summary>
internal static class Gallery
{
    /// <summary>By its name or its number.</summary>
    public static DetailWindows? FindWindow(string screen) =>
        Enum.TryParse<DetailWindows>(screen, ignoreCase: true, out var window) && Enum.IsDefined(window) ? window : null;

    /// <summary>Returns the number of errors that were logged.</summary>
    public static int Shoot(DetailWindows window, string path)
    {
        using var client = new HeadlessClient(scale: 2);
        client.Open(window);
        client.Program.Shot(path);
        foreach (var error in client.Program.Errors)
            Console.Error.WriteLine(error);
        return client.Program.Errors.Count;
    }

    /// <summary>Each window with a client of its own, so that none sees what another left, and a list of those that are missing.</summary>
    public static int ShootAll(string folder)
    {
        var windows = Enum.GetValues<DetailWindows>();
        var missing = windows.Where(static window => !DetailWindowToBlueprint.IsBuilt(window)).ToArray();
        var errors = windows.Sum(window => Shoot(window, Path.Combine(folder, "windows", NameOf(window))));
        Console.WriteLine($"{windows.Length - missing.Length} of {windows.Length} windows are built. Not yet: {string.Join(", ", missing)}.");
        return errors;
    }

    private static string NameOf(DetailWindows window) => string.Create(CultureInfo.InvariantCulture, $"{(int)window:00000} {window}.png");
}
