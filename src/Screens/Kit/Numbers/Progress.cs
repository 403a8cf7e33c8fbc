/*
 * Fills a bar in one of four looks, either by a Value set from outside or by two times. OnFrame
 * compares the server time with the second it last showed and sets Value from ShareOf only when
 * that has changed.
 */
using SkiaSharp;

namespace Velmora.Screens.Kit;

/// <summary>
/// The values serve as indexes into Fills, so both have to keep the same order and length.
/// </summary>
public enum ProgressKind
{
    Running,

    /// <summary>Complete, or simply good.</summary>
    Good,
    Reward,
    Life,
}

/// <summary>How far something is. With two times it moves by itself, once a second.</summary>
public sealed class Progress : Bar
{
    private static readonly PanelLook[] Fills =
    [
        Make(0xFF4E95CC, 0xFF2B70A8),
        Make(0xFF5FAE52, 0xFF3E8C3B),
        Make(0xFFF6BE55, 0xFFE59A1B),
        Make(0xFFD9594C, 0xFFB3332A),
    ];

    private int shown;

    public Progress()
    {
        Kind = ProgressKind.Running;
        Track = new() { Radius = 7, Fill = Palette.Track, InnerShadow = new(0, 1.5f, 2, new(0x66503719)) };
    }

    public ProgressKind Kind
    {
        // The kind isn't stored but found again from the look in use; a Fill from elsewhere gives
        // -1, which is no named kind.
        get => (ProgressKind)Array.IndexOf(Fills, Fill);
        set => Fill = Fills[(int)value];
    }

    /// <summary>In server time, seconds.</summary>
    [Stored] public int StartsAt { get; set; }

    [Stored] public int EndsAt { get; set; }

    internal static PanelLook FillOf(ProgressKind kind) => Fills[(int)kind];

    /// <summary>The share of the time between two moments that has passed.</summary>
    internal static float ShareOf(int startsAt, int endsAt, int now) =>
        endsAt <= startsAt ? 1 : Math.Clamp((now - startsAt) / (float)(endsAt - startsAt), 0, 1);

    protected override void OnAdding()
    {
        base.OnAdding();
        // Twice the radius of track and fills, so the ends are half circles.
        Box.Height = 14;
    }

    protected override void OnFrame()
    {
        // With EndsAt at 0 the bar leaves Value alone.
        if (EndsAt == 0 || GameHelper.GetTimestamp() is var now && now == shown)
            return;
        shown = now;
        // From 100 to 300, a time of 150 gives 0.25; before the start it is 0, after the end 1,
        // and 1 too if the end isn't after the start.
        Value = ShareOf(StartsAt, EndsAt, now);
    }

    private static PanelLook Make(uint top, uint below) => new()
    {
        Radius = 7,
        Fill = new(top),
        FillBelow = new(below),
        Light = SKColors.White.WithAlpha(90),
        LightWidth = 1.5f,
    };
}
