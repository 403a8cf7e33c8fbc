/*
 * Carries a value from whatever produces it to the steps chained behind it. Each chaining method
 * registers a callback here and returns a follower at once; when this promise settles, the
 * callback runs the step and settles the follower. A rejection skips the steps of Then and Select
 * and moves down the chain until Catch handles it. Async methods return this type through its
 * builder and wait for it through Awaiter.
 */
using System.Runtime.CompilerServices;

namespace Velmora.Engine;

/// <summary>A value that will be there or fail to come.</summary>
[AsyncMethodBuilder(typeof(PromiseMethodBuilder<>))]
public sealed class Promise<T> : PromiseCore
{
    /// <summary>
    /// Stays at its default while pending and after a rejection, so direct readers must know first
    /// that the promise resolved.
    /// </summary>
    private T value = default!;

    /// <summary>Only once resolved; throws the error of a rejected promise.</summary>
    public T Value
    {
        get
        {
            ThrowIfRejected();
            return value;
        }
    }

    public static Promise<T> Resolved(T value)
    {
        var promise = new Promise<T>();
        promise.Resolve(value);
        return promise;
    }

    public static Promise<T> Rejected(Exception error)
    {
        var promise = new Promise<T>();
        promise.Reject(error);
        return promise;
    }

    /// <summary>All values in the order of the promises; rejected with the first failure.</summary>
    public static Promise<IReadOnlyList<T>> All(IEnumerable<Promise<T>> promises)
    {
        var list = promises.ToArray();
        var all = new Promise<IReadOnlyList<T>>();
        // Runs only once the whole list has resolved, so the field can be read directly. An empty
        // list gives an empty array at once.
        Promise.All(list).Then(() => all.Resolve(Array.ConvertAll(list, static promise => promise.value))).Catch(all.Reject);
        return all;
    }

    public void Resolve(T result)
    {
        if (!IsPending)
            return;
        // Stored before settling, because callbacks that read it run inside Settle.
        value = result;
        Settle();
    }

    public Promise Then(Action<T> next) => Then(result =>
    {
        next(result);
        return Promise.Resolved();
    });

    /// <summary>
    /// The follower waits for the promise that next returns; if next throws, Follow rejects the
    /// follower.
    /// </summary>
    public Promise Then(Func<T, Promise> next)
    {
        var follower = new Promise();
        WhenSettled(() => Follow(follower, () =>
        {
            if (Error is not null)
                follower.Reject(Error);
            else
                next(value).PassOnTo(follower);
        }));
        return follower;
    }

    public Promise<TNext> Then<TNext>(Func<T, Promise<TNext>> next)
    {
        var follower = new Promise<TNext>();
        WhenSettled(() => Follow(follower, () =>
        {
            if (Error is not null)
                follower.Reject(Error);
            else
                next(value).PassOnTo(follower);
        }));
        return follower;
    }

    public Promise<TNext> Select<TNext>(Func<T, TNext> convert) => Then(result => Promise<TNext>.Resolved(convert(result)));

    /// <summary>Looks after a rejection; the chain goes on without the value.</summary>
    public Promise Catch(Action<Exception> handle) => WithoutValue().Catch(handle);

    /// <summary>
    /// If always throws, its exception replaces the outcome.
    /// </summary>
    public Promise<T> Finally(Action always)
    {
        var follower = new Promise<T>();
        WhenSettled(() => Follow(follower, () =>
        {
            always();
            PassOnTo(follower);
        }));
        return follower;
    }

    public Promise WithoutValue() => Then(static _ => { });

    public void PassOnTo(Promise<T> follower) => WhenSettled(() =>
    {
        if (Error is not null)
            follower.Reject(Error);
        else
            follower.Resolve(value);
    });

    public Awaiter GetAwaiter() => new(this);

    public readonly struct Awaiter(Promise<T> promise) : INotifyCompletion, IPromiseAwaiter
    {
        public bool IsCompleted => !promise.IsPending;

        public void OnCompleted(Action continuation) => promise.WhenSettled(continuation);

        public T GetResult()
        {
            // Awaiting a settled promise skips OnCompleted and so WhenSettled, which would
            // otherwise mark the rejection.
            promise.LookAfter();
            return promise.Value;
        }
    }
}
