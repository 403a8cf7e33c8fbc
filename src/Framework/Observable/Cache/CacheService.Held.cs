namespace RADadedudev;

// What is found only as long as somebody holds it: there is no end to the pages of a list that grows, nor to what stands on them.
public static partial class CacheService
{
    private const int FewHeld = 100;

    private static readonly Dictionary<string, WeakReference<ServerObject>> held = [];
    private static int heldUntilCleaned = FewHeld;

    /// <summary>Whoever asks for this key gets the object while anybody still has it.</summary>
    public static void KeepWhileHeld(string key, ServerObject thing)
    {
        held[key] = new(thing);
        if (held.Count < heldUntilCleaned)
            return;
        foreach (var (gone, reference) in held)
        {
            if (!reference.TryGetTarget(out _))
                held.Remove(gone);
        }
        heldUntilCleaned = Math.Max(FewHeld, 2 * held.Count);
    }

    private static ServerObject? FindHeld(string key) => held.TryGetValue(key, out var reference) && reference.TryGetTarget(out var thing) ? thing : null;
}
