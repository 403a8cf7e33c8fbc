using System.Numerics;
using SkiaSharp;

namespace Velmora.Screens.VillageViews;

/// <summary>A small effect in the world that can be played and stopped. One that goes on all day moves in steps, so that a busy village costs little.</summary>
public abstract class EffectSequence : WorldGraphic
{
    private double startTime;
    private int shownStep = -1;

    public bool IsPlaying { get; private set; }

    /// <summary>0 for one that goes on until it is stopped.</summary>
    protected virtual float Seconds => 0;

    public void Play()
    {
        (IsPlaying, startTime, shownStep) = (true, Clock.GameTime, -1);
        Changed();
        // What is over soon is looked at, and moves smoothly.
        if (Seconds > 0)
            Tween.Run(Seconds, _ => Changed()).For(this);
    }

    public void Stop()
    {
        IsPlaying = false;
        Changed();
    }

    protected sealed override void OnFrame()
    {
        if (!IsPlaying)
            return;
        var time = Clock.GameTime - startTime;
        if (Seconds > 0 && time >= Seconds)
            Stop();
        else if ((int)(time * Tweens.CalmSteps) is var step && step != shownStep && Seconds == 0 && Device.IsWatched)
        {
            shownStep = step;
            Stirred();
        }
    }

    protected sealed override void Draw(SKCanvas canvas, SKRect area)
    {
        if (!IsPlaying)
            return;
        var scale = area.Width / Extent.X;
        canvas.Save();
        canvas.Translate(area.Left + area.Width * Pivot.X, area.Bottom);
        canvas.Scale(scale);
        Draw(canvas, (float)(Clock.GameTime - startTime));
        canvas.Restore();
    }

    /// <summary>Around the point of its lower edge that lies straight below or above its pivot, in units of the world with y down.</summary>
    protected abstract void Draw(SKCanvas canvas, float time);
}

/// <summary>Soft puffs that rise from a chimney and drift away.</summary>
public sealed class Smoke : EffectSequence
{
    private const int Puffs = 9;
    private const float Rise = 64;
    private const float Life = 4.5f;

    private static readonly SKPaint Paint = new() { IsAntialias = true };

    /// <summary>The wind blows to the right, so little of it is to the left of the chimney.</summary>
    public override Vector2 Extent => new(40, Rise + 14);

    protected override void Draw(SKCanvas canvas, float time)
    {
        for (var puff = 0; puff < Puffs; puff++)
        {
            var age = (time / Life + (float)puff / Puffs) % 1;
            var radius = 2.5f + 7.5f * age;
            var x = 22 * age * age + 2 * MathF.Sin(6 * age + puff);
            Paint.Color = new SKColor(0xFFE9E4DA).WithAlpha((byte)(115 * MathF.Min(1, age * 6) * (1 - age)));
            canvas.DrawCircle(x, -1 - Rise * age, radius, Paint);
        }
    }
}

/// <summary>Gold stars thrown up where a building has reached a level.</summary>
public sealed class StarBurst : EffectSequence
{
    private const int Stars = 12;

    private static readonly SKPaint Paint = new() { IsAntialias = true };

    public override Vector2 Extent => new(170, 130);

    protected override float Seconds => 0.8f;

    protected override void Draw(SKCanvas canvas, float time)
    {
        var share = time / Seconds;
        Paint.Color = new SKColor(0xFFFFD75A).WithAlpha((byte)(255 * (1 - share * share)));
        for (var star = 0; star < Stars; star++)
        {
            var angle = MathF.PI * (star + 0.5f) / Stars;
            var place = new SKPoint(MathF.Cos(angle) * 75 * share, -MathF.Sin(angle) * 110 * share + 40 * share * share - 10);
            DrawStar(canvas, place, radius: 6 - 2 * share);
        }
    }

    private static void DrawStar(SKCanvas canvas, SKPoint centre, float radius)
    {
        using var shape = new SKPathBuilder();
        for (var corner = 0; corner < 10; corner++)
        {
            var (angle, away) = (corner * MathF.PI / 5, corner % 2 == 0 ? radius : radius * 0.45f);
            var point = new SKPoint(centre.X + MathF.Sin(angle) * away, centre.Y - MathF.Cos(angle) * away);
            if (corner == 0)
                shape.MoveTo(point);
            else
                shape.LineTo(point);
        }

        shape.Close();
        using var path = shape.Detach();
        canvas.DrawPath(path, Paint);
    }
}
