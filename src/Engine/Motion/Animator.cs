namespace Velmora.Engine;

/// <summary>
/// Plays one of several prepared movements when its trigger is called by name.
/// A clip shows any share of itself: 1 is once through, and one that goes round counts on.
/// </summary>
public sealed class Animator : Behaviour
{
    private readonly Dictionary<string, Clip> clips = new(StringComparer.Ordinal);
    private Clip? current;
    private float time;

    private sealed record Clip(string Name, float Seconds, Action<float> Show, bool Loops);

    public IReadOnlyCollection<string> Triggers => clips.Keys;

    /// <summary>The trigger whose clip is playing; none when it is over.</summary>
    public string? Playing => current?.Name;

    public event Action<string>? StateEntered;

    /// <summary>Each frame: the trigger and the share that has been played.</summary>
    public event Action<string, float>? StateUpdated;

    public Animator Add(string trigger, float seconds, Action<float> show, bool loops = false)
    {
        clips[trigger] = new(trigger, seconds, show, loops);
        return this;
    }

    public void SetTrigger(string trigger)
    {
        if (!clips.TryGetValue(trigger, out var clip))
        {
            Log.Warning($"There is no trigger \"{trigger}\". There are: {string.Join(", ", clips.Keys)}.", this);
            return;
        }
        current = clip;
        time = 0;
        StateEntered?.Invoke(trigger);
        Show();
    }

    protected internal override void OnFrame()
    {
        if (current is null)
            return;
        time += Clock.DeltaTime;
        Show();
    }

    private void Show()
    {
        var clip = current!;
        var share = clip.Seconds > 0 ? time / clip.Seconds : 1;
        var isOver = !clip.Loops && share >= 1;
        clip.Show(isOver ? 1 : share % 1);
        StateUpdated?.Invoke(clip.Name, isOver ? 1 : share);
        // The callbacks may have started another one.
        if (isOver && current == clip)
            current = null;
    }
}
