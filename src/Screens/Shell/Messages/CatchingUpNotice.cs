using Velmora.Framework;

namespace Velmora.Screens.Shell;

/// <summary>While a world on this device lives through the weeks in which nobody was there: how far it is. What takes no time needs no word.</summary>
public sealed class CatchingUpNotice : ViewModel
{
    private const double Patience = 1;

    private static Node? canvas;
    private static double? since;

    static CatchingUpNotice() => ProcessState.OnReset(static () => (canvas, since) = (null, null));

    /// <summary>It answers nobody meanwhile.</summary>
    public static bool IsAwaited => since is not null;

    /// <summary>0 to 1.</summary>
    [ObservableValue] public float done { get; private set => Set(ref field, value); }

    public static void Show(float share)
    {
        since ??= Clock.RealTime;
        if (share >= 1)
        {
            canvas?.Destroy();
            (canvas, since) = (null, null);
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
