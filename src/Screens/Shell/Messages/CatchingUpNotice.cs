using Velmora.Framework;

namespace Velmora.Screens.Shell;

/// <summary>While a world on this device lives through the days in which nobody was there: how far it is. What takes no time needs no word.</summary>
public sealed class CatchingUpNotice : ViewModel
{
    private const double Patience = 1;

    /// <summary>Seconds after which all have their answer who asked in vain meanwhile: they ask again once a second.</summary>
    private const double Afterwards = 5;

    private static Node? canvas;
    private static double? since;
    private static double? end;

    static CatchingUpNotice() => ProcessState.OnReset(static () => (canvas, since, end) = (null, null, null));

    /// <summary>It answers nobody meanwhile.</summary>
    public static bool IsAwaited => since is not null || Clock.RealTime < end + Afterwards;

    /// <summary>0 to 1.</summary>
    [ObservableValue] public float done { get; private set => Set(ref field, value); }

    public static void Show(float share)
    {
        since ??= Clock.RealTime;
        if (share >= 1)
        {
            canvas?.Destroy();
            (canvas, since, end) = (null, null, Clock.RealTime);
            return;
        }

        if (StageServiceProvider.Instance is null || Clock.RealTime < since + Patience)
            return;
        if (canvas is not { IsDestroyed: false })
        {
            canvas = new("Catching up");
            ViewLibrary.Make("catching-up-notice", canvas);
            canvas.EnterScene(Scenes.Lasting);
        }

        canvas.GetInChildren<CatchingUpNotice>(includeInactive: true).First().done = share;
    }
}
