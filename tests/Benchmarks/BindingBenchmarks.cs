/*
 * Measures what bindings cost in three cases: opening a view, changing a few texts among many, and
 * replacing one row of a long list. Run sets up one canvas and a temporary view folder that all
 * three share, and each case writes its own view into that folder before making it. The views bind
 * to BenchmarkModel and BenchmarkVillage by name. Run disposes the static Client at its end, so it
 * is meant for one call per process.
 */
using System.Diagnostics;
using System.IO;
using Velmora.Framework;

namespace Velmora.Tests.Benchmarks;

/// <summary>Opening a view, many bound texts, and a long list that changes in one place.</summary>
internal static class BindingBenchmarks
{
    private static readonly Headless Client = new();
    private static readonly Node Canvas = new("canvas");

    public static void Run()
    {
        Canvas.EnterScene(Scenes.Lasting);
        Canvas.Add<GameHelper>().frameworkConfig = new();
        Canvas.Add<Canvas>();
        var folder = Directory.CreateTempSubdirectory("views");
        // Must be set before the first case, because Write puts its files there.
        ViewLibrary.Folder = folder.FullName;
        try
        {
            OpenView();
            ChangeTexts();
            ReplaceRow();
        }
        finally
        {
            Client.Dispose();
            folder.Delete(true);
        }
    }

    // 60 rows of 5 nodes: what the larger windows are made of.
    private static void OpenView()
    {
        var rows = string.Concat(Enumerable.Repeat("""
            <Row gap="8" padding="10" visible="{isOpen}">
              <Label text="{title}" />
              <Label text="{t:key}" />
              <Label text="{village/name}" grow="1" />
              <Label text="Level {village/level}" onClick="{Open(village)}" />
            </Row>
            """, 60));
        // Written before the clock starts, so that the time holds only reading and opening.
        Write("large", $"<Column controller=\"BenchmarkModel\">{rows}</Column>");
        var start = Stopwatch.GetTimestamp();
        // Called by itself first to time the file apart. Both times count from the same start, so
        // the total includes this part. This must stay the first opening of "large", or the number
        // no longer shows a cold start.
        ViewLibrary.Get("large");
        var read = Stopwatch.GetElapsedTime(start);
        Open("large").DestroyNow();
        Measure.Tell("the first opening of a view with 300 nodes", $"{Stopwatch.GetElapsedTime(start).TotalMilliseconds:0.0} ms, {read.TotalMilliseconds:0.0} of them for the file");
        Measure.Tell("the next ones", $"{Measure.Median(static () => TimeOf(static () => Open("large").DestroyNow())):0.0} ms");
        Measure.Run("the same, after some hundred", 200, static times =>
        {
            for (var i = 0; i < times; i++)
                Open("large").DestroyNow();
        });
    }

    private static double TimeOf(Action action)
    {
        var start = Stopwatch.GetTimestamp();
        action();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    private static Node Open(string name)
    {
        var view = ViewLibrary.Make(name, Canvas);
        // The bindings start before the view's first frame.
        Stage.Update();
        return view;
    }

    /// <summary>
    /// The same ten changes are made among 10 and among 1000 texts; similar times mean that the
    /// cost follows the changes and not the size of the list.
    /// </summary>
    private static void ChangeTexts()
    {
        foreach (var count in new[] { 10, 1000 })
        {
            Write("texts", $"<Column controller=\"BenchmarkModel\"><Repeat list=\"{{villages}}\"><Label text=\"{{row/level}}\" /></Repeat></Column>");
            var view = ViewLibrary.Make("texts", Canvas);
            var villages = view.Get<BenchmarkModel>()!.villages;
            villages.AddRange(Enumerable.Range(0, count).Select(static _ => new BenchmarkVillage()));
            Stage.Update();
            // Kept outside the lambda so that it grows over all its calls: each frame writes a
            // level that the village didn't have before, starting from 1 over the initial 0.
            var turn = 0;
            Measure.Run($"a frame in which 10 of {count} bound texts change", 2000, times =>
            {
                for (var i = 0; i < times; i++)
                {
                    turn++;
                    for (var k = 0; k < 10; k++)
                        villages[k].level = turn;
                    Stage.Update();
                    Stage.LateUpdate();
                }
            });
            view.DestroyNow();
        }
    }

    private static void ReplaceRow()
    {
        Write("rows", """
            <Column controller="BenchmarkModel"><Repeat list="{villages}"><Row><Label text="{row/name}" /><Label text="{row/level}" /></Row></Repeat></Column>
            """);
        var view = ViewLibrary.Make("rows", Canvas);
        var villages = view.Get<BenchmarkModel>()!.villages;
        villages.AddRange(Enumerable.Range(0, 500).Select(static _ => new BenchmarkVillage()));
        Stage.Update();
        // Remembers the row nodes to count those that are new afterwards: 1 means that only the
        // replaced row was built again, 500 would mean the whole list.
        var before = view.Children.ToHashSet();
        villages[250] = new();
        Stage.EndFrame();
        Console.WriteLine($"A list of 500 rows in which one element is replaced: {view.Children.Count(row => !before.Contains(row))} new row.");
        Measure.Run("the same, once", 500, times =>
        {
            for (var i = 0; i < times; i++)
            {
                // A new object in each turn, so that there is a real replacement every time.
                villages[250] = new();
                Stage.EndFrame();
            }
        });
        view.DestroyNow();
    }

    /// <summary>
    /// The name comes without its ending. ChangeTexts writes "texts" twice, so the library is
    /// renewed after each write.
    /// </summary>
    private static void Write(string name, string xml)
    {
        File.WriteAllText(Path.Combine(ViewLibrary.Folder, name + ".xml"), xml);
        ViewLibrary.Renew();
    }
}

internal sealed class BenchmarkVillage : ObservableModel
{
    [ObservableValue] public string name { get; set => Set(ref field, value); } = "Oakford";

    [ObservableValue] public int level { get; set => Set(ref field, value); }
}

/// <summary>
/// The views name this class and its members in plain strings, so the compiler won't notice when a
/// rename here breaks them.
/// </summary>
internal sealed class BenchmarkModel : ViewModel
{
    [ObservableValue] public string title { get; set => Set(ref field, value); } = "title";

    [ObservableValue] public bool isOpen { get; set => Set(ref field, value); } = true;

    [ObservableValue] public BenchmarkVillage village { get; set => Set(ref field, value); } = new();

    [ObservableValue] public ObservableList<BenchmarkVillage> villages { get; set => Set(ref field, value); } = [];

    [UICallable] public void Open(BenchmarkVillage which) => title = which.name;
}
