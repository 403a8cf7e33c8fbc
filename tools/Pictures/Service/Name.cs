using System.Globalization;

namespace Velmora.Pictures;

/// <summary>Reads the names of pictures: words and numbers joined by dashes.</summary>
internal static class Name
{
    public const string Night = "-night";
    public const string Lights = "-lights";

    /// <summary>The numbers after a beginning, if the name has that beginning and nothing but numbers follows.</summary>
    public static int[]? Numbers(string name, string beginning)
    {
        if (!name.StartsWith(beginning, StringComparison.Ordinal))
            return null;
        var pieces = name[beginning.Length..].Split('-');
        var numbers = new int[pieces.Length];
        for (var i = 0; i < pieces.Length; i++)
        {
            if (!int.TryParse(pieces[i], NumberStyles.None, CultureInfo.InvariantCulture, out numbers[i]))
                return null;
        }
        return numbers;
    }

    /// <summary>Takes "-night" or "-lights" away from a name and tells the light that it asks for.</summary>
    public static string Light(string name, out Lighting light)
    {
        (light, var ending) = name.EndsWith(Night, StringComparison.Ordinal) ? (Lighting.Night, Night)
            : name.EndsWith(Lights, StringComparison.Ordinal) ? (Lighting.Dark, Lights) : (Lighting.Day, "");
        return name[..^ending.Length];
    }
}
