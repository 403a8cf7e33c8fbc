namespace DODezade.Utilities;

/// <summary>
/// Short forms of frequent tweens. Each knows the colour or place that was there when it was made: what somebody else changes
/// of it meanwhile is overwritten.
/// </summary>
public static class TweenHelper
{
    public static Tween DOFade(Graphic graphic, float endValue, float duration)
    {
        var color = graphic.Color;
        return Tween.To(() => color.Alpha / 255f, alpha => graphic.Color = color = color.WithAlpha(ToByte(alpha)), endValue, duration).For(graphic);
    }

    public static Tween DOFade(WorldGraphic sprite, float endValue, float duration)
    {
        var color = sprite.Color;
        return Tween.To(() => color.Alpha / 255f, alpha => sprite.Color = color = color.WithAlpha(ToByte(alpha)), endValue, duration).For(sprite);
    }

    public static Tween DOFade(OpacityGroup group, float endValue, float duration) =>
        Tween.To(() => group.Alpha, alpha => group.Alpha = alpha, endValue, duration).For(group);

    public static Tween DOAnchoredMoveX(Box box, float endValue, float duration)
    {
        var place = box.Offset;
        return Tween.To(() => place.X, x => box.Offset = place = place with { X = x }, endValue, duration).For(box);
    }

    public static Tween DOAnchoredMoveY(Box box, float endValue, float duration)
    {
        var place = box.Offset;
        return Tween.To(() => place.Y, y => box.Offset = place = place with { Y = y }, endValue, duration).For(box);
    }

    private static byte ToByte(float alpha) => (byte)MathF.Round(Math.Clamp(alpha, 0, 1) * 255);
}
