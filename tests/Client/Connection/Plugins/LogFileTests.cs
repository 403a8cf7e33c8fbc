/*
 * Two crash reports open at the same time in one folder must write to separate files, and each new
 * run must keep the file of the run before under a name with ".before".
 */
using System.IO;
using Velmora.Game.Plugins;

namespace Velmora.Tests.Client.Plugins;

public sealed class LogFileTests
{
    [Fact]
    public void Each_of_two_windows_has_a_log_and_keeps_that_of_its_run_before()
    {
        var folder = Directory.CreateTempSubdirectory("velmora-").FullName;
        try
        {
            OutsideServices.Folder = folder;
            // Each round is one run of the program with two windows. Both logs are closed at the
            // end of the round, so Tuesday's windows can take the same names again and move
            // Monday's files aside.
            foreach (var day in new[] { "Monday", "Tuesday" })
            {
                using var first = new LocalCrashReports();
                using var second = new LocalCrashReports();
                first.Log($"{day}, first");
                second.Log($"{day}, second");
                first.Log("more");
            }

            Assert.Equal(["client-2.before.log", "client-2.log", "client.before.log", "client.log"], Directory.GetFiles(folder).Select(Path.GetFileName).Order(StringComparer.Ordinal));
            foreach (var (name, expected) in new[] { ("client.before", "Monday, first"), ("client-2.before", "Monday, second"), ("client", "Tuesday, first"), ("client-2", "Tuesday, second") })
                Assert.Contains(expected, File.ReadAllText(Path.Combine(folder, name + ".log")), StringComparison.Ordinal);
        }
        finally
        {
            // The folder is static and would otherwise still point other tests to a deleted
            // directory.
            OutsideServices.Folder = null;
            Directory.Delete(folder, recursive: true);
        }
    }
}
