using Velmora.Screens.Kit;

namespace Velmora.Tests.Client;

/// <summary>What a player reads, with the numbers that are no texts of their own.</summary>
internal static class Reading
{
    /// <summary>The topmost window says all this, one after the other.</summary>
    public static void Reads(this HeadlessClient client, params string[] inARow)
    {
        var page = client.Windows.OpenWindows[^1].Node.Says().ToList();
        Assert.True(
            Enumerable.Range(0, page.Count).Any(from => page.Skip(from).Take(inARow.Length).SequenceEqual(inARow)),
            $"\"{string.Join(" | ", inARow)}\" is not what it says: {string.Join(" | ", page)}");
    }

    /// <summary>All of a page, from top to bottom. A number comes after its sign: "wood 750".</summary>
    public static IEnumerable<string> Says(this Node node) => node.GetInChildren<Graphic>().Where(static graphic => graphic.IsRunning).Select(static graphic => graphic switch
    {
        Label label => Say(label),
        Amount amount => $"{amount.Type} {amount.Pattern.Replace("#", Amount.Write(amount.Value), StringComparison.Ordinal)}".Trim(),
        TroopNumber number => $"{number.Value}",
        Price price => $"gold {price.Amount}",
        LevelBadge level => level.Text,
        _ => "",
    }).Where(static text => text.Length > 0);

    private static string Say(Label label) =>
        string.Concat((label.IsMarkup ? Markup.Parse(label.Text) : Markup.Plain(label.Text)).Select(static run => run.Text)).Replace("\u2060", "").Replace("\u2066", "").Replace("\u2069", "");
}
