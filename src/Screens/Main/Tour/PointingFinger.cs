using System.Numerics;
using RADadedudev.Animator;
using SkiaSharp;
using Velmora.Screens.Kit;

namespace Velmora.Screens.Main;

public enum FingerKind
{
    /// <summary>With a ring where it taps.</summary>
    Tapping,
    Plain,

    /// <summary>It pulls something in from the edge.</summary>
    Swiping,
}

/// <summary>A hand that shows what to tap. It follows its target, and moves a little, so that it is seen.</summary>
public sealed class PointingFinger : Graphic
{
    private const float FromEdge = 135;

    /// <summary>From the middle to the end of the cuff: the hand lies in the lower part, so that its tip reaches into the target.</summary>
    private const float Cuff = 40;
    private const float HandHeight = 240;
    private const float SwipeFromTop = 215;
    private const float Bobbing = 10;
    private const float SwipeLength = 130;
    private const float HopHeight = 46;
    private const float HopTime = 0.5f;

    private static readonly SKPoint Tip = new(56, 206);

    private Box? target;
    private bool isUnder;
    private double hoppedAt = double.NegativeInfinity;

    public FingerKind Kind { get; private set => Set(ref field, value); }

    /// <summary>How far it is in its movement, from 0 to 1: the animator beside it moves it, there and back or over and over.</summary>
    public float Moved { get; set; }

    /// <summary>It points up, from below its target.</summary>
    public bool PointsUp { get; private set => Set(ref field, value); }

    protected override float Overhang => 30;

    public void PointAt(Box pointedAt, FingerKind kind, bool under)
    {
        (target, Kind, isUnder) = (pointedAt, kind, under);
        (Box.Pivot, Moved) = (new(0.5f), 0);
        Node.SetActive(true);
        Sibling<VXAnimator>().SetFlagTo(0, kind == FingerKind.Swiping ? 1 : -1);
        // What was hidden stands still: it begins again.
        Sibling<VXAnimator>().ChangeState(kind == FingerKind.Swiping ? 1 : 0);
        Follow();
    }

    public void Hide() => Node.SetActive(false);

    /// <summary>The player tapped something else: a hop catches the eye.</summary>
    public void Hop() => hoppedAt = Clock.GameTime;

    protected override void OnLateFrame() => Follow();

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        if (PointsUp)
            canvas.Scale(1, -1, 0, area.MidY);
        canvas.Translate(0, area.Height - HandHeight);
        using var line = new SKPaint { Color = Palette.InkOutline, IsAntialias = true, IsStroke = true, StrokeWidth = 3.5f, StrokeJoin = SKStrokeJoin.Round };
        using var skin = new SKPaint { Color = Palette.TextOnInk, IsAntialias = true };
        if (Kind == FingerKind.Tapping)
        {
            using var ring = new SKPaint { Color = Palette.Focus, IsAntialias = true, IsStroke = true, StrokeWidth = 4 };
            canvas.DrawCircle(Tip, 25, ring);
        }

        using var hand = MakeHand();
        canvas.DrawPath(hand, skin);
        canvas.DrawPath(hand, line);
        line.StrokeWidth = 2.5f;
        line.StrokeCap = SKStrokeCap.Round;
        canvas.DrawLine(67, 118, 67, 100, line);
        canvas.DrawLine(80, 118, 80, 102, line);

        var cuff = new SKRect(34, 20, 90, 50);
        using var cloth = new SKPaint { Color = Palette.Clay, IsAntialias = true };
        line.StrokeWidth = 3.5f;
        canvas.DrawRoundRect(cuff, 7, 7, cloth);
        canvas.DrawRoundRect(cuff, 7, 7, line);
    }

    /// <summary>The palm with a long finger down, three that are bent, and the thumb.</summary>
    private static SKPath MakeHand()
    {
        using var thumb = Part(new(22, 62, 42, 116), 10);
        thumb.Transform(SKMatrix.CreateRotationDegrees(14, 32, 70));
        using var palm = Part(new(36, 40, 92, 112), 18);
        using var finger = Part(new(45, 70, 67, 208), 11);
        using var second = Part(new(66, 90, 80, 132), 7);
        using var third = Part(new(79, 90, 92, 126), 7);
        using var parts = new SKPath.OpBuilder();
        foreach (var part in new[] { palm, finger, second, third, thumb })
            parts.Add(part, SKPathOp.Union);
        var hand = new SKPath();
        parts.Resolve(hand);
        return hand;
    }

    private static SKPath Part(SKRect area, float radius)
    {
        using var part = new SKPathBuilder();
        part.AddRoundRect(new(area, radius));
        return part.Detach();
    }

    private void Follow()
    {
        if (IsMissing(target))
            return;
        var (rect, half) = (target.WorldRect, Box.Height / 2);
        // The hand is narrower on the side of its fingers.
        var x = Math.Clamp(rect.Center.X, 48, Screen.Width - 36);
        if (Kind == FingerKind.Swiping)
        {
            PointsUp = true;
            Box.Offset = new(x - SwipeLength * Ease.OutCubic(Moved) * (Screen.IsRightToLeft ? -1 : 1), MathF.Max(rect.Top - SwipeFromTop, rect.Y - half + 20));
            return;
        }
        // Where there is no room on the wanted side, it comes from the other.
        PointsUp = isUnder ? rect.Y - FromEdge > Cuff : rect.Top + FromEdge > Screen.Height - Cuff;
        var hop = Math.Clamp((float)(Clock.GameTime - hoppedAt) / HopTime, 0, 1);
        var moved = Bobbing * Ease.InOutSine(Moved) + HopHeight * MathF.Abs(MathF.Sin(hop * MathF.Tau)) * (1 - hop);
        Box.Offset = new Vector2(x, PointsUp ? rect.Y - FromEdge - moved : rect.Top + FromEdge + moved);
    }
}
