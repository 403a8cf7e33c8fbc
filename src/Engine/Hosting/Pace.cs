using SDL;
using static SDL.SDL3;

namespace Velmora.Engine;

/// <summary>When a window's next frame is due: 60 times a second while something moves, seldom when nothing does.</summary>
internal sealed unsafe class Pace
{
    private const double SecondsMoving = 1 / 60.0;

    /// <summary>As often as smoke and the like take a step.</summary>
    private const double SecondsCalm = 1 / Tweens.CalmSteps;
    private const double SecondsHidden = 1;
    private const double SecondsUntilCalm = 0.5;
    private const double SecondsOfStart = 4;

    /// <summary>Soon after a movement, when nobody's hand is near any more, and when what it has shown is old.</summary>
    private static readonly double[] SecondsUntilTidy = [5, 30, 130];

    /// <summary>After a zoom or a new view so much lies about that it goes in the first pause.</summary>
    private const long MuchGarbage = 24 << 20;
    private const double SecondsUntilMuchGoes = 1;

    /// <summary>So long nobody has touched anything that nobody will be looking.</summary>
    private const double SecondsUntilAlone = 120;

    /// <summary>So many changes in a row are a movement; fewer are a clock that ticks.</summary>
    private const int LeastMovement = 3;

    private readonly uint wakeUp = SDL_RegisterEvents(1);
    private double next = Clock.Precise, movedAt = Clock.Precise + 2, touchedAt = Clock.Precise;
    private int knownMovements, changesInARow;
    private int tidied;
    private long madeWhenTidied;
    private double startsUntil = Clock.Precise + SecondsOfStart;

    /// <summary>Sleeps until the next frame, or until the player or an answer wants it earlier.</summary>
    public void Wait(WindowEvents events)
    {
        var now = Clock.Precise;
        if (events.TakeTouched() || InputState.Touches.Count > 0)
            movedAt = touchedAt = now;
        changesInARow = Damage.Movements == knownMovements ? 0 : changesInARow + 1;
        knownMovements = Damage.Movements;
        if (changesInARow >= LeastMovement || Tweens.IsAnyMoving)
            movedAt = Math.Max(movedAt, now);
        Device.IsWatched = events.IsInFront && now < touchedAt + SecondsUntilAlone;

        if (now > startsUntil)
        {
            startsUntil = double.PositiveInfinity;
            Memory.GiveBackPictures();
        }

        var isCalm = now > movedAt + SecondsUntilCalm && Later.IsEmpty;
        if (now <= movedAt + SecondsUntilCalm)
            tidied = 0;
        else if (tidied < SecondsUntilTidy.Length && now > movedAt + (HasMuchGarbage ? SecondsUntilMuchGoes : SecondsUntilTidy[tidied]))
            Tidy();
        next = Math.Max(now, next + (!events.IsVisible ? SecondsHidden : isCalm ? SecondsCalm : SecondsMoving));
        if (!events.IsVisible || isCalm)
            Sleep(next - now);
        else if (next > now && !Later.Wait(next - now))
            SDL_DelayNS((ulong)(Math.Max(0, next - Clock.Precise) * 1e9));
        next = Math.Min(next, Clock.Precise);
    }

    private bool HasMuchGarbage => tidied == 0 && GC.GetTotalAllocatedBytes() > madeWhenTidied + MuchGarbage;

    private void Tidy()
    {
        Memory.GiveBack(mayPause: tidied > 0);
        madeWhenTidied = GC.GetTotalAllocatedBytes();
        tidied++;
    }

    private void Sleep(double seconds)
    {
        Later.Sleeper = Wake;
        // Whoever was in a hurry before that has rung the bell.
        if (!Later.Wait(0))
            SDL_WaitEventTimeout(null, (int)Math.Ceiling(seconds * 1000));
        Later.Sleeper = null;
    }

    private void Wake()
    {
        var call = new SDL_Event { type = wakeUp };
        SDL_PushEvent(&call);
    }
}
