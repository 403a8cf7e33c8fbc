/*
 * Draws an alliance's banner from the numbers and colours in its name. Find checks the name,
 * builds a Banner that holds the chosen form, pattern, symbols and colours, and returns a recipe
 * that calls Draw for a given scale. Draw paints from back to front: shadow, cloth, pattern,
 * symbols, folds, border and pole. The order matters, since later layers cover earlier ones and
 * the middle ones are clipped to the cloth.
 */
using Velmora.Engine;

namespace Velmora.Pictures;

/// <summary>
/// The banner of an alliance: "banners/2-1-4-7,#a3242c,#e8c53a,..." names form, pattern, back and front symbol, then the colours of
/// base, border, the pattern's first and second, back and front symbol.
/// </summary>
internal sealed class Banner
{
    private const float Width = 100;
    private const float Height = 130;
    private const string Folder = "banners/";

    /// <summary>Outlines on a grid of 100 × 130, hanging from a pole at y = 12.</summary>
    private static readonly string[] Forms =
    [
        "M12 12H88V118L50 100L12 118Z",
        "M12 12H88V96L50 122L12 96Z",
        "M12 12H88V118H12Z",
        "M12 12H88V62C88 92 70 112 50 120C30 112 12 92 12 62Z",
        "M12 12H88V108L75 118L63 106L50 120L37 106L25 118L12 108Z",
        "M12 12H88V90A38 30 0 0 1 12 90Z",
    ];

    private static readonly string[] Symbols =
    [
        "", "laurel-crown", "wolf-head", "eagle-emblem", "bull-horns", "oak-leaf", "sun", "crossed-swords", "checked-shield", "tower-flag", "horse-head", "snake", "stag-head",
        "anchor", "wheat", "queen-crown", "dragon-head", "flame", "moon", "star-formation", "trident", "raven", "bear-head", "lion",
    ];

    /// <summary>
    /// The form is already reduced to an index of Forms, while the pattern is kept as given and
    /// reduced in DrawPattern.
    /// </summary>
    private readonly int form, pattern;
    private readonly SKColor[] colors;
    private readonly Picture? back, front;

    private Banner(int[] numbers, SKColor[] colors)
    {
        (form, pattern, this.colors) = (numbers[0] % Forms.Length, numbers[1], colors);
        (back, front) = (SymbolOf(numbers[2]), SymbolOf(numbers[3]));
    }

    public static Recipe? Find(string name)
    {
        // The name must split at its commas into exactly seven pieces: the head with four numbers,
        // then six colours. Anything else gives null.
        if (!name.StartsWith(Folder, StringComparison.Ordinal) || name.Split(',') is not [var head, .. { Length: 6 } texts] || Name.Numbers(head, Folder) is not { Length: 4 } numbers)
            return null;
        // A colour that can't be read turns grey, so one bad colour does not lose the whole
        // banner.
        var banner = new Banner(numbers, Array.ConvertAll(texts, static text => SKColor.TryParse(text, out var color) ? color : SKColors.Gray));
        return new(new(Width, Height), banner.Draw);
    }

    /// <summary>
    /// Numbers wrap around the 24 entries: 7 and 31 both give crossed-swords, while 0 and 24 give
    /// no symbol at all.
    /// </summary>
    private static Picture? SymbolOf(int number) => number % Symbols.Length is > 0 and var symbol ? Picture.Find("symbols/" + Symbols[symbol]) : null;

    private SKBitmap Draw(float scale)
    {
        var picture = new SKBitmap((int)MathF.Round(Width * scale), (int)MathF.Round(Height * scale));
        picture.Erase(SKColors.Transparent);
        using var canvas = new SKCanvas(picture);
        // From here on all measures are in the 100 × 130 grid of the forms, whatever the size of
        // the picture.
        canvas.Scale(scale);
        using var cloth = SKPath.ParseSvgPathData(Forms[form]);
        using var paint = new SKPaint { IsAntialias = true, Color = new(0, 0, 0, 70), MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 3) };
        // The shadow is the same outline, blurred and 3 units lower. The shift is taken back and
        // the blur removed before the cloth itself is drawn with the same paint.
        canvas.Translate(0, 3);
        canvas.DrawPath(cloth, paint);
        canvas.Translate(0, -3);
        (paint.MaskFilter, paint.Color) = (null, colors[0]);
        canvas.DrawPath(cloth, paint);

        canvas.Save();
        // Pattern, symbols and folds may reach past the outline, as the rectangles of the pattern
        // do; the clip cuts them off at the cloth's edge.
        canvas.ClipPath(cloth, SKClipOperation.Intersect, antialias: true);
        DrawPattern(canvas);
        // Both symbols are centred on (50, 58): 14 + 72 / 2 and 22 + 72 / 2 here, 30 + 40 / 2 and
        // 38 + 40 / 2 for the front one.
        back?.Paint(canvas, SKRect.Create(14, 22, 72, 72), colors[4]);
        // A dark rim keeps the front symbol apart from the one behind it.
        for (var side = 0; back is not null && side < 8; side++)
            front?.Paint(canvas, SKRect.Create(30 + MathF.Cos(side * MathF.PI / 4) * 1.3f, 38 + MathF.Sin(side * MathF.PI / 4) * 1.3f, 40, 40), new(0xFF33231A));
        front?.Paint(canvas, SKRect.Create(30, 38, 40, 40), colors[5]);
        // Folds: soft light and shade from side to side.
        using (var folds = SKShader.CreateLinearGradient(new(12, 0), new(88, 10), [new(0x28FFFFFF), new(0x20000000), new(0x20FFFFFF), new(0x2A000000)], SKShaderTileMode.Clamp))
        using (var shade = new SKPaint { Shader = folds })
            canvas.DrawRect(0, 0, Width, Height, shade);
        // The clip must end before the border, because a stroke lies half outside its path and
        // would lose that half.
        canvas.Restore();

        (paint.Style, paint.StrokeWidth, paint.StrokeJoin, paint.Color) = (SKPaintStyle.Stroke, 5, SKStrokeJoin.Round, colors[1]);
        canvas.DrawPath(cloth, paint);
        (paint.StrokeWidth, paint.Color) = (1.5f, new(0xC033231A));
        canvas.DrawPath(cloth, paint);
        (paint.StrokeWidth, paint.StrokeCap, paint.Color) = (7, SKStrokeCap.Round, new(0xFF4D311C));
        // The pole comes last to hide the top edge: 7 wide at y = 11, it covers 7.5 to 14.5, and
        // the border there 9.5 to 14.5.
        canvas.DrawLine(6, 11, 94, 11, paint);
        (paint.StrokeWidth, paint.Color) = (3, new(0xFFB07A44));
        canvas.DrawLine(6, 10, 94, 10, paint);
        return picture;
    }

    /// <summary>Parts of the cloth in the second and third colour, as heralds draw them.</summary>
    private void DrawPattern(SKCanvas canvas)
    {
        using var first = new SKPaint { IsAntialias = true, Color = colors[2] };
        using var second = new SKPaint { IsAntialias = true, Color = colors[3] };
        // The last digit chooses the pattern, so 13 looks like 3. With 0 no case applies and the
        // cloth stays plain.
        switch (pattern % 10)
        {
            case 1:
                canvas.DrawRect(50, 0, 50, Height, first);
                break;
            case 2:
                canvas.DrawRect(0, 58, Width, 80, first);
                break;
            case 3:
                canvas.DrawRect(38, 0, 24, Height, first);
                break;
            case 4:
                canvas.DrawRect(0, 46, Width, 24, first);
                break;
            case 5:
                // Two opposite quarters are painted; the other two keep the base colour.
                canvas.DrawRect(50, 0, 50, 58, first);
                canvas.DrawRect(0, 58, 50, 80, second);
                break;
            case 6:
                // Runs for x = 12 and x = 50. 12 divides by 4 and takes the first colour, 50 does
                // not and takes the second; the base shows between the stripes.
                for (var x = 12; x < 88; x += 38)
                    canvas.DrawRect(x, 0, 19, Height, x % 4 == 0 ? first : second);
                break;
            case 7:
                using (var band = SKPath.ParseSvgPathData("M0 0H26L100 96V130H88L0 16Z"))
                    canvas.DrawPath(band, first);
                break;
            case 8:
                using (var chevron = SKPath.ParseSvgPathData("M0 92L50 46L100 92V116L50 70L0 116Z"))
                    canvas.DrawPath(chevron, first);
                break;
            case 9:
                // The smaller disc covers the middle of the larger one and leaves a ring 7 units
                // wide in the first colour.
                canvas.DrawCircle(50, 58, 34, first);
                canvas.DrawCircle(50, 58, 27, second);
                break;
        }
    }
}
