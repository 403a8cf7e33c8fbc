using System.Text.RegularExpressions;
using Velmora.LocalWorld.Commands;

namespace Velmora.Tests.World.Server;

public sealed partial class CommandNamesTests
{
    /// <summary>A misspelt path would never be called.</summary>
    [Fact]
    public void Every_command_that_the_world_obeys_is_one_of_the_contract()
    {
        var known = new HashSet<string>();
        foreach (var area in Resources.Read("commands/"))
        {
            var path = "";
            foreach (var line in area.Split('\n'))
            {
                if (Path().Match(line) is { Success: true } found)
                    path = Placeholder().Replace(found.Groups[1].Value, "{}");
                else if (Verb().Match(line) is { Success: true } verb)
                    known.Add($"{verb.Groups[1].Value.ToUpperInvariant()} {path}");
            }
        }
        Assert.NotEmpty(known);
        Assert.Empty(new CommandTable().Routes.Select(route => Placeholder().Replace(route, "{}")).Except(known));
    }

    [GeneratedRegex("^  /([^:?]+)[^:]*:")]
    private static partial Regex Path();

    [GeneratedRegex("^    (get|post|put|delete):")]
    private static partial Regex Verb();

    [GeneratedRegex(@"\{\w+\}")]
    private static partial Regex Placeholder();
}
