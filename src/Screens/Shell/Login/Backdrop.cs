using System.Numerics;
using SkiaSharp;
using Velmora.Rules;
using Velmora.Screens.VillageViews;

namespace Velmora.Screens.Shell;

/// <summary>The village that awaits the player, growing dark towards its lower edge, where a title stands.</summary>
public sealed class Backdrop : Graphic
{
    /// <summary>How much larger than in the game.</summary>
    private const float Nearness = 1.2f;
    private const float DuskHeight = 0.49f;

    private static readonly Vector2 PlotFromTop = new(VillageBuildings.PlotInPicture.X, 1 - VillageBuildings.PlotInPicture.Y);
    private static readonly SKColor Ink = new(0xFF1A2435);
    private static readonly SKColor Meadow = new(0xFF7FB04A);

    /// <summary>The buildings of its places, in the order of <see cref="VillagePlan.Slots"/>: from the back to the front.</summary>
    private static readonly string[] Buildings =
    [
        "3022-1", "3020-1", "3010-2", "3015-3", "3013-1", "3023-1", "3025-1", "3024-0", "3019-1", "3037-1", "3017-2",
        "3011-2", "3008-0", "3010-2", "3018-0", "3021-0", "3046-0", "3005-0", "3011-2", "3023-1", "3016-1",
    ];

    private double shownAt;

    public Backdrop() => IsTarget = false;

    /// <summary>The upper half is the village, the rest ink.</summary>
    [Stored] public bool IsWhole { get; set => Set(ref field, value); }

    /// <summary>In seconds. What is over sooner doesn't wait for all these pictures.</summary>
    [Stored] public float Delay { get; set; }

    protected override float Overhang => 0;

    protected override void OnEnabled()
    {
        base.OnEnabled();
        shownAt = Clock.RealTime + Delay;
        if (Delay > 0)
            RepeatedCallHelper.CallDelayed(Changed, (double)Delay, Node);
    }

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        if (Clock.RealTime < shownAt)
            return;
        canvas.ClipRect(area);
        var end = IsWhole ? DuskHeight * area.Height : area.Height;
        canvas.DrawColor(Ink);
        canvas.Save();
        canvas.ClipRect(new(0, 0, area.Right, end));
        canvas.DrawColor(Meadow);
        // Its middle is a little above that of what is seen.
        DrawVillage(canvas, new(area.MidX, end * 0.45f));
        canvas.Restore();

        using var dusk = SKShader.CreateLinearGradient(new(0, end * 0.25f), new(0, end), [Ink.WithAlpha(0), Ink.WithAlpha(IsWhole ? (byte)255 : (byte)235)], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = dusk, IsDither = true };
        canvas.DrawRect(new(0, 0, area.Right, end), paint);
    }

    private static void DrawVillage(SKCanvas canvas, Vector2 middle)
    {
        Draw("village/ground-3", default);
        Draw("village/above-3", new(0, -Picture.Get("village/above-3").Size.Height));
        Draw("village/below-3", new(0, VillagePlan.Height));
        Draw("village/wall-3-2-back", default);
        foreach (var (slot, building) in VillagePlan.Slots.Zip(Buildings))
        {
            var size = Picture.Get($"buildings/{building}").Size;
            // A building's plot is told from the lower edge of its picture.
            Draw($"buildings/{building}", VillagePlan.PlaceOf(slot.Column, slot.Row) - new Vector2(size.Width, size.Height) * PlotFromTop);
        }

        Draw("village/wall-3-2-front", default);

        void Draw(string name, Vector2 corner)
        {
            var picture = Picture.Get(DayNightSprite.AtThisHour(name));
            var place = middle + (corner - VillagePlan.Middle) * Nearness;
            picture.Draw(canvas, SKRect.Create(place.X, place.Y, picture.Size.Width * Nearness, picture.Size.Height * Nearness), SKColors.White);
        }
    }
}
