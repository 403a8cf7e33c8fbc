using DODezade.Utilities;
using SkiaSharp;

namespace DODezade.VillageView;

/// <summary>Fades the village from day to night and back, by the clock of the device.</summary>
public class DayNightController : VDMViewModel
{
    public const int NightBeginHour = 22;
    public const int NightEndHour = 6;

    /// <summary>In this light a picture of the day looks as if it had been drawn for the night.</summary>
    public static readonly SKColor Moonlight = new(0xFF6E8AC2);

    private const float FadeTime = 2;
    private const float LeastOfFreeSpots = 0.4f;

    private static readonly TimeSpan Nap = TimeSpan.FromMinutes(1);

    private DateTimeOffset lastFrame = Clock.Now;
    private bool? lastCheckWasNight;
    private bool debugDayNight;
    private bool debugDayNightWasForced;
    private Tween? fading;

    /// <summary>1 by day, 0 at night.</summary>
    [ObservableValue] public float dayPercent { get; private set => Set(ref field, value); } = 1;

    [ObservableValue] public SKColor dayColor { get; private set => Set(ref field, value); } = SKColors.White;

    [ObservableValue] public SKColor freeSpotColor { get; private set => Set(ref field, value); } = SKColors.White;

    [ObservableValue] public SKColor nightColor { get; private set => Set(ref field, value); } = SKColors.White.WithAlpha(0);

    /// <summary>What pictures of the day are multiplied with, where there are none of the night.</summary>
    public SKColor LightOnDay => SKColors.White.Mix(Moonlight, nightColor.Alpha / 255f);

    /// <summary>Whether it is dark at this hour of the player's day.</summary>
    public static bool IsNight(int hour) => hour is <= NightEndHour or >= NightBeginHour;

    public void UpdateDayNight() => UpdateDayNight(instant: false);

    public void UpdateDayNight(bool instant)
    {
        var now = Clock.Now;
        var unit = debugDayNight ? now.Second : now.Hour;
        var isNight = IsNight(unit);
        if (lastCheckWasNight == isNight || debugDayNightWasForced)
            return;
        lastCheckWasNight = isNight;
        fading?.Kill();
        if (instant)
            SetDayPercent(isNight ? 0 : 1);
        else
            Fade(isNight);
    }

    public void SetDayPercent(float percent)
    {
        dayPercent = percent;
        dayColor = White(percent);
        nightColor = White(1 - percent);
        freeSpotColor = White((percent + LeastOfFreeSpots) / (1 + LeastOfFreeSpots));
    }

    /// <summary>In this mode the seconds of the clock stand for its hours.</summary>
    public void SetDayNightDebugMode(bool debugMode)
    {
        debugDayNight = debugMode;
        debugDayNightWasForced = false;
        CheckRegularly();
        UpdateDayNight(instant: true);
    }

    /// <summary>Whatever the clock says, until the debug mode is set.</summary>
    public void ForceDayNightMode(bool isNight)
    {
        debugDayNightWasForced = true;
        dayPercent = isNight ? 1 : 0;
        lastCheckWasNight = isNight;
        Fade(isNight);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        UpdateDayNight(instant: true);
        CheckRegularly();
        RepeatedCallHelper.RepeatedCalling(LookAfterSleep, frameInterval: 1, checkGO: Node);
    }

    private static SKColor White(float opacity) => SKColors.White.WithAlpha((byte)MathF.Round(Math.Clamp(opacity, 0, 1) * 255));

    /// <summary>A device that wakes in the morning shows no night any more.</summary>
    private void LookAfterSleep()
    {
        if ((Clock.Now - lastFrame).Duration() > Nap)
            UpdateDayNight(instant: true);
        lastFrame = Clock.Now;
    }

    private void CheckRegularly() => RepeatedCallHelper.RepeatedCallingUnique(UpdateDayNight, debugDayNight ? 1.0 : 60.0, Node);

    private void Fade(bool isNight)
    {
        fading?.Kill();
        fading = Tween.To(() => dayPercent, SetDayPercent, isNight ? 0 : 1, FadeTime).For(this);
    }
}
