using Velmora.Screens.Kit;

namespace Velmora.Tests.Client;

/// <summary>What a player does with a finger.</summary>
internal static class Hand
{
    /// <summary>Taps a button or a row of the topmost window by the words on it or in its tip, and lets the answer come.</summary>
    /// <param name="key">That of the words, or they themselves: some change with an amount.</param>
    /// <param name="which">Of several that are called alike, from 0.</param>
    public static void Tap(this HeadlessClient client, string key, int which = 0)
    {
        var words = Translate.Has(key) ? Translate.DoTranslate(key) : key;
        var controls = client.Shown<Control>().ToList();
        var meant = controls.FindAll(control => NameOf(control) == words);
        Assert.True(meant.Count > which, $"There are {meant.Count} buttons \"{words}\" among {string.Join(", ", controls.Select(NameOf).Where(static name => name.Length > 0).Distinct())}.");
        client.Tap(meant[which]);
    }

    /// <summary>Taps one that has no words, or some that nobody knows beforehand.</summary>
    public static void Tap(this HeadlessClient client, Control control)
    {
        Assert.True(control.Interactable, $"\"{NameOf(control)}\" is off: {control.Reason}");
        client.Reveal(control.Box);
        client.Program.Tap(control.Box.WorldRect.Center);
        client.Run(seconds: 1);
    }

    /// <summary>Ticks the box, or turns the switch, that stands beside these words.</summary>
    public static void Tick(this HeadlessClient client, string words)
    {
        Toggle? toggle = null;
        for (var node = client.Program.Find(words).Node; toggle is null; node = node.Parent!)
            toggle = node.GetInChildren<Toggle>().FirstOrDefault(static toggle => toggle.IsRunning);
        client.Tap(toggle);
    }

    /// <summary>Writes into a field of the topmost window, counted from 0, in place of what is there.</summary>
    public static void Write(this HeadlessClient client, int field, string text)
    {
        var input = client.Shown<Input>().ElementAt(field);
        client.Reveal(input.Field.Sibling<Box>());
        client.Program.Tap(input.Field.Sibling<Box>().WorldRect.Center);
        client.Program.Press(Key.A, Modifiers.Control);
        foreach (var letter in text)
            client.Program.Type($"{letter}");
        client.Run(seconds: 0.5);
    }

    /// <summary>In an open search: takes who or what is called so.</summary>
    public static void Search(this HeadlessClient client, string name)
    {
        client.Write(0, name);
        client.Run(seconds: 2);
        client.Program.TapText(name);
        client.Agree();
    }

    /// <summary>All of a kind that the topmost window shows, from top to bottom.</summary>
    public static IEnumerable<T> Shown<T>(this HeadlessClient client) where T : Behaviour =>
        client.Windows.OpenWindows[^1].Node.GetInChildren<T>().Where(static thing => thing.IsRunning);

    /// <summary>Says yes to the question that is open.</summary>
    public static void Agree(this HeadlessClient client)
    {
        var yes = client.Shown<Button>().Last(static button => button is { Interactable: true, Kind: ButtonKind.Main or ButtonKind.Red or ButtonKind.Gold });
        client.Program.Tap(yes.Box.WorldRect.Center);
        client.Run(seconds: 1);
    }

    private static void Reveal(this HeadlessClient client, Box box)
    {
        box.Node.GetInParents<ScrollView>()?.Reveal(box);
        client.Run(seconds: 0.5);
    }

    public static string NameOf(Control control) => control switch
    {
        Button { Text.Length: > 0 } button => button.Text,
        Segment { Text.Length: > 0 } segment => segment.Text,
        ListRow or TextButton => control.Node.GetInChildren<Label>().FirstOrDefault()?.Text ?? "",
        _ => control.Node.Get<Tip>()?.Text ?? "",
    };
}
