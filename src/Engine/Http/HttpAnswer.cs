using System.Text;

namespace Velmora.Engine;

/// <summary>What the server said, whatever the status.</summary>
public sealed class HttpAnswer(int status, IReadOnlyDictionary<string, List<string>> headers, byte[] body)
{
    private string? text;

    public int Status { get; } = status;

    /// <summary>All values of each header, by its name in lower case; the case of a look-up does not matter.</summary>
    public IReadOnlyDictionary<string, List<string>> Headers { get; } = headers;

    public byte[] Body { get; } = body;

    /// <summary>Without the mark that some servers put before it.</summary>
    public string Text => text ??= Encoding.UTF8.GetString(Body.AsSpan().StartsWith(Encoding.UTF8.Preamble) ? Body.AsSpan(Encoding.UTF8.Preamble.Length) : Body);

    /// <summary>2xx, and 304: what the caller has is still good.</summary>
    public bool IsSuccess => Status is (>= 200 and < 300) or 304;

    public string? FirstHeader(string name) => Headers.TryGetValue(name, out var values) && values.Count > 0 ? values[0] : null;
}
