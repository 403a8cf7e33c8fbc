using Velmora.Engine;
using Velmora.Framework;

namespace RADadedudev;

/// <summary>The screen as views and gestures ask for it, in canvas units. Looked at once a frame.</summary>
public sealed class ScreenInfo : ObservableModel
{
    private const float UsualDpi = 96;
    private const float SmallestLargeScreen = 10;

    static ScreenInfo()
    {
        GameHelper.AddOnNewFrameCallback(static () => instance.Update(), timing: 1);
        ProcessState.OnReset(static () => instance = new());
    }

    private ScreenInfo()
    {
    }

    /// <summary>Told before the diagonal follows the new size.</summary>
    public event Action? OnResolutionChanged;

    public static ScreenInfo instance { get; private set; } = new();

    /// <summary>The diagonal.</summary>
    [ObservableValue] public float inch { get; private set => Set(ref field, value); } = 22;

    [ObservableValue] public int width { get; private set => Set(ref field, value); }

    [ObservableValue] public int height { get; private set => Set(ref field, value); }

    [ObservableValue] public bool isTouch { get; private set => Set(ref field, value); }

    /// <summary>Counted by whoever moves a camera, for those who follow it.</summary>
    [ObservableValue] public int cameraMoved { get; set => Set(ref field, value); }

    [ObservableValue] public bool isMobile { get; private set => Set(ref field, value); }

    /// <summary>Off: <see cref="isMobile"/> stays as it is.</summary>
    public bool maySwitchToMobile { get; set; } = true;

    private void Update()
    {
        var (newWidth, newHeight) = ((int)Screen.Width, (int)Screen.Height);
        if (newWidth == width && newHeight == height)
            return;

        (width, height) = (newWidth, newHeight);
        isTouch = Device.HasTouch;
        if (OnResolutionChanged is not null)
            Guard.Run(OnResolutionChanged);

        var dpi = Device.Dpi is >= 25 and <= 1000 ? Device.Dpi : UsualDpi;
        inch = Screen.Scale * MathF.Sqrt((Screen.Width * Screen.Width) + (Screen.Height * Screen.Height)) / dpi;
        if (maySwitchToMobile)
            isMobile = inch < SmallestLargeScreen;
    }
}
