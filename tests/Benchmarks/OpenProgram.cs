using SkiaSharp;

namespace Velmora.Tests.Benchmarks;

/// <summary>The program with a clock turned by hand and a surface of 600 × 960, drawn by the processor.</summary>
internal sealed class OpenProgram : IDisposable
{
    private readonly ManualTime time = new(DateTimeOffset.UnixEpoch);
    private readonly Host host;
    private readonly SKSurface surface = SKSurface.Create(new SKImageInfo(600, 960, SKColorType.Bgra8888, SKAlphaType.Premul));

    public OpenProgram(Action<Scene> build)
    {
        host = new(time, null);
        Screen.Resize(600, 960);
        Scenes.Register("benchmark", build);
        Scenes.Load("benchmark").Done();
        for (var i = 0; i < 5; i++)
            Frame();
    }

    public SKCanvas Canvas => surface.Canvas;

    /// <summary>Whether there was something to draw.</summary>
    public bool Frame()
    {
        time.Advance(1 / 60.0);
        host.Frame();
        if (!Screen.NeedsDrawing)
            return false;
        Screen.Draw(surface.Canvas);
        return true;
    }

    public void Dispose()
    {
        host.Dispose();
        surface.Dispose();
    }
}
