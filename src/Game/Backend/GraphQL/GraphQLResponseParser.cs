/*
 * Reads the answer's bytes in one pass with a Utf8JsonReader and keeps each requested value as
 * text. Read walks the root's members, takes values from data and errors from errors, and skips
 * the rest. NextMember stops on a member's value, and whatever handles that value must leave the
 * reader on its last token, or the next call would misread. ExtractServerData goes down from the
 * alias to the object's own value through Member.
 */
using System.Text;
using System.Text.Json;
using RADadedudev.Backend.GraphQL.LogsHandling;

namespace RADadedudev.GraphQL.BackendCommunication;

/// <summary>The errors of an answer, and for each alias in it the text of its object's value; null where there is none.</summary>
internal sealed record GraphQLAnswer(IReadOnlyDictionary<string, string?> Values, IReadOnlyList<GraphQLServerError> Errors);

/// <summary>Cuts an answer into the values of its objects without building any of them.</summary>
internal static class GraphQLResponseParser
{
    /// <exception cref="JsonException">The answer is no JSON object, or ends too early.</exception>
    public static GraphQLAnswer Read(byte[] body, IReadOnlyDictionary<string, CacheService.ObjectRequestInfo> requestedAliases)
    {
        // Utf8JsonReader does not accept a byte order mark, which is three bytes in UTF-8. Its
        // positions count from after the mark, so later slices of body add start again.
        var start = body.AsSpan().StartsWith("\uFEFF"u8) ? 3 : 0;
        var reader = new Utf8JsonReader(body.AsSpan(start));
        var values = new Dictionary<string, string?>();
        var errors = new List<GraphQLServerError>();
        if (!reader.Read() || reader.TokenType != JsonTokenType.StartObject)
            throw new JsonException("The answer is no object.");
        while (NextMember(ref reader, out var name))
        {
            if (name == "data" && reader.TokenType == JsonTokenType.StartObject)
            {
                while (NextMember(ref reader, out var alias))
                {
                    // Cut before the lookup, because the reader has to pass an unknown alias as
                    // well. A repeated alias overwrites the earlier value.
                    var value = body.AsSpan(start)[SkipValue(ref reader)];
                    if (requestedAliases.TryGetValue(alias, out var info))
                        values[alias] = ExtractServerData((IGraphQLFetchable)info.currentObject, value);
                }
            }
            else if (name == "errors" && reader.TokenType == JsonTokenType.StartArray)
            {
                while (reader.Read() && reader.TokenType != JsonTokenType.EndArray)
                    errors.Add(ReadError(ref reader));
            }
            else
                reader.Skip();
        }
        // The loop ends at the root's closing brace, so text behind it has not been parsed and
        // does not spoil the values.
        LogWhatFollows(body.AsSpan(start + (int)reader.BytesConsumed));
        return new(values, errors);
    }

    /// <summary>The text of the object's own value, found below the root's by its names; null when there is none.</summary>
    private static string? ExtractServerData(IGraphQLFetchable fetchable, ReadOnlySpan<byte> value)
    {
        if (fetchable.NestedDepth > 0)
        {
            // With the names a and b, {"a":{"b":5}} gives 5. A missing step yields an empty span,
            // which Member passes on until it becomes null below.
            foreach (var name in fetchable.GetNamesInNestedResponse() ?? [])
                value = Member(value, name);
        }
        return value.IsEmpty || value.SequenceEqual("null"u8) ? null : Encoding.UTF8.GetString(value);
    }

    private static ReadOnlySpan<byte> Member(ReadOnlySpan<byte> value, string wanted)
    {
        if (value.IsEmpty || value[0] != '{')
            return default;
        var reader = new Utf8JsonReader(value);
        reader.Read();
        while (reader.Read() && reader.TokenType == JsonTokenType.PropertyName)
        {
            // Compared before the next Read, which moves from the name to its value.
            var isWanted = reader.ValueTextEquals(wanted);
            reader.Read();
            var range = SkipValue(ref reader);
            if (isWanted)
                return value[range];
        }
        return default;
    }

    private static bool NextMember(ref Utf8JsonReader reader, out string name)
    {
        // At the closing brace this gives false and an empty name; input that breaks off makes
        // Read throw a JsonException.
        reader.Read();
        name = reader.TokenType == JsonTokenType.PropertyName ? reader.GetString()! : "";
        return reader.TokenType == JsonTokenType.PropertyName && reader.Read();
    }

    private static Range SkipValue(ref Utf8JsonReader reader)
    {
        // Taken before Skip, which moves on to the closing token of an object or array. In
        // {"a":12} the value's range is 5..7.
        var from = (int)reader.TokenStartIndex;
        reader.Skip();
        return from..(int)reader.BytesConsumed;
    }

    private static GraphQLServerError ReadError(ref Utf8JsonReader reader)
    {
        using var error = JsonDocument.ParseValue(ref reader);
        if (error.RootElement.ValueKind != JsonValueKind.Object)
            return new(error.RootElement.ToString());
        var message = error.RootElement.TryGetProperty("message", out var text) ? text.ToString() : "";
        // A missing or empty path becomes null, which Distribute counts as belonging to no alias;
        // list indexes in a path become text.
        var path = error.RootElement.TryGetProperty("path", out var names) && names.ValueKind == JsonValueKind.Array && names.GetArrayLength() > 0
            ? names.EnumerateArray().Select(static name => name.ToString()).ToArray()
            : null;
        return new(message, path);
    }

    private static void LogWhatFollows(ReadOnlySpan<byte> rest)
    {
        rest = rest.Trim(" \r\n\t"u8);
        if (!rest.IsEmpty)
            LogsBroadcast.Instance.RegisterLog($"Response contains PHP Warnings: {Encoding.UTF8.GetString(rest[..Math.Min(rest.Length, 200)])}");
    }
}
