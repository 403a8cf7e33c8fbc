using System.Collections.Concurrent;
using System.Threading;
using System.Threading.Tasks;
using DODezade.Interfaces.Services;
using Velmora.Engine;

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
        jobs.TryAdd(stop, true);
        Outside.Enter();
#pragma warning disable RS0030 // This is the place that the rule leaves open.
        Task.Run(() => Run(decode, callback, failed, stop));
#pragma warning restore RS0030
    }

    protected override void OnDestroyed()
    {
        foreach (var job in jobs.Keys)
            job.Cancel();
    }

    private static void Run<T>(Func<T> decode, Action<T> callback, Action<Exception>? failed, CancellationTokenSource stop)
    {
        try
        {
            if (stop.IsCancellationRequested)
                return;
            var result = decode();
            Later.NextFrame(() => callback(result));
        }
        catch (Exception exception)
        {
            Later.NextFrame(() =>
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
    }
}
