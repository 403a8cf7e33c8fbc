namespace Velmora.Game.Plugins;

/// <summary>Tokens, receipts and signatures as they may be shown and logged: enough to tell two of them apart, useless to anybody else.</summary>
public static class Secret
{
    private const int ShownLetters = 4;
    private const int LeastLength = 16;

    public static string Shorten(string? text) =>
        string.IsNullOrEmpty(text) ? "" : $"…{(text.Length < LeastLength ? "" : text[^ShownLetters..])} ({text.Length} characters)";
}
