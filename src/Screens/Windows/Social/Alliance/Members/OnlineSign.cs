/*
 * Draws a sign of fixed size in the middle of its area, chosen by the status number: a filled
 * green circle for 1, a filled orange square with round corners for 2, and an outlined circle for
 * anything else.
 */
using SkiaSharp;

namespace Velmora.Screens.Social.Alliances;

/// <summary>When a member was here last: just now, today, or longer ago. The shapes differ, too.</summary>
public sealed class OnlineSign : Graphic, ISized
{
    private const int JustNow = 1;
    private const int Today = 2;
    private const float Size = 16;

    /// <summary>A number of the member's online status.</summary>
    [Stored] public int Status { get; set => Set(ref field, value); }

    protected override float Overhang => 0;

    public SKSize Measure(float widthLimit) => new(Size, Size);

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        // Centres the sign whatever the size of the area: with a width of 40 from 0, MidX is 20
        // and the sign reaches from 12 to 28.
        var place = SKRect.Create(area.MidX - (Size / 2), area.MidY - (Size / 2), Size, Size);
        using var paint = new SKPaint { IsAntialias = true, StrokeWidth = 3 };
        switch (Status)
        {
            case JustNow:
                paint.Color = new(0xFF3E8C3B);
                canvas.DrawCircle(place.MidX, place.MidY, Size / 2, paint);
                break;
            case Today:
                paint.Color = new(0xFFE59A1B);
                canvas.DrawRoundRect(place, 3, 3, paint);
                break;
            // Zero and unknown numbers end here, too.
            default:
                (paint.Color, paint.IsStroke) = (new(0xFFA99469), true);
                // Half of the stroke of 3 lies outside the path, so a radius of 6 reaches 7.5 and
                // stays within the 8 that the sign has.
                canvas.DrawCircle(place.MidX, place.MidY, (Size / 2) - 2, paint);
                break;
        }
    }
}
