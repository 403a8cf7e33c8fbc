/*
 * Draws the small signs that lie over map cells, each chosen by its name. Find matches the name
 * against one family after another and returns a recipe from Make, or null. Make ties a size in
 * cells to a drawing action, and Draw runs that action on a transparent bitmap whose canvas is
 * scaled to a fixed grid. The drawing methods can therefore use plain grid coordinates at every
 * scale. Plates come from Plate, symbols from Picture and the goods of an oasis from Thing.
 */
using Velmora.Engine;

namespace Velmora.Pictures;

/// <summary>What is pinned to the cells of the map: oases, movements, adventures, flags and marks. Sizes are in cells.</summary>
public static class MapSigns
{
    /// <summary>
    /// The side of a sign in drawing units, whatever its size in pixels. The coordinates below are
    /// written for this value, so changing it alone would shift or crop them.
    /// </summary>
    private const float Grid = 128;

    private static readonly SKColor Cream = new(0xFF, 0xF6, 0xE0);
    private static readonly SKColor Ink = new(0x3A, 0x24, 0x14);

    /// <summary>Marks and flags.</summary>
    private static readonly string[] Colors = ["#d8432f", "#e08a2a", "#e8c53a", "#6fae3a", "#2f9a8a", "#3a7fc4", "#6a55b8", "#c25a9a", "#8a6a4a", "#f2ead8"];

    /// <summary>What an oasis gives, and how many quarters of it; 0 is not known yet.</summary>
    private static readonly (string Main, string? More, int Quarters)[] Oases =
    [
        ("", null, 0), ("wood", null, 1), ("wood", null, 2), ("wood", "crop", 1), ("wood", null, 1), ("clay", null, 1), ("clay", null, 2), ("clay", "crop", 1),
        ("clay", null, 1), ("iron", null, 1), ("iron", null, 2), ("iron", "crop", 1), ("iron", null, 1), ("crop", null, 1), ("crop", null, 2), ("crop", null, 2), ("crop", null, 1),
    ];

    /// <summary>
    /// The key followed by 1 or 2 is the name of the picture, and the symbol is looked up below
    /// "symbols/".
    /// </summary>
    private static readonly Dictionary<string, (string Color, string Symbol)> Movements = new()
    {
        ["attack"] = ("#b3261e", "crossed-swords"),
        ["raid"] = ("#c9701e", "torch"),
        ["return"] = ("#3f7f3a", "return-arrow"),
        ["spy"] = ("#6a4a9a", "spyglass"),
        ["support"] = ("#2f6aa8", "shield"),
        ["reinforcement"] = ("#2f8a94", "team-upgrade"),
    };

    /// <summary>What a cell can have on it before anybody has marked it.</summary>
    public static IEnumerable<string> Names =>
    [
        .. from type in Enumerable.Range(0, Oases.Length) from state in new[] { "Free", "Occupied" } select $"fullOasisType{type}{state}",
        .. from movement in Movements.Keys from look in new[] { 1, 2 } select $"{movement}{look}",
        "difficulty-0", "difficulty-1",
    ];

    /// <summary>
    /// The families have different beginnings or endings, and a name that fits none gives null.
    /// </summary>
    public static Recipe? Find(string name)
    {
        if (name.StartsWith("fullOasisType", StringComparison.Ordinal))
            return Oasis(name);
        // The length check comes first because cutting the last character off an empty name would
        // throw. "raid2" is looked up as "raid" and drawn bright.
        if (name.Length > 1 && Movements.TryGetValue(name[..^1], out var movement) && name[^1] is '1' or '2')
            return Movement(movement.Color, movement.Symbol, isBright: name[^1] == '2');
        if (Name.Numbers(name, "difficulty-") is [var difficulty])
            return Adventure(difficulty > 0);
        if (Name.Numbers(name, "flag-") is [var flag])
            return Make(0.32f, canvas => Flag(canvas, flag));
        // The first underscore ends the number, so "mark7_256_LessDetailed" gives 7 and the ending
        // "_256_LessDetailed". Requiring an index above 0 also rules out the -1 of a name without
        // an underscore, which could not be used to slice.
        if (name.IndexOf('_') is > 0 and var end && Name.Numbers(name[..end], "mark") is [var number] && name[end..] is "_60" or "_256_LessDetailed")
            return Make(1, canvas => Mark(canvas, Color(number), isStrong: name[end..] != "_60"));
        return name is "mark-regionBorder-top" or "mark-regionBorder-left" ? Make(1, canvas => Border(canvas, isTop: name.EndsWith("top", StringComparison.Ordinal))) : null;
    }

    /// <summary>
    /// Colours repeat after ten: 13 takes the one at index 3. The number must not be negative.
    /// </summary>
    private static SKColor Color(int number) => SKColor.Parse(Colors[number % Colors.Length]);

    /// <summary>
    /// The side in pixels is rounded once the scale is known: a flag of 0.32 cells at a scale of
    /// 128 is 41 pixels wide.
    /// </summary>
    private static Recipe Make(float cells, Action<SKCanvas> draw) => new(new(cells, cells), scale => Draw((int)MathF.Round(cells * scale), draw));

    /// <summary>Everything is drawn on a grid of 128.</summary>
    private static SKBitmap Draw(int size, Action<SKCanvas> draw)
    {
        var sign = new SKBitmap(size, size);
        // What the action leaves unpainted must stay clear, so that the cell shows through.
        sign.Erase(SKColors.Transparent);
        using var canvas = new SKCanvas(sign);
        // 155 pixels give a factor of 1.21. Put reads this factor back from the canvas to choose
        // its resolution.
        canvas.Scale(size / Grid);
        draw(canvas);
        return sign;
    }

    private static Recipe? Oasis(string name)
    {
        var isTaken = name.EndsWith("Occupied", StringComparison.Ordinal);
        if (!isTaken && !name.EndsWith("Free", StringComparison.Ordinal))
            return null;
        // With the ending cut off, "fullOasisType3Occupied" leaves type 3, which is wood with
        // crop. Types past the table give null.
        if (Name.Numbers(name[..^(isTaken ? "Occupied" : "Free").Length], "fullOasisType") is not [var type] || type >= Oases.Length)
            return null;
        var (main, more, quarters) = Oases[type];
        // Looked up once, outside the drawing action, so that drawing again at another scale does
        // not repeat the search.
        var flag = Picture.Find("symbols/flying-flag");
        return Make(1.1f, canvas =>
        {
            new Plate(PlateShape.Round, isTaken ? "#e8c0a0" : "#e6dcb0", isTaken ? "#c23a28" : "#4f8a34").Draw(canvas, new(64, 60), 50);
            // Type 0 has no main good and no quarters, so its plate stays bare. When there is a
            // second good, the main one shrinks from 78 to 64 and moves up and left to make room.
            if (main.Length > 0)
                Put(canvas, main, more is null ? new(64, 58) : new(54, 52), more is null ? 78 : 64);
            if (more is not null)
                Put(canvas, more, new(86, 80), 46);
            for (var i = 0; i < quarters; i++)
            {
                // Centres the row of dots on 64: one dot lies at 64, two lie at 54 and 74.
                var dot = new SKPoint(64 + (i - (quarters - 1) / 2f) * 20, 112);
                using var dark = new SKPaint { IsAntialias = true, Color = new(0x2A, 0x18, 0x0C) };
                using var gold = new SKPaint { IsAntialias = true, Color = new(0xFF, 0xE0, 0x8A) };
                canvas.DrawCircle(dot, 9.5f, dark);
                canvas.DrawCircle(dot, 7, gold);
            }
            if (isTaken)
                Symbol(canvas, flag, new(100, 26), 44);
        });
    }

    private static Recipe Movement(string color, string symbol, bool isBright)
    {
        var picture = Picture.Find("symbols/" + symbol);
        return Make(1.55f, canvas =>
        {
            // The outer blur paints just outside the circle, which has the size of the plate, and
            // so leaves a halo around it.
            if (isBright)
            {
                using var light = new SKPaint { IsAntialias = true, Color = new(0xFF, 0xF0, 0xA0), MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Outer, 9) };
                canvas.DrawCircle(64, 60, 50, light);
            }
            new Plate(PlateShape.Round, color, isBright ? "#fff0b0" : "#e8d2a0").Draw(canvas, new(64, 60), 50);
            Symbol(canvas, picture, new(64, 60), 58);
        });
    }

    private static Recipe Adventure(bool isHard)
    {
        var picture = Picture.Find(isHard ? "symbols/skull-crossed-bones" : "symbols/scroll-unfurled");
        return Make(0.42f, canvas =>
        {
            new Plate(PlateShape.Hexagon, isHard ? "#7a2f4a" : "#4a6a3a", "#d9b062").Draw(canvas, new(64, 60), 50);
            Symbol(canvas, picture, new(64, 60), 58);
        });
    }

    /// <summary>Ten colours, and a simple figure for each further ten.</summary>
    private static void Flag(SKCanvas canvas, int number)
    {
        // The pole is stroked twice, 9 wide in dark and then 5 wide in light, which leaves an
        // outline of 2 on both sides.
        using var pole = new SKPaint { IsAntialias = true, Color = Ink, StrokeWidth = 9, StrokeCap = SKStrokeCap.Round, Style = SKPaintStyle.Stroke };
        canvas.DrawLine(40, 20, 40, 112, pole);
        (pole.StrokeWidth, pole.Color) = (5, new(0xC9, 0x9A, 0x5A));
        canvas.DrawLine(40, 20, 40, 112, pole);

        using var cloth = SKPath.ParseSvgPathData("M44 20C64 10 80 32 108 22V64C80 74 64 52 44 62Z");
        var color = Color(number);
        // Light, dark and light again along the cloth make it look folded by the wind.
        using var wave = SKShader.CreateLinearGradient(new(44, 20), new(108, 60), [Plate.Shade(color, 1.2f), Plate.Shade(color, 0.72f), Plate.Shade(color, 1.1f)], SKShaderTileMode.Clamp);
        using var fill = new SKPaint { IsAntialias = true, Shader = wave };
        using var line = new SKPaint { IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = 4, Color = Ink };
        canvas.DrawPath(cloth, fill);
        // The figures reach past the cloth and are cut off at its edge. The clip has to be lifted
        // before the outline is drawn, or the outer half of that stroke would be lost.
        canvas.Save();
        canvas.ClipPath(cloth, SKClipOperation.Intersect, antialias: true);
        // The last of the ten colours is nearly cream itself, so its figure is drawn in ink.
        using var figure = new SKPaint { IsAntialias = true, Color = number % Colors.Length == Colors.Length - 1 ? Ink : Cream, StrokeWidth = 10 };
        // 23 has colour 3 and figure 2, a level bar. Numbers below ten match no case and stay
        // plain.
        switch (number / Colors.Length)
        {
            case 1:
                canvas.DrawCircle(76, 42, 12, figure);
                break;
            case 2:
                canvas.DrawLine(40, 42, 112, 42, figure);
                break;
            case 3:
                canvas.DrawLine(76, 10, 76, 76, figure);
                break;
            case 4:
                canvas.DrawLine(40, 42, 112, 42, figure);
                canvas.DrawLine(70, 10, 70, 76, figure);
                break;
            case 5:
                canvas.DrawLine(40, 72, 112, 12, figure);
                break;
            // From 60 on the figure no longer changes, and flags differ by colour alone.
            case >= 6:
                canvas.DrawRect(70, 42, 50, 40, figure);
                break;
        }
        canvas.Restore();
        canvas.DrawPath(cloth, line);
    }

    private static void Mark(SKCanvas canvas, SKColor color, bool isStrong)
    {
        // The strong mark covers the cell with an alpha of 150 and the other with 46, which leaves
        // the land readable.
        using var fill = new SKPaint { IsAntialias = true, Color = color.WithAlpha((byte)(isStrong ? 150 : 46)) };
        using var line = new SKPaint { IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = 9, Color = new(0x28, 0x18, 0x0A, 0x96) };
        canvas.DrawRoundRect(9, 9, 110, 110, 18, 18, fill);
        canvas.DrawRoundRect(7, 7, 114, 114, 20, 20, line);
        (line.StrokeWidth, line.Color) = (5, color);
        canvas.DrawRoundRect(7, 7, 114, 114, 20, 20, line);
    }

    /// <summary>A dashed line along the side of a cell, between two regions.</summary>
    private static void Border(SKCanvas canvas, bool isTop)
    {
        // A dash and its gap take 16 units, so eight fit exactly into 128. Starting 3 units into
        // the pattern, a line begins with 7 units of dash and ends with 3, which join into a full
        // dash of 10 across neighbouring cells.
        using var dashes = SKPathEffect.CreateDash([10, 6], 3);
        using var line = new SKPaint { IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = 5, Color = new(0x5A, 0x34, 0x18, 0xB4), PathEffect = dashes };
        // Half the stroke width away from the edge, so that the full width of 5 stays inside the
        // picture.
        canvas.DrawLine(isTop ? 0 : 2.5f, isTop ? 2.5f : 0, isTop ? Grid : 2.5f, isTop ? 2.5f : Grid, line);
    }

    /// <summary>
    /// Draws a thing at the resolution it will have on the bitmap, with at least 8 pixels, instead
    /// of stretching one of fixed size. The name has to be one that Thing knows, because the result
    /// of the search is called directly.
    /// </summary>
    private static void Put(SKCanvas canvas, string thing, SKPoint middle, float size)
    {
        var scale = canvas.TotalMatrix.ScaleX;
        using var picture = Thing.Find(thing)!(Math.Max(8, (int)MathF.Round(size * scale)));
        using var image = SKImage.FromBitmap(picture);
        canvas.DrawImage(image, SKRect.Create(middle.X - size / 2, middle.Y - size / 2, size, size), new SKSamplingOptions(SKFilterMode.Linear));
    }

    /// <summary>
    /// Paints the symbol twice, first as a dark shadow moved slightly right and down, then in cream
    /// on top. Without a symbol the sign keeps just its plate.
    /// </summary>
    private static void Symbol(SKCanvas canvas, Picture? symbol, SKPoint middle, float size)
    {
        if (symbol is null)
            return;
        var place = SKRect.Create(middle.X - size / 2, middle.Y - size / 2, size, size);
        symbol.Paint(canvas, SKRect.Create(place.Left + size * 0.02f, place.Top + size * 0.05f, size, size), new(0x1E, 0x0E, 0x04, 0x90));
        symbol.Paint(canvas, place, Cream);
    }
}
