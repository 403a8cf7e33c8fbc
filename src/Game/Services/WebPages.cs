/*
 * Builds its addresses on one site constant: the fixed pages are compile-time constants, while the
 * two that depend on a world go through ForWorld.
 */
namespace DODezade.Services;

/// <summary>Pages of the game's web site that the client opens in the browser.</summary>
public static class WebPages
{
    private const string Site = "https://www.velmora.example";

    public const string Answers = $"{Site}/answers/index.php";
    public const string GameRules = $"{Site}/rules";
    public const string Terms = $"{Site}/terms";
    public const string Privacy = $"{Site}/privacy";
    public const string Store = $"{Site}/download";

    public static string Registration(string worldId) => ForWorld(worldId, "register");

    public static string ForgottenPassword(string worldId) => ForWorld(worldId, "forgotpassword");

    /// <summary>
    /// Escaping keeps characters such as &amp; or # in the id from cutting the parameter short: "a
    /// b" with "register" ends in server=a%20b#register.
    /// </summary>
    private static string ForWorld(string worldId, string part) => $"{Site}/international?server={Uri.EscapeDataString(worldId)}#{part}";
}
