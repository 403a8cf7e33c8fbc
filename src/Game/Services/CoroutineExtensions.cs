using System.Collections;

namespace DODezade.Utilities;

/// <summary>For services that let one routine run for each purpose.</summary>
public static class CoroutineExtensions
{
    /// <summary>Stops the routine that is there and returns the new one for its place.</summary>
    public static Routine? StartCoroutineSafely(this Routine? slot, IEnumerator newRoutine, Behaviour? owner)
    {
        slot.StopAndNullCoroutineSafely(owner);
        return EngineObject.IsMissing(owner) ? null : owner.StartRoutine(newRoutine);
    }

    /// <summary>Returns none, to empty the place.</summary>
    public static Routine? StopAndNullCoroutineSafely(this Routine? slot, Behaviour? owner)
    {
        if (owner is not null)
            slot?.Stop();
        return null;
    }
}
