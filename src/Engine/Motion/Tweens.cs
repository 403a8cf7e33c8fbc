namespace Velmora.Engine;

/// <summary>All tweens that run by themselves.</summary>
public static class Tweens
{
    private static readonly List<Tween> Running = [];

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
                tween.Advance(seconds);
            }
            catch (Exception exception)
            {
                tween.Kill();
                Log.Exception(exception, "a tween");
            }
        }
        Running.RemoveAll(static tween => tween.IsEnded);
    }

    public static void Clear() => Running.Clear();
}
