using System.Net.Http;
using System.Text.Json;
using Velmora.LocalWorld;

namespace Velmora.Tests.World;

/// <summary>Somebody who talks to a world as clients do, over real HTTP.</summary>
internal sealed class Visitor : IDisposable
{
    private readonly HttpClient http = new(new SocketsHttpHandler { UseCookies = false });
    private readonly WorldServer world;

    public Visitor(WorldServer world)
    {
        this.world = world;
        http.BaseAddress = world.Address;
    }

    public string Cookie { get; set; } = "";

    /// <summary>That his orders say they are meant for. Without one they mean the player's current village.</summary>
    public int? Village { get; set; }

    public static Visitor LoggedIn(WorldServer world)
    {
        var visitor = new Visitor(world);
        visitor.Login(world.Password);
        return visitor;
    }

    public Reply Login(string password)
    {
        var login = Send("POST", "api/auth/login", new { name = world.PlayerName, password });
        if (login.Status != 200)
            return login;

        var code = login.Json.GetProperty("code").GetString();
        var entered = Send("POST", $"api/auth?redirect=false&code={code}&response_type=token");
        Cookie = entered.NewCookie ?? "";
        return entered;
    }

    /// <param name="number">The command's own number, which its repeats keep.</param>
    public Reply Post(string path, object? body = null, string? nonce = null, string? number = null) => Send("POST", "api/" + path, body, nonce, number);

    public Reply Put(string path, object? body = null) => Send("PUT", "api/" + path, body);

    /// <summary>The object that a query asks for, such as "ownPlayer { name }".</summary>
    public JsonElement Ask(string query)
    {
        var reply = Query($"{{ asked: {query} }}");
        return reply.Json.TryGetProperty("errors", out var errors) ? throw new InvalidOperationException(errors.ToString()) : reply.Json.GetProperty("data").GetProperty("asked");
    }

    public Reply Query(string text) => Send("POST", "api/", new { query = text });

    public Reply Send(string method, string path, object? body = null, string? nonce = null, string? number = null) =>
        SendText(method, path, body is null ? "" : JsonSerializer.Serialize(body), nonce, number);

    public Reply SendText(string method, string path, string body, string? nonce = null, string? number = null)
    {
        using var request = new HttpRequestMessage(new HttpMethod(method), path) { Content = new StringContent(body) };
        request.Headers.Add("Cookie", "JWT=" + Cookie);
        if (nonce is not null)
            request.Headers.Add("X-nonce", nonce);
        if (number is not null)
            request.Headers.Add("X-command", number);
        if (Village is { } village)
            request.Headers.Add("X-village", $"{village}");
        using var response = http.Send(request);
        using var stream = response.Content.ReadAsStream();
        using var answer = new System.IO.MemoryStream();
        stream.CopyTo(answer);
        return new Reply(
            (int)response.StatusCode, answer.ToArray(), Header("x-nonce"), Header("Set-Cookie")?.Split(';')[0].Replace("JWT=", ""));

        string? Header(string name) => response.Headers.TryGetValues(name, out var values) ? values.First() : null;
    }

    public void Dispose() => http.Dispose();
}

internal sealed record Reply(int Status, byte[] Body, string? Nonce, string? NewCookie)
{
    public JsonElement Json => JsonDocument.Parse(Body).RootElement;

    /// <summary>The sentence of a refusal.</summary>
    public string Message => Json.GetProperty("message").GetString()!;
}
