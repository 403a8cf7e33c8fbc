/*
 * Supplies the observable models and the writable component that binding tests connect to each
 * other. Setters that go through Set are the ones that can announce a change, while Village.Plain
 * and the members of NoteDTO change without a word. WindowModel holds single values, lists and a
 * dictionary to bind to, and its callable methods take a Village from outside. Display is the
 * receiving end, where a test reads what arrived and how often.
 */
using System.Numerics;
using RADadedudev;
using Velmora.Engine;

namespace Velmora.Tests.Framework.Binding;

public enum Weather
{
    Dry,
    Wet,
}

public class Village : ObservableModel
{
    [ObservableValue] public string name { get; set => Set(ref field, value); } = "";

    [ObservableValue] public int level { get; set => Set(ref field, value); }

    [ObservableValue] public Weather weather { get; set => Set(ref field, value); }

    /// <summary>
    /// A plain field has no setter that could announce a write, so a reader learns of a new value
    /// only by looking again.
    /// </summary>
    public int Plain;

    /// <summary>
    /// Throws InvalidCastException for an object of another class. Level 3 is large and level 2 is
    /// not, the exact opposite of WindowModel.IsSmall.
    /// </summary>
    [UICallable] public bool IsLarge(object other) => ((Village)other).level > 2;
}

/// <summary>A record as answers bring it: all its properties can be read, and none tells of its changes.</summary>
public sealed class NoteDTO
{
    public int? Stored { get; set; }

    /// <summary>
    /// Reading this throws until Stored has a value; after the first Take it gives 1, since null
    /// counts as 0 there.
    /// </summary>
    public int Amount => Stored ?? throw new InvalidOperationException("not there yet");

    [UICallable] public void Take() => Stored = (Stored ?? 0) + 1;
}

public sealed class WindowModel : ViewModel
{
    [ObservableValue] public NoteDTO note { get; set => Set(ref field, value); } = new();

    [ObservableValue] public ObservableList<NoteDTO> notes { get; } = [];

    [ObservableValue] public Village? village { get; set => Set(ref field, value); }

    [ObservableValue] public ObservableList<Village> villages { get; set => Set(ref field, value); } = [];

    /// <summary>Some villages by what they have in common.</summary>
    [ObservableValue] public ObservableList<ObservableList<Village>> groups { get; } = [];

    [ObservableValue] public ObservableList<int> numbers { get; set => Set(ref field, value); } = [];

    [ObservableValue] public ObservableDictionary<Weather, string> byWeather { get; set => Set(ref field, value); } = new();

    [ObservableValue] public int chosen { get; set => Set(ref field, value); }

    /// <summary>Keeps one more than it is given, up to 20.</summary>
    [ObservableValue] public int stepsAbove { get; set => Set(ref field, Math.Min(value + 1, 20)); }

    [ObservableValue] public bool open { get; set => Set(ref field, value); }

    [ObservableValue] public string title { get; set => Set(ref field, value); } = "";

    [ObservableValue] public double amount { get; set => Set(ref field, value); }

    public List<object?> Calls { get; } = [];

    [UICallable] public void Open(Village which) => Calls.Add(which);

    [UICallable] public bool IsSmall(Village which) => which.level < 3;
}

/// <summary>Something that shows values and counts how often it was written.</summary>
public sealed class Display : Behaviour
{
    public int Writes { get; private set; }

    public event Action<string>? TextChanged;

    [Stored]
    public string Text
    {
        get;
        set
        {
            field = value;
            // Counts equal values too. The initial empty text goes straight to the backing field,
            // so the count starts at 0.
            Writes++;
        }
    } = "";

    [Stored] public int Number { get; set; } = -1;

    [Stored] public bool Flag { get; set; }

    [Stored] public Weather Weather { get; set; }

    [Stored] public Vector2 Place { get; set; }

    [Stored] public Vector3 Size { get; set; }

    /// <summary>
    /// Text is set before the event, so a handler already reads the new value. Assigning Text
    /// directly raises no event.
    /// </summary>
    public void Type(string text)
    {
        Text = text;
        TextChanged?.Invoke(text);
    }
}
