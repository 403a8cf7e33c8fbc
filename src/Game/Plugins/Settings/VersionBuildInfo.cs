using System.Globalization;
using System.Text.Json;
using System.Text.RegularExpressions;

namespace PluginFramework.Core.Code;

/// <summary>How the app was built; the fields are named as in its text asset.</summary>
public sealed partial class VersionBuildInfo
{
    public string version = "";
    public int build;
    public string stamp = "";
    public string platform = "";
    public string graphicAPIs = "";
    public string architecture = "";
    public string scriptingBackend = "";

    /// <summary>One to three groups of digits with single dots between them.</summary>
    public static bool CheckVersionFormat(string version) => VersionFormat().IsMatch(version);

    public string VersionString() => string.Create(CultureInfo.InvariantCulture, $"v{version} b{build}");

    public string BuildInfoString() =>
        $"Stamp: {stamp}, Platform: {platform}, Graphic APIs: {graphicAPIs}, Architecture: {architecture}, Scripting Backend: {scriptingBackend}";

    [GeneratedRegex(@"^(\d+\.)?(\d+\.)?(\d+)\z", RegexOptions.ECMAScript)]
    private static partial Regex VersionFormat();
}

public static class BuildInfoService
{
    public const string VersionInfo = "mobileVersionBuildInfo";

    private static readonly JsonSerializerOptions Fields = new() { IncludeFields = true };

    /// <summary>Empty when the app brings no description, or a broken one.</summary>
    public static VersionBuildInfo GetBuildVersionInfo()
    {
        try
        {
            return TextAssets.Find(VersionInfo) is { } text ? JsonSerializer.Deserialize<VersionBuildInfo>(text, Fields) ?? new() : new();
        }
        catch (JsonException)
        {
            return new();
        }
    }
}
