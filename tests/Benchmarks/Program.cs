/*
 * Runs the one benchmark whose name is given as the argument. The sorted dictionary maps names to
 * methods and also supplies the names, in order, for the help text.
 */
using Velmora.Tests.Benchmarks;

var benchmarks = new SortedDictionary<string, Action>
{
    ["binding"] = BindingBenchmarks.Run,
    ["kit"] = KitBenchmark.Run,
    ["lifetimes"] = LifetimesBenchmark.Run,
    ["list"] = ListBenchmark.Run,
    ["map"] = static () => MapViewBenchmark.Run(size: 201),
    ["map-large"] = static () => MapViewBenchmark.Run(size: 801),
    ["map-screen"] = MapScreenBenchmark.Run,
    ["methods"] = MethodRecording.Run,
    ["month"] = MonthBenchmark.Run,
    ["observable"] = ObservableBenchmarks.Run,
    ["start"] = StartBenchmark.Run,
    ["still"] = StillBenchmark.Run,
    ["texts"] = TextBenchmarks.Run,
    ["village"] = VillageViewBenchmark.Run,
    ["villages"] = VillagesBenchmark.Run,
    ["windows"] = WindowBenchmark.Run,
    ["world"] = WorldBenchmark.Run,
    ["year"] = YearBenchmark.Run,
};

// Names must match exactly, capitals included. No argument, several, or an unknown name print the
// list and run nothing.
if (args.Length == 1 && benchmarks.TryGetValue(args[0], out var run))
    run();
else
    Console.WriteLine($"Name one of: {string.Join(", ", benchmarks.Keys)}. Only figures of a release build on a quiet machine count.");
