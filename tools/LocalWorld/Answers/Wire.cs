using System.Net;

namespace Velmora.LocalWorld.Answers;

internal static class Wire
{
    /// <summary>Names travel with their special letters encoded, as clients expect them.</summary>
    public static string Encode(string name) => WebUtility.HtmlEncode(name);
}
