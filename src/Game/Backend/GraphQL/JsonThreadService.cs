using System.Collections.Concurrent;
using System.Threading;
using System.Threading.Tasks;

namespace DODezade.Services;

/// <summary>Reads answers on worker tasks, any number at a time; the results come back to the main thread in a later frame.</summary>
public sealed class JsonThreadService : Component, IService
{
    private static readonly ConcurrentDictionary<CancellationTokenSource, bool> jobs = [];

    /// <summary>Jobs that have not yet handed back their result.</summary>
    public static int WorkTotalCount => jobs.Count;

    public static void Add<T>(Func<T> decode, Action<T> callback, Action<Exception>? failed = null)
    {
        var stop = new CancellationTokenSource();
        var session = Http.Session;
        jobs.TryAdd(stop, true);
        Outside.Enter();
#pragma warning disable RS0030 // This is the place that the rule leaves open.
        Task.Run(() => Run(decode, callback, failed, session, stop));
#pragma warning restore RS0030
    }

    protected override void OnDestroyed()
    {
        foreach (var job in jobs.Keys)
            job.Cancel();
    }

    private static void Run<T>(Func<T> decode, Action<T> callback, Action<Exception>? failed, int session, CancellationTokenSource stop)
    {
        try
        {
            if (stop.IsCancellationRequested)
                return;
            var result = decode();
            Tell(() => callback(result));
        }
        catch (Exception exception)
        {
            Tell(() =>
            {
                Log.Exception(exception, nameof(JsonThreadService));
                failed?.Invoke(exception);
            });
        }
        finally
        {
            jobs.TryRemove(stop, out _);
            Outside.Leave();
        }

        // What belongs to an earlier session must not fill the objects of this one.
        void Tell(Action tell) => Later.Soon(() =>
        {
            if (session == Http.Session)
                tell();
        });
    }
}
