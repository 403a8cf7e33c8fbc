/*
 * Converts between a DateTime and the text of its day; writing drops the time, and reading gives
 * midnight of unspecified kind.
 */
using System.Globalization;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace RestAPI.Client;

/// <summary>Dates without a time.</summary>
public sealed class OpenAPIDateConverter : JsonConverter<DateTime>
{
    private const string Format = "yyyy-MM-dd";

    /// <summary>
    /// A JSON null or a text of another shape fails to parse and ends in the JsonException.
    /// </summary>
    public override DateTime Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options) =>
        DateTime.TryParseExact(reader.GetString(), Format, CultureInfo.InvariantCulture, DateTimeStyles.None, out var date)
            ? date
            : throw new JsonException($"A date reads {Format}.");

    public override void Write(Utf8JsonWriter writer, DateTime value, JsonSerializerOptions options) =>
        writer.WriteStringValue(value.ToString(Format, CultureInfo.InvariantCulture));
}
