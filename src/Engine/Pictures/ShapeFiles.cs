using System.Globalization;
using System.IO;
using SkiaSharp;

namespace Velmora.Engine;

/// <summary>
/// Small pictures written as text: "glyphs/close" is the line "close" of <c>pictures/glyphs.txt</c>. The first line of a file
/// names the grid and the size in canvas units. Shapes stand from back to front with ";" between them:
/// a fill colour, "+o" for a dark outline, "line width colour" for another, "even-odd", and then a path, "disk x y r" or "oval x y rx ry".
/// What has no colour takes that of whoever shows the picture.
/// </summary>
internal static class ShapeFiles
{
    private const float OutlineWidth = 1.6f;

    private static readonly SKColor Outline = new(0xFF33231A);
    private static readonly Dictionary<string, Dictionary<string, string>?> Files = [];

    public static Picture? Find(string name)
    {
        var slash = name.IndexOf('/');
        if (slash < 0 || Read(name[..slash]) is not { } lines || !lines.TryGetValue(name[(slash + 1)..], out var line))
            return null;
        var head = lines[""].Split(' ');
        return new ShapePicture(line.Split(';').Select(ReadShape).ToArray(), Number(head[1]), Number(head[3]));
    }

    private static Dictionary<string, string>? Read(string name)
    {
        if (Files.TryGetValue(name, out var lines))
            return lines;
        if (Assets.Find($"pictures/{name}.txt") is { } path)
        {
            lines = [];
            foreach (var line in File.ReadLines(path))
            {
                var colon = line.IndexOf(':');
                lines[colon < 0 ? "" : line[..colon]] = line[(colon + 1)..].Trim();
            }
        }
        return Files[name] = lines;
    }

    private static Shape ReadShape(string text)
    {
        var words = text.Trim().Split(' ');
        var next = 0;
        SKColor? fill = null;
        SKColor? line = null;
        var width = 0f;
        var isEvenOdd = false;
        for (; next < words.Length; next++)
        {
            if (words[next].StartsWith('#'))
                fill = Colors.Parse(words[next]);
            else if (words[next] == "+o")
                (line, width) = (Outline, OutlineWidth);
            else if (words[next] == "even-odd")
                isEvenOdd = true;
            else if (words[next] == "line")
            {
                width = Number(words[++next]);
                if (words[next + 1].StartsWith('#'))
                    line = Colors.Parse(words[++next]);
            }
            else
                break;
        }
        var path = ReadPath(words[next..]);
        if (isEvenOdd)
            path.FillType = SKPathFillType.EvenOdd;
        return new(path, fill, IsFilled: fill is not null || width == 0, line, width);
    }

    private static SKPath ReadPath(string[] words)
    {
        if (words[0] is not ("disk" or "oval"))
            return SKPath.ParseSvgPathData(string.Join(' ', words)) ?? throw new FormatException($"\"{string.Join(' ', words)}\" is no path.");
        var (x, y, across) = (Number(words[1]), Number(words[2]), Number(words[3]));
        var up = words[0] == "disk" ? across : Number(words[4]);
        using var path = new SKPathBuilder();
        path.AddOval(new(x - across, y - up, x + across, y + up));
        return path.Detach();
    }

    private static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);
}
