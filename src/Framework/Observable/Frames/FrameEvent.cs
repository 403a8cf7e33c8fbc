using Velmora.Engine;

namespace Velmora.Framework;

/// <summary>An event that comes every frame. A subscriber that fails stops no other, and is logged once and not sixty times a second.</summary>
internal sealed class FrameEvent
{
    private readonly CallbackList callbacks = new();
    private readonly HashSet<Action> failed = [];

    public IEnumerable<Action> Subscribers => callbacks.ToArray();

    public void Add(Action callback) => callbacks.Add(callback);

    public void Remove(Action callback)
    {
        callbacks.Remove(callback);
        failed.Remove(callback);
    }

    public void Raise()
    {
        foreach (var callback in callbacks)
        {
            try
            {
                callback();
            }
            catch (Exception exception)
            {
                if (failed.Add(callback))
                    Log.Exception(exception, $"{callback.Target}/{callback.Method.Name}");
            }
        }
    }
}
