using System.Globalization;

namespace Velmora.Pictures;

/// <summary>Draws pictures by name, to look at while one works on them.</summary>
public static class Program
{
    private const string Usage = """
        Velmora.Pictures <file.png> <width> <name>...   draws these pictures side by side, each so many pixels wide
        Velmora.Pictures <folder>                       writes the sheets of all pictures
        """;

    public static int Main(string[] arguments)
    {
        try
        {
            if (arguments is [var file, var width, _, ..] && int.TryParse(width, NumberStyles.None, CultureInfo.InvariantCulture, out var cell))
                new Sheet("", cell, Math.Max(1, 1600 / cell), "#768f47", arguments[2..]).Save(file);
            else if (arguments is [var folder])
                AllSheets.Save(folder, Console.WriteLine);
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
