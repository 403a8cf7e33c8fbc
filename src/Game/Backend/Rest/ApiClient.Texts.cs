using System.Collections;
using System.Globalization;
using System.IO;
using System.Text;
using System.Text.RegularExpressions;
using Velmora.Contract;

namespace RestAPI.Client;

// How values become texts of a request.
public sealed partial class ApiClient
{
    private const string Json = "application/json";

    public string ParameterToString(object? value) => value switch
    {
        null => "",
        DateTime or DateTimeOffset => ((IFormattable)value).ToString(Configuration.DateTimeFormat, CultureInfo.InvariantCulture),
        bool flag => flag ? "true" : "false",
        string text => text,
        IEnumerable list => string.Join(",", list.Cast<object?>().Select(ParameterToString)),
        _ => Convert.ToString(value, CultureInfo.InvariantCulture)!,
    };

    /// <param name="collectionFormat">With "multi" each item of a list is a pair of its own.</param>
    /// <param name="name">The name in the address.</param>
    /// <param name="value">A value or a list.</param>
    public IReadOnlyList<KeyValuePair<string, string>> ParameterToKeyValuePairs(string collectionFormat, string name, object? value) =>
        collectionFormat == "multi" && value is ICollection items
            ? [.. items.Cast<object?>().Select(item => KeyValuePair.Create(name, ParameterToString(item)))]
            : [KeyValuePair.Create(name, ParameterToString(value))];

    /// <summary>JSON where it is offered, else the first that is.</summary>
    public static string SelectHeaderContentType(string[] contentTypes) =>
        contentTypes.Length == 0 ? Json : Array.Find(contentTypes, type => IsJsonMime(type.ToLowerInvariant())) ?? contentTypes[0];

    /// <summary>JSON where it is offered, else all that is; null for nothing.</summary>
    public static string? SelectHeaderAccept(string[] accepts) =>
        accepts.Length == 0 ? null : accepts.Contains(Json, StringComparer.OrdinalIgnoreCase) ? Json : string.Join(",", accepts);

    public static bool IsJsonMime(string? mime) => mime is not null && (JsonMime().IsMatch(mime) || mime == "application/json-patch+json");

    /// <summary>Whatever the text holds, in an address it is one value.</summary>
    public static string EscapeString(string input) => Uri.EscapeDataString(input ?? throw new ArgumentNullException(nameof(input)));

    public static string Base64Encode(string text) => Convert.ToBase64String(Encoding.UTF8.GetBytes(text));

    public static FileParameter ParameterToFile(string name, Stream stream)
    {
        using var content = new MemoryStream();
        stream.CopyTo(content);
        return new(name, content.ToArray(), stream is FileStream file ? Path.GetFileName(file.Name) : null);
    }

    /// <summary>The JSON of a body.</summary>
    public static string Serialize(object body)
    {
        try
        {
            return CommandRecord.Serialize(body);
        }
        catch (Exception exception)
        {
            throw new ApiException(500, exception.Message);
        }
    }

    internal static string JoinPairs(IEnumerable<KeyValuePair<string, string>> pairs) =>
        string.Join('&', pairs.Select(static pair => $"{EscapeString(pair.Key)}={EscapeString(pair.Value)}"));

    [GeneratedRegex(@"^(application/json|[^;/ \t]+/[^;/ \t]+[+]json)[ \t]*(;.*)?$", RegexOptions.IgnoreCase | RegexOptions.CultureInvariant)]
    private static partial Regex JsonMime();
}
