/*
 * Checks how the command line of Velmora.Desktop is read: which arguments Options.Parse refuses
 * and in which words, whether it takes the option names found in Options.Usage, and whether
 * CheckPlaces refuses a path that can't be written to. These tests call Options in their own
 * process. The last one starts the built program through a shell instead, because it needs a real
 * error output that takes nothing and a real exit code.
 */
using System.Diagnostics;
using System.Globalization;
using System.IO;

namespace Velmora.Tests.Client.Session;

public sealed class OptionsTests
{
    [Theory]
    [InlineData("There is no option --wrong.", "--wrong")]
    [InlineData("There is no option Velmora.", "Velmora", "x")]
    [InlineData("--data needs a value.", "--data")]
    [InlineData("--data needs a value.", "--data", "")]
    [InlineData("\"1,5\" is no number of seconds.", "--seconds", "1,5")]
    [InlineData("\"low\" is no height between 400 and 2000.", "--height", "low")]
    [InlineData("There is no language \"xx\".", "--language", "xx")]
    public void What_makes_no_sense_is_said_by_its_name(string said, params string[] arguments) =>
        Assert.Equal(said, Assert.Throws<FormatException>(() => Options.Parse(arguments)).Message);

    [Fact]
    public void Whatever_the_usage_names_is_understood()
    {
        // A name that the usage has and this table lacks is given "x" below, so an option that is
        // strict about its value needs an entry here.
        var values = new Dictionary<string, string> { ["--build"] = "develop", ["--language"] = "en-XA", ["--seconds"] = "1.5", ["--height"] = "1340", ["--worlds"] = "https://play.test/worlds", ["--settings"] = "http://play.test/" };
        // Splitting at '[' as well frees a name from its bracket: "[--data" yields "--data".
        var names = Options.Usage.Split([' ', '\n', '['], StringSplitOptions.RemoveEmptyEntries).Where(static word => word.StartsWith("--", StringComparison.Ordinal)).Distinct();
        var options = Options.Parse([.. names.SelectMany(name => new[] { name, values.GetValueOrDefault(name, "x") })]);
        Assert.Equal(("1.5", 1340, "x"), (options.Seconds.ToString(CultureInfo.InvariantCulture), options.Height, options.Data));
    }

    [Theory]
    [InlineData("--out")]
    [InlineData("--gallery")]
    public void Pictures_without_a_place_are_refused_before_they_are_drawn(string option)
    {
        // A file can't hold a folder, so a path below it can't be made by anybody. Parse takes
        // that path, only CheckPlaces refuses it.
        var file = Path.GetTempFileName();
        var options = Options.Parse([option, Path.Combine(file, "below")]);
        Assert.StartsWith("Nothing can be saved there: ", Assert.Throws<FormatException>(options.CheckPlaces).Message, StringComparison.Ordinal);
        File.Delete(file);
    }

    /// <summary>The terminal that it was started in is closed by now, or the disk behind a file in its place is full.</summary>
    [Theory]
    [InlineData("2>&-")]
    [InlineData("2>/dev/full")]
    public void An_error_output_that_takes_nothing_ends_no_program(string output)
    {
        Assert.SkipUnless(OperatingSystem.IsLinux(), "Only there a full disk is a file.");
        // The path after the script becomes "$0", so blanks in it do no harm. The redirection
        // stands in the script itself, where the shell carries it out, and the shell hands on the
        // program's exit code.
        using var program = Process.Start("sh", ["-c", $"\"$0\" --wrong {output}", Path.Combine(AppContext.BaseDirectory, "Velmora.Desktop")]);
        program.WaitForExit();
        Assert.Equal(2, program.ExitCode);
    }
}
