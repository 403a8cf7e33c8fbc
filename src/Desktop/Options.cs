/*
 * Turns the command line into an immutable record that the rest of the program reads. Parse starts
 * from the defaults and lays one pair of name and value after another over them, so the later of
 * two equal names wins. CheckPlaces then tries out where files would be saved, and MakeDataPrivate
 * closes the data to others; Program calls them in this order, the last only when it opens a
 * window. A mistake of the user comes out as a FormatException whose message is ready to print.
 */
using System.Diagnostics;
using System.Globalization;
using System.IO;
using Velmora.Engine;

namespace Velmora.Desktop;

/// <summary>What the command line asks for.</summary>
public sealed record Options
{
    /// <summary>
    /// Parse takes the names it knows from this text, too. An option missing here is refused even
    /// if the switch in Parse has a case for it, and one named here without a case ends in the
    /// UnreachableException, which Program.Main doesn't catch.
    /// </summary>
    public const string Usage = """
        Velmora                                  opens the window
          --screen <screen>                      with this screen first
          --worlds <address>                     with the game worlds of this list, not with one of its own
          --settings <address>                   with what whoever runs the game has set there, as a flat JSON object
          --data <folder>                        keeps preferences and caches there
          --language <code>                      speaks this language: en-US, de-DE; made up: en-XA with longer words, ar-XB from right to left
          --build develop                        shows what testers need: a menu of their own, worlds that are not open yet
          --seconds <number> [--out <file.png>]  closes it after a while and saves what it showed
        Velmora --shot <screen> --out <file.png> saves one screen or game window (by name or number) as a picture
          --height <units>                       of a screen that is 600 wide: 960, or 1340 as on many phones; for the gallery, too
        Velmora --page <file.md>                 draws the examples of a page of documentation
        Velmora --gallery <folder>               saves all screens and windows
        Velmora --pictures <folder>              saves sheets of all the game's pictures
        Velmora --icon <file.ico>                draws the program's own sign
        """;

    public string? Screen { get; private init; }

    public bool IsForTesters { get; private init; }

    /// <summary>
    /// Program.Main looks at this before the other modes, so --shot together with --gallery saves
    /// just the one picture.
    /// </summary>
    public string? Shot { get; private init; }

    public string? Gallery { get; private init; }

    public string? Pictures { get; private init; }

    public string? Page { get; private init; }

    public string? Icon { get; private init; }

    public string? Out { get; private init; }

    public string? Language { get; private init; }

    /// <summary>Of a picture, in canvas units.</summary>
    public int Height { get; private init; } = 960;

    /// <summary>Where the list of game worlds is; without one the program brings a world along.</summary>
    public Uri? Worlds { get; private init; }

    public Uri? Settings { get; private init; }

    /// <summary>
    /// Infinity unless given, so a window stays open until something else closes it.
    /// </summary>
    public double Seconds { get; private init; } = double.PositiveInfinity;

    public string Data { get; private init; } = UsualData;

    /// <summary>Nobody else keeps anything there.</summary>
    private static string UsualData { get; } =
        Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), "Velmora");

    /// <summary>Closes to others what older versions have left open.</summary>
    public void MakeDataPrivate()
    {
        // Only the usual folder is closed as a whole. One given with --data may hold other things,
        // so there just the files named below are.
        if (Data == UsualData)
            AtomicFile.MakePrivate(Path.GetDirectoryName(Data)!, Path.GetFileName(Data));
        AtomicFile.MakePrivate(Data, "preferences", "preferences.json*", "protected", "protected.json*", "world.json*", "world-*.json*", "worlds.*");
    }

    /// <summary>Throws with a sentence for the user when something makes no sense.</summary>
    public static Options Parse(string[] arguments)
    {
        var options = new Options();
        for (var i = 0; i < arguments.Length; i += 2)
        {
            var name = arguments[i];
            // Whole pieces of the text are compared, with case: "--sec" and "--Shot" are both
            // refused.
            if (!name.StartsWith("--", StringComparison.Ordinal) || !Usage.Split([' ', '\n', '[']).Contains(name))
                throw new FormatException($"There is no option {name}.");
            // The next argument is the value whatever it looks like. In "--shot --out a.png" the
            // screen becomes "--out", and the complaint is that there is no option a.png.
            var value = i + 1 < arguments.Length && arguments[i + 1].Length > 0 ? arguments[i + 1] : throw new FormatException($"{name} needs a value.");
            // Cases are tried from top to bottom: a value that fails its condition falls to the
            // next case of the same name, which throws, so the one with the condition must stay
            // first. A height of 2000 passes and 2001 doesn't; seconds may be 0.5, but neither 0
            // nor "0,5", since the user's culture plays no part.
            options = name switch
            {
                "--screen" => options with { Screen = value },
                "--shot" => options with { Shot = value },
                "--gallery" => options with { Gallery = value },
                "--pictures" => options with { Pictures = value },
                "--icon" => options with { Icon = value },
                "--page" => options with { Page = value },
                "--build" when value == "develop" => options with { IsForTesters = true },
                "--build" => throw new FormatException($"There is no build \"{value}\"."),
                "--out" => options with { Out = value },
                "--data" => options with { Data = value },
                "--language" when MadeUpLanguages.CanSpeak(value) => options with { Language = value },
                "--language" => throw new FormatException($"There is no language \"{value}\"."),
                "--worlds" when Uri.TryCreate(value, UriKind.Absolute, out var worlds) && worlds.Scheme is "http" or "https" => options with { Worlds = worlds },
                "--worlds" => throw new FormatException($"\"{value}\" is no web address."),
                "--height" when int.TryParse(value, CultureInfo.InvariantCulture, out var height) && height is >= 400 and <= 2000 => options with { Height = height },
                "--height" => throw new FormatException($"\"{value}\" is no height between 400 and 2000."),
                "--settings" when Uri.TryCreate(value, UriKind.Absolute, out var settings) && settings.Scheme is "http" or "https" => options with { Settings = settings },
                "--settings" => throw new FormatException($"\"{value}\" is no web address."),
                "--seconds" when double.TryParse(value, NumberStyles.Float, CultureInfo.InvariantCulture, out var seconds) && seconds > 0 => options with { Seconds = seconds },
                "--seconds" => throw new FormatException($"\"{value}\" is no number of seconds."),
                _ => throw new UnreachableException($"{name} does nothing."),
            };
        }
        // Checked after the loop because --out may come before or after --shot. Program.Main
        // relies on it where it uses Out without a check for null.
        return options.Shot is not null && options.Out is null ? throw new FormatException("--shot needs --out <file.png>.") : options;
    }

    /// <summary>Throws in the same way when a picture would have no place. Whoever draws for minutes, or watches a window for hours, hears of it before.</summary>
    public void CheckPlaces()
    {
        // OfType drops the places that weren't asked for, as they are null.
        foreach (var place in new[] { Out, Icon, In(Gallery), In(Pictures) }.OfType<string>())
        {
            try
            {
                // The full path comes first because a bare "a.png" has no folder part to create.
                // Folders made here stay.
                Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(place))!);
                // Has to be asked before the file is opened, which creates it. OpenWrite doesn't
                // shorten an existing file, so an older picture survives the test untouched, and
                // only a file that the test made is deleted.
                var isNew = !File.Exists(place);
                File.OpenWrite(place).Dispose();
                if (isNew)
                    File.Delete(place);
            }
            catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
            {
                throw new FormatException($"Nothing can be saved there: {exception.Message}");
            }
        }

        // A folder is tested through one file in it; a gallery really writes this one, for the
        // screen "engine".
        static string? In(string? folder) => folder is null ? null : Path.Combine(folder, "engine.png");
    }
}
