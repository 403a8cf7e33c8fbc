using System.Globalization;
using System.Net;
using System.Net.Http;
using System.Runtime.CompilerServices;

namespace Velmora.Tests;

internal static class Surroundings
{
    /// <summary>What makes the tools that tests start speak another language than the machine.</summary>
    private static readonly string[] ToolLanguages = ["DOTNET_CLI_UI_LANGUAGE", "TESTINGPLATFORM_UI_LANGUAGE", "VSLANG", "PreferredUILang"];

    /// <summary>Tests read English texts and write numbers for the wire, whatever the machine speaks. Those about another language choose it.</summary>
    [ModuleInitializer]
    internal static void SpeakNoLanguage()
    {
        CultureInfo.DefaultThreadCurrentCulture = CultureInfo.DefaultThreadCurrentUICulture = CultureInfo.InvariantCulture;
        foreach (var name in ToolLanguages)
            Environment.SetEnvironmentVariable(name, null);
    }

    /// <summary>The worlds of tests are on this machine, and a proxy of the system would not find them.</summary>
    [ModuleInitializer]
    internal static void AskNoProxy() => HttpClient.DefaultProxy = new WebProxy();
}
