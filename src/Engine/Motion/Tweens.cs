namespace Velmora.Engine;

/// <summary>All tweens that run by themselves.</summary>
public static class Tweens
{
    /// <summary>What goes on all day and only decorates takes so many steps a second: endless tweens, smoke. The window wakes as often for it.</summary>
    public const double CalmSteps = 10;

    private static readonly List<Tween> Running = [];

    /// <summary>Something is on its way to a place of its own.</summary>
    internal static bool IsAnyMoving => Running.Exists(static tween => !tween.IsEndless);

    internal static void Add(Tween tween) => Running.Add(tween);

    /// <summary>Whoever moves it from now on.</summary>
    internal static void Remove(Tween tween) => Running.Remove(tween);

    /// <summary>Moves them on; called once a frame.</summary>
    public static void Update()
    {
        if (Running.Count == 0)
            return;
        for (var i = 0; i < Running.Count; i++)
        {
            var tween = Running[i];
            // The seconds of a frame lie before it: what began in this frame has not lived through them.
            var seconds = tween.StartFrame == Clock.FrameCount ? 0 : Clock.DeltaTime;
            try
            {
                Damage.IsDecoration = tween.IsEndless;
                tween.Advance(seconds);
            }
            catch (Exception exception)
            {
                tween.Kill();
                Log.Exception(exception, "a tween");
            }
        }
        Damage.IsDecoration = false;
        Running.RemoveAll(static tween => tween.IsEnded);
    }

    public static void Clear() => Running.Clear();
}
