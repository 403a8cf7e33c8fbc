using System.Text.Json;
using System.Text.Json.Serialization;
using Velmora.LocalWorld.Data;

namespace Velmora.LocalWorld.Server;

/// <summary>What goes back to the client.</summary>
internal sealed record Answer(int Status, byte[] Body, string Type = "application/json; charset=UTF-8")
{
    private static readonly JsonSerializerOptions WithoutGaps = new() { DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingNull };

    public string? Nonce { get; init; }

    /// <summary>Where an order was carried out that had named its village.</summary>
    public int? Village { get; init; }

    /// <summary>A new session cookie.</summary>
    public string? Cookie { get; init; }

    public static Answer Json(object? value) => new(200, value is null ? "{}"u8.ToArray() : JsonSerializer.SerializeToUtf8Bytes(value));

    /// <summary>A refusal with a sentence that the client can show.</summary>
    public static Answer Error(int status, string message, IReadOnlyDictionary<string, string>? details = null) =>
        new(status, JsonSerializer.SerializeToUtf8Bytes(new { error = NameOf(status), message = Sentences.Translate(message), details }, WithoutGaps));

    private static string NameOf(int status) => status switch
    {
        400 => "refused",
        401 or 403 => "notLoggedIn",
        404 => "unknown",
        413 => "tooLarge",
        463 => "banned",
        470 => "clientTooOld",
        _ => "error",
    };
}
