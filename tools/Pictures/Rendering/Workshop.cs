using System.Collections.Concurrent;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Threading;
using System.Threading.Tasks;

namespace Velmora.Pictures;

/// <summary>Workers that draw while the game runs: they only get what the game leaves them of the processor.</summary>
public sealed partial class Workshop : TaskScheduler
{
    private const int Background = 10;

    private static readonly Workshop Shared = new(Math.Max(1, Environment.ProcessorCount - 1));
    private static readonly ParallelOptions Together = new() { TaskScheduler = Shared };

    private readonly BlockingCollection<Task> tasks = [];

    private Workshop(int workers)
    {
        MaximumConcurrencyLevel = workers;
        for (var i = 0; i < workers; i++)
            Start("pictures", () =>
            {
                while (true)
                    DoNext();
            });
    }

    public override int MaximumConcurrencyLevel { get; }

    /// <summary>Does the work for each number, the caller and idle workers together; returns when all is done.</summary>
    public static void For(int count, Action<int> work) => Parallel.For(0, count, Together, work);

    /// <summary>The same, with a desk for each worker that he keeps from one piece to the next.</summary>
    public static void For<TDesk>(int count, Func<TDesk> makeDesk, Action<int, TDesk> work)
        where TDesk : IDisposable =>
        Parallel.For(0, count, Together, makeDesk, (i, _, desk) =>
        {
            work(i, desk);
            return desk;
        }, static desk => desk.Dispose());

    /// <summary>A thread beside the game. A patient one gives way to all others.</summary>
    public static void Start(string name, Action work, bool isPatient = true) => new Thread(() =>
    {
        // The runtime sets no priorities on Linux, so the thread asks for itself.
        if (isPatient && (OperatingSystem.IsLinux() || OperatingSystem.IsAndroid()))
            _ = SetPriority(0, 0, Background);
        work();
    })
    {
        Name = name,
        IsBackground = true,
        Priority = isPatient ? ThreadPriority.BelowNormal : ThreadPriority.Normal,
    }.Start();

    protected override void QueueTask(Task task) => tasks.Add(task);

    protected override bool TryExecuteTaskInline(Task task, bool taskWasPreviouslyQueued) => TryExecuteTask(task);

    protected override IEnumerable<Task> GetScheduledTasks() => tasks;

    /// <summary>By itself, so that a worker who waits doesn't hold on to his last piece, and with it to a whole model.</summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private void DoNext() => TryExecuteTask(tasks.Take());

    [LibraryImport("libc", EntryPoint = "setpriority")]
    private static partial int SetPriority(int kind, int thread, int value);
}
