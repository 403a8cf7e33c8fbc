/*
 * Loads each file of the commands folder with the Microsoft.OpenApi reader and fails on errors and
 * warnings alike. The faults of all files are gathered first, so that one run shows them together,
 * cut to the first 20.
 */
using System.IO;
using System.Runtime.CompilerServices;
using Microsoft.OpenApi;
using Microsoft.OpenApi.Reader;

namespace Velmora.Tests.Contract;

public sealed class OpenApiTests
{
    [Fact]
    public async System.Threading.Tasks.Task Commands_are_described_as_other_tools_expect_it()
    {
        var settings = new OpenApiReaderSettings();
        settings.AddYamlReader();
        List<string> faults = [];
        foreach (var file in Directory.GetFiles(Path.Combine(Folder(), "commands")))
        {
            var result = await OpenApiDocument.LoadAsync(file, settings, TestContext.Current.CancellationToken);
            faults.AddRange(result.Diagnostic!.Errors.Concat(result.Diagnostic.Warnings).Select(fault => $"{Path.GetFileName(file)}: {fault.Message} ({fault.Pointer})"));
        }

        Assert.True(faults.Count == 0, string.Join("\n", faults.Take(20)));
    }

    /// <summary>
    /// The compiler fills in the path of this source file, which makes the folder independent of
    /// the working directory.
    /// </summary>
    private static string Folder([CallerFilePath] string here = "") => Path.Combine(Path.GetDirectoryName(here)!, "../../src/Contract");
}
