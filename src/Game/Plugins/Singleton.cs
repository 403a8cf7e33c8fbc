using System.Threading;
using Velmora.Framework;

namespace PluginFramework.Core.Code;

/// <summary>
/// A service of which there is one. It is made when it is first asked for and outlives every scene;
/// once one has been destroyed, there is none until the next client starts.
/// </summary>
public abstract class Singleton<T> : Behaviour where T : Singleton<T>, new()
{
    private static readonly Lock Door = new();
    private static T? instance;
    private static bool isShuttingDown;

    static Singleton() => ProcessState.OnReset(static () => (instance, isShuttingDown) = (null, false));

    /// <summary>Null once the client is shutting down. Only the main thread may ask, because this can make the service.</summary>
    public static T? Instance
    {
        get
        {
            if (isShuttingDown)
            {
                Log.Warning($"[Singleton] Instance '{typeof(T).FullName}' already destroyed. Returning null.");
                return null;
            }
            lock (Door)
            {
                if (instance is null)
                {
                    var node = new Node($"{typeof(T).FullName} (Singleton)");
                    node.Add<T>();
                    node.EnterScene(Scenes.Lasting);
                }
                return instance;
            }
        }
    }

    /// <summary>The service if there is one already; for any thread.</summary>
    public static T? Current => isShuttingDown ? null : Volatile.Read(ref instance);

    protected override void OnCreated()
    {
        lock (Door)
            instance ??= (T)this;
    }

    protected override void OnDestroyed() => isShuttingDown = true;
}
