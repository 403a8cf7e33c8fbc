/*
 * Signals that work without a result has ended, and joins several promises into one. Then, Catch
 * and Finally each return a new follower, which is settled from a callback on this promise, so a
 * chain is a row of promises that settle one after another. Registering that callback marks this
 * promise as looked after, which leaves an unhandled rejection to be reported by the last
 * follower.
 */
using System.Runtime.CompilerServices;

namespace Velmora.Engine;

/// <summary>Something that will be done or fail. Lives on the main thread; can be awaited, and be the result of an async method.</summary>
[AsyncMethodBuilder(typeof(PromiseMethodBuilder))]
public sealed class Promise : PromiseCore
{
    public static Promise Resolved()
    {
        var promise = new Promise();
        promise.Resolve();
        return promise;
    }

    public static Promise Rejected(Exception error)
    {
        var promise = new Promise();
        promise.Reject(error);
        return promise;
    }

    /// <summary>Resolves when all have; rejected with the first failure.</summary>
    public static Promise All(IEnumerable<IPromise> promises)
    {
        var all = new Promise();
        // Starts at one for the loop itself, since settled promises call back at once. With two
        // resolved ones it goes 1, 2, 1, 2, 1, and the Count after the loop makes it 0; without
        // that extra one, the first would resolve all too early. No promises: 1 to 0, resolved at
        // once.
        var open = 1;
        foreach (var promise in promises)
        {
            open++;
            promise.WhenSettled(() =>
            {
                // A rejected promise never counts down, so all cannot resolve; later rejections
                // change nothing but still count as looked after.
                if (promise.Error is not null)
                    all.Reject(promise.Error);
                else
                    Count();
            });
        }
        Count();
        return all;

        void Count()
        {
            if (--open == 0)
                all.Resolve();
        }
    }

    public static Promise All(params IPromise[] promises) => All((IEnumerable<IPromise>)promises);

    public void Resolve()
    {
        if (IsPending)
            Settle();
    }

    public Promise Then(Action next) => Then(() =>
    {
        next();
        return Resolved();
    });

    public Promise Then(Func<Promise> next)
    {
        var follower = new Promise();
        WhenSettled(() => Follow(follower, () =>
        {
            // The error goes on unchanged and next is not called.
            if (Error is not null)
                follower.Reject(Error);
            else
                next().PassOnTo(follower);
        }));
        return follower;
    }

    public Promise<T> Then<T>(Func<Promise<T>> next)
    {
        var follower = new Promise<T>();
        WhenSettled(() => Follow(follower, () =>
        {
            if (Error is not null)
                follower.Reject(Error);
            else
                next().PassOnTo(follower);
        }));
        return follower;
    }

    /// <summary>Looks after a rejection; the chain goes on as if all were well.</summary>
    public Promise Catch(Action<Exception> handle)
    {
        var follower = new Promise();
        WhenSettled(() => Follow(follower, () =>
        {
            if (Error is not null)
                handle(Error);
            // Not reached if handle throws; Follow then rejects the follower with the new
            // exception.
            follower.Resolve();
        }));
        return follower;
    }

    public Promise Finally(Action always)
    {
        var follower = new Promise();
        WhenSettled(() => Follow(follower, () =>
        {
            always();
            // This promise is already settled here, so its outcome is passed on at once.
            PassOnTo(follower);
        }));
        return follower;
    }

    public void PassOnTo(Promise follower) => WhenSettled(() =>
    {
        if (Error is not null)
            follower.Reject(Error);
        else
            follower.Resolve();
    });

    public Awaiter GetAwaiter() => new(this);

    public readonly struct Awaiter(Promise promise) : INotifyCompletion, IPromiseAwaiter
    {
        public bool IsCompleted => !promise.IsPending;

        public void OnCompleted(Action continuation) => promise.WhenSettled(continuation);

        public void GetResult()
        {
            promise.LookAfter();
            promise.ThrowIfRejected();
        }
    }
}
