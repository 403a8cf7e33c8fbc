using System.IO;
using System.Reflection;
using System.Xml.Linq;
using Velmora.Framework;
using Velmora.Screens.Texts;

namespace Velmora.Tests.Client.Views;

/// <summary>Opens every view file of the project with something in it, and reads the log.</summary>
public sealed class EveryViewTests : IDisposable
{
    /// <summary>How the lines begin that tell of a view that does not fit its view models.</summary>
    private static readonly string[] BindingFaults = ["Databinding failed for ", "Component not found", "The property ", "Error in ", "Tried to execute "];

    private readonly Headless client = new();
    private readonly Node canvas = new("canvas");
    private readonly List<string> faults = [];

    public EveryViewTests()
    {
        // Views find classes by name, in what is loaded.
        Assert.NotNull(Assembly.Load("Velmora.Screens"));
        GameTextFilters.Add();
        Log.Written += Note;
        canvas.EnterScene(Scenes.Lasting);
        canvas.Add<GameHelper>().frameworkConfig = new();
        canvas.Add<Canvas>();
    }

    public void Dispose()
    {
        Log.Written -= Note;
        client.Dispose();
    }

    [Fact]
    public void Every_view_file_fits_its_view_models()
    {
        var wrong = new List<string>();
        foreach (var name in ViewLibrary.Names)
        {
            faults.Clear();
            try
            {
                Open(name);
            }
            catch (ViewException exception)
            {
                faults.Add(exception.Message);
            }

            wrong.AddRange(faults.Distinct().Select(fault => $"{name}: {fault}"));
        }

        Assert.True(wrong.Count == 0, string.Join(Environment.NewLine, wrong));
    }

    private void Open(string name)
    {
        var around = new Node("around", canvas);
        foreach (var model in ModelsAround(name))
            around.Add(model);
        var view = ViewLibrary.Make(name, around);
        // A path that leads nowhere is reported at the third try; what a flag hides is seen in the second round.
        foreach (var flag in new[] { false, true })
        {
            foreach (var model in around.GetInChildren<ViewModel>(includeInactive: true))
                SampleValues.Fill(model, flag);
            for (var i = 0; i < 3; i++)
            {
                view.SetActive(false);
                view.SetActive(true);
                client.Run(0.05);
            }
        }

        around.DestroyNow();
    }

    /// <summary>A view that is only used inside others says which view models it finds there.</summary>
    private static IEnumerable<Type> ModelsAround(string name)
    {
        var names = XDocument.Load(Path.Combine(ViewLibrary.Folder, name + ".xml")).Root!.Attribute("within")?.Value.Split(' ') ?? [];
        return names.Select(ComponentTypes.GetAny)
            .Select(static type => type.IsAbstract ? type.Assembly.GetTypes().First(made => !made.IsAbstract && type.IsAssignableFrom(made)) : type);
    }

    private void Note(LogEntry entry)
    {
        // The views stand alone here: there is no game whose services they could ask.
        if (entry.Text.Contains("no service registry is alive", StringComparison.Ordinal))
            return;
        if (Array.Exists(BindingFaults, start => entry.Text.StartsWith(start, StringComparison.Ordinal) || entry.Where?.StartsWith(start, StringComparison.Ordinal) == true))
            faults.Add($"{entry.Where}: {entry.Text}");
    }
}
