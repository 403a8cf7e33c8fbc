using Velmora.Screens.Kit;

namespace Velmora.Tests.Client;

/// <summary>What a player does with a finger.</summary>
internal static class Hand
{
    /// <summary>Taps a button of the topmost window by the key of the words on it or in its tip, and lets the answer come.</summary>
    /// <param name="which">Of several that are called alike, from 0.</param>
    public static void Tap(this HeadlessClient client, string key, int which = 0)
    {
        var words = Translate.DoTranslate(key);
        var controls = client.Windows.OpenWindows[^1].Node.GetInChildren<Control>().Where(static control => control.IsRunning).ToList();
        var meant = controls.FindAll(control => NameOf(control) == words);
        Assert.True(meant.Count > which, $"There are {meant.Count} buttons \"{words}\" among {string.Join(", ", controls.Select(NameOf).Where(static name => name.Length > 0).Distinct())}.");
        var control = meant[which];
        Assert.True(control.Interactable, $"\"{words}\" is off: {control.Reason}");
        control.Node.GetInParents<ScrollView>()?.Reveal(control.Box);
        client.Run(seconds: 0.5);
        client.Program.Tap(control.Box.WorldRect.Center);
        client.Run(seconds: 1);
    }

    /// <summary>Says yes to the question that is open.</summary>
    public static void Agree(this HeadlessClient client)
    {
        var yes = client.Windows.OpenWindows[^1].Node.GetInChildren<Button>().Last(static button => button is { IsRunning: true, Interactable: true, Kind: ButtonKind.Main or ButtonKind.Red or ButtonKind.Gold });
        client.Program.Tap(yes.Box.WorldRect.Center);
        client.Run(seconds: 1);
    }

    private static string NameOf(Control control) =>
        control is Button { Text.Length: > 0 } button ? button.Text : control.Node.Get<Tip>()?.Text ?? "";
}
