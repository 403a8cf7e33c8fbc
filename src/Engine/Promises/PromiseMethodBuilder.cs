using System.Runtime.CompilerServices;

namespace Velmora.Engine;

/// <summary>Marks awaiters that go on inside the call that settles them, on the main thread.</summary>
internal interface IPromiseAwaiter;

/// <summary>Keeps a suspended async method and moves it on.</summary>
internal sealed class SuspendedMethod
{
    private IAsyncStateMachine? machine;

    public void Await<TAwaiter, TMachine>(ref TAwaiter awaiter, ref TMachine stateMachine)
        where TAwaiter : INotifyCompletion where TMachine : IAsyncStateMachine
    {
        machine ??= stateMachine;
        // Whatever else is awaited may end on any thread; the method goes on where the game lives.
        awaiter.OnCompleted(awaiter is IPromiseAwaiter ? machine.MoveNext : () => Later.NextFrame(machine.MoveNext));
    }
}

/// <summary>Lets an async method return a <see cref="Engine.Promise"/>.</summary>
public struct PromiseMethodBuilder
{
    private SuspendedMethod? method;

    public Promise Task { get; private init; }

    public static PromiseMethodBuilder Create() => new() { Task = new() };

    public readonly void Start<TMachine>(ref TMachine machine) where TMachine : IAsyncStateMachine => machine.MoveNext();

    public readonly void SetStateMachine(IAsyncStateMachine machine)
    {
    }

    public readonly void SetResult() => Task.Resolve();

    public readonly void SetException(Exception exception) => Task.Reject(exception);

    public void AwaitOnCompleted<TAwaiter, TMachine>(ref TAwaiter awaiter, ref TMachine machine)
        where TAwaiter : INotifyCompletion where TMachine : IAsyncStateMachine
    {
        // Kept before the machine is boxed, so that the boxed copy knows it too.
        method ??= new();
        method.Await(ref awaiter, ref machine);
    }

    public void AwaitUnsafeOnCompleted<TAwaiter, TMachine>(ref TAwaiter awaiter, ref TMachine machine)
        where TAwaiter : ICriticalNotifyCompletion where TMachine : IAsyncStateMachine => AwaitOnCompleted(ref awaiter, ref machine);
}

/// <summary>Lets an async method return a <see cref="Promise{T}"/>.</summary>
public struct PromiseMethodBuilder<T>
{
    private SuspendedMethod? method;

    public Promise<T> Task { get; private init; }

    public static PromiseMethodBuilder<T> Create() => new() { Task = new() };

    public readonly void Start<TMachine>(ref TMachine machine) where TMachine : IAsyncStateMachine => machine.MoveNext();

    public readonly void SetStateMachine(IAsyncStateMachine machine)
    {
    }

    public readonly void SetResult(T result) => Task.Resolve(result);

    public readonly void SetException(Exception exception) => Task.Reject(exception);

    public void AwaitOnCompleted<TAwaiter, TMachine>(ref TAwaiter awaiter, ref TMachine machine)
        where TAwaiter : INotifyCompletion where TMachine : IAsyncStateMachine
    {
        method ??= new();
        method.Await(ref awaiter, ref machine);
    }

    public void AwaitUnsafeOnCompleted<TAwaiter, TMachine>(ref TAwaiter awaiter, ref TMachine machine)
        where TAwaiter : ICriticalNotifyCompletion where TMachine : IAsyncStateMachine => AwaitOnCompleted(ref awaiter, ref machine);
}
