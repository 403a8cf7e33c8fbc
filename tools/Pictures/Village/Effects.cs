/*
 * Turns the names of small moving pictures into recipes, each a size and a function that draws at
 * a given scale, or null for a name it does not know. Smoke and star are painted flat with
 * gradients on a bitmap from the shared Draw, while the worker is a built figure that Shot
 * renders. Drawing starts only when the recipe's function is called, so a lookup costs little.
 */
namespace Velmora.Pictures;

/// <summary>
/// What moves in a village: "effects/puff" is a piece of smoke, "effects/star" flies when a building is finished,
/// "effects/worker-3-0" and "-1" are the two poses of a man of tribe 3 who hammers.
/// </summary>
internal static class Effects
{
    private const float PuffSize = 40;
    private const float StarSize = 24;
    private const float WorkerSize = 40;

    public static Recipe? Find(string name)
    {
        // The names below are compared whole, so the light has to be taken out first.
        name = Name.Light(name, out var light);
        if (name == "effects/puff")
            return new(new(PuffSize, PuffSize), scale => Puff(PuffSize * scale, light.IsNight));
        if (name == "effects/star")
            return new(new(StarSize, StarSize), scale => Star(StarSize * scale));
        // Needs exactly two numbers, the second below 2: "effects/worker-3-1" is tribe 3 in pose
        // 1, "effects/worker-3-2" gives null.
        if (Name.Numbers(name, "effects/worker-") is not [var number, < 2 and var pose])
            return null;
        var tribe = Tribe.Of(number);
        return new(new(WorkerSize, WorkerSize), scale => Worker(tribe, pose, light, scale)) { Pivot = new(0.5f, 0.25f) };
    }

    private static SKBitmap Puff(float size, bool isNight)
    {
        var color = isNight ? new SKColor(0x78, 0x82, 0xA5, 0xD2) : new SKColor(0xEE, 0xE8, 0xDE, 0xD2);
        return Draw(size, canvas =>
        {
            var radius = size / 2;
            using var soft = SKShader.CreateRadialGradient(new(radius * 0.88f, radius * 0.85f), radius * 0.85f, [color, color.WithAlpha(0x93), color.WithAlpha(0)], [0, 0.55f, 1], SKShaderTileMode.Clamp);
            using var paint = new SKPaint { IsAntialias = true, Shader = soft };
            canvas.DrawCircle(radius, radius, radius, paint);
        });
    }

    private static SKBitmap Star(float size) => Draw(size, canvas =>
    {
        using var outline = new SKPathBuilder();
        // Ten points, 36° apart, alternate between radius 0.44 and 0.20, which makes five tips
        // with the first on top. With half the outline, 0.025, a tip reaches 0.465 of the size and
        // stays inside the picture.
        outline.AddPoly([.. Enumerable.Range(0, 10).Select(i => new SKPoint(
            size / 2 + size * (i % 2 == 0 ? 0.44f : 0.20f) * Sin(i * MathF.PI / 5),
            size / 2 - size * (i % 2 == 0 ? 0.44f : 0.20f) * Cos(i * MathF.PI / 5)))], true);
        using var path = outline.Detach();
        using var gold = SKShader.CreateLinearGradient(new(0, 0), new(size, size), [new(0xFFFFF0A8), new(0xFFF0A020)], SKShaderTileMode.Clamp);
        using var fill = new SKPaint { IsAntialias = true, Shader = gold };
        using var line = new SKPaint { IsAntialias = true, Color = new(0xFF7A4A10), Style = SKPaintStyle.Stroke, StrokeWidth = size * 0.05f, StrokeJoin = SKStrokeJoin.Round };
        canvas.DrawPath(path, fill);
        canvas.DrawPath(path, line);
    });

    private static SKBitmap Worker(Tribe tribe, int pose, Lighting light, float scale)
    {
        // Both poses use the same seed and differ only in the arm, lifted by 0 or 0.28, so the man
        // stays the same when they alternate.
        var builder = tribe.MakeBuilder(5);
        builder.Man(hasHammer: true, armLift: pose * 0.28f);
        var side = (int)MathF.Round(WorkerSize * scale);
        // The feet stand at three quarters of the height from the top, which is the 0.25 from
        // below in the recipe's Pivot; change both together.
        return new Shot(builder, Viewpoint.Village(side, side, BuildingPictures.Size / 6.4f * scale, side / 2f, side * 0.75f)).Draw(light);
    }

    private static SKBitmap Draw(float size, Action<SKCanvas> draw)
    {
        var picture = new SKBitmap((int)MathF.Round(size), (int)MathF.Round(size));
        picture.Erase(SKColors.Transparent);
        using var canvas = new SKCanvas(picture);
        draw(canvas);
        return picture;
    }
}
