/*
 * Logs what a callback throws and then returns normally, so callers carry on without learning that
 * it failed.
 */
namespace Velmora.Engine;

/// <summary>Runs somebody else's code so that its fault stops nothing but itself.</summary>
public static class Guard
{
    public static void Run(Action action, object? where = null)
    {
        try
        {
            // With several handlers combined in one delegate, a throw skips those after it.
            action();
        }
        catch (Exception exception)
        {
            Log.Exception(exception, where ?? action.Target);
        }
    }

    public static void Run<T>(Action<T> action, T value, object? where = null)
    {
        try
        {
            action(value);
        }
        catch (Exception exception)
        {
            // With no place given, the log names the object the delegate is bound to, if any.
            Log.Exception(exception, where ?? action.Target);
        }
    }
}
