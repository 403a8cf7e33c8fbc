/*
 * Listens to the runtime's own events and gathers the handles of methods as they are compiled.
 * Listening begins with construction, and Stop ends it and returns a copy of the set.
 */
using System.Diagnostics.Tracing;
using System.Threading;

namespace Velmora.Tests.Benchmarks;

/// <summary>Hears of each method that is compiled while the program runs.</summary>
internal sealed class MethodRecorder : EventListener
{
    private const EventKeywords CompiledMethods = (EventKeywords)0x10;
    private const uint IsMadeAtRunTime = 1;

    /// <summary>
    /// The base constructor can already call the overrides below. Field initializers run before it,
    /// so the set exists by then; a constructor body would be too late.
    /// </summary>
    private readonly HashSet<nint> methods = [];
    private EventSource? runtime;

    /// <summary>Their handles.</summary>
    public IReadOnlyCollection<nint> Stop()
    {
        // Events arrive a little later, on a thread of their own.
        using var rest = new ManualResetEventSlim();
        rest.Wait(TimeSpan.FromSeconds(1.5));
        DisableEvents(runtime!);
        lock (methods)
            return [.. methods];
    }

    protected override void OnEventSourceCreated(EventSource eventSource)
    {
        if (eventSource.Name != "Microsoft-Windows-DotNETRuntime")
            return;
        runtime = eventSource;
        EnableEvents(eventSource, EventLevel.Verbose, CompiledMethods);
    }

    protected override void OnEventWritten(EventWrittenEventArgs eventData)
    {
        // Only the beginning is compared, as a version may follow in the name.
        if (eventData.EventName?.StartsWith("MethodLoadVerbose", StringComparison.Ordinal) != true
            || ((uint)Value("MethodFlags") & IsMadeAtRunTime) != 0)
            return;
        // A method compiled again at a higher tier arrives twice; the set keeps one.
        lock (methods)
            methods.Add((nint)(ulong)Value("MethodID"));

        object Value(string name) => eventData.Payload![eventData.PayloadNames!.IndexOf(name)]!;
    }
}
