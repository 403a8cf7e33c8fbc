using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Server;

/// <summary>The way in and out: name and password give a one-time code, the code a session cookie.</summary>
internal sealed class Gate(GameWorld world, string password)
{
    public Sessions Sessions { get; } = new(world);

    /// <summary>The answer to a request about logging in; none when it is about something else.</summary>
    public Answer? Handle(Request request) => (request.Method, request.Path) switch
    {
        ("POST", "api/auth/login") => Login(request),
        ("POST", "api/auth") => Enter(request),
        ("GET", "api/auth/refresh") => Refresh(request),
        ("POST", "api/auth/logout") => Logout(request),
        _ => null,
    };

    /// <summary>The one of the world's languages that is nearest to a player's.</summary>
    public static string LanguageOf(string? code) => code?.StartsWith("de", StringComparison.Ordinal) == true ? "de" : "en";

    /// <summary>From here on this thread writes answers in it.</summary>
    public static void Speak(string? code) => CultureInfo.CurrentUICulture = CultureInfo.GetCultureInfo(LanguageOf(code));

    public bool IsPassword(string text) =>
        CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(text), Encoding.UTF8.GetBytes(password));

    private Answer Login(Request request)
    {
        using var body = JsonDocument.Parse(request.Body);
        var player = world.State.Players[0];
        var isPlayer = string.Equals(Text(body, "name").Trim(), player.Name, StringComparison.OrdinalIgnoreCase);
        if (!IsPassword(Text(body, "password")) || !isPlayer)
            return Answer.Error(400, "The name or the password is wrong.");

        world.State.Language = LanguageOf(Text(body, "language"));
        var code = Sessions.NewCode(player);
        return Answer.Json(new { nonce = code, code });
    }

    private Answer Enter(Request request) => Sessions.Enter(request.Query("code")) is { } cookie
        ? Answer.Json(new { redirectTo = "", token = cookie }) with { Cookie = cookie }
        : Answer.Error(400, "This login code is used up or too old. Please log in again.");

    private Answer Refresh(Request request) => Sessions.Renew(request.Cookie) is { } cookie
        ? Answer.Json(new { token = cookie }) with { Cookie = cookie }
        : Answer.Error(401, "Your session has ended. Please log in again.");

    private Answer Logout(Request request)
    {
        Sessions.End(request.Cookie);
        return Answer.Json(new { redirectTo = "" });
    }

    private static string Text(JsonDocument body, string name) =>
        body.RootElement.ValueKind == JsonValueKind.Object && body.RootElement.TryGetProperty(name, out var value) && value.ValueKind == JsonValueKind.String
            ? value.GetString()!
            : "";
}
