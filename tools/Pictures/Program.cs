/*
 * Runs the command line: draws named pictures into one file, saves the first pictures, or saves
 * sheets of many. Main tells the three forms apart by the number and shape of the arguments, in an
 * order that matters. Success returns 0; a FormatException, also used for wrong arguments, prints
 * its message and returns 2.
 */
using System.Globalization;
using System.IO;

namespace Velmora.Pictures;

/// <summary>Draws pictures by name, to look at while one works on them.</summary>
public static class Program
{
    private const string Usage = """
        Velmora.Pictures <file.png> <width> <name>...   draws these pictures side by side, each so many pixels wide
        Velmora.Pictures --first <folder>               writes what the game shows in its first minutes, to lie beside it
        Velmora.Pictures <folder> [<beginning>]         writes sheets of all pictures, or those whose names begin like this
        """;

    public static int Main(string[] arguments)
    {
        try
        {
            // NumberStyles.None allows digits only. If the width is no number, three or more
            // arguments fit none of the later forms and end at the usage text.
            if (arguments is [var file, var width, _, ..] && int.TryParse(width, NumberStyles.None, CultureInfo.InvariantCulture, out var cell))
            {
                // As many pictures side by side as fit into 1600 pixels, but at least one: 12 at a
                // width of 128.
                using var sheet = new Sheet(cell, Math.Max(1, 1600 / cell), "#768f47", arguments[2..]).Draw();
                using var stream = File.Create(file);
                sheet.Encode(stream, SKEncodedImageFormat.Png, 100);
            }
            else if (arguments is ["--first", var place])
                FirstPictures.Save(place, Console.WriteLine);
            else if (arguments is [var folder, .. var rest] && rest.Length < 2)
                AllSheets.Save(folder, Console.WriteLine, rest is [var beginning] ? beginning : "");
            else
                throw new FormatException(Usage);
            return 0;
        }
        catch (FormatException exception)
        {
            Console.Error.WriteLine(exception.Message);
            return 2;
        }
    }
}
