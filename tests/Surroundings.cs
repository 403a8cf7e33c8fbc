using System.Globalization;
using System.Runtime.CompilerServices;

namespace Velmora.Tests;

internal static class Surroundings
{
    /// <summary>Tests read English texts, whatever language the machine speaks.</summary>
    [ModuleInitializer]
    internal static void SpeakEnglish() => CultureInfo.DefaultThreadCurrentUICulture = CultureInfo.GetCultureInfo("en-US");
}
