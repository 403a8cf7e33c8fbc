using System.Globalization;
using System.Runtime.CompilerServices;

namespace Velmora.Tests;

internal static class Surroundings
{
    /// <summary>Tests read English texts and write numbers for the wire, whatever the machine speaks. Those about another language choose it.</summary>
    [ModuleInitializer]
    internal static void SpeakNoLanguage() =>
        CultureInfo.DefaultThreadCurrentCulture = CultureInfo.DefaultThreadCurrentUICulture = CultureInfo.InvariantCulture;
}
