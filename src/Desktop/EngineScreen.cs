using SkiaSharp;
using Velmora.Engine;

namespace Velmora.Desktop;

/// <summary>One screen with a bit of everything that the engine can do.</summary>
public static class EngineScreen
{
    public static void Build(Scene scene)
    {
        var root = new Node("Engine");
        root.Add<Canvas>();
        var disk = new Node("Disk", root);
        disk.Add<Box>();
        disk.Add<Disk>();
        root.EnterScene(scene);
    }

    private sealed class Disk : Graphic
    {
        protected override void OnFrame() => Changed();
        protected override void Draw(SKCanvas canvas, SKRect area)
        {
            using var paint = new SKPaint { Color = SKColors.Orange, IsAntialias = true };
            canvas.DrawCircle(area.MidX + (100 * MathF.Sin((float)Clock.GameTime)), area.MidY, 100, paint);
        }
    }
}
