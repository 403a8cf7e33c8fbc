/*
 * Compares the commands written in the contract's texts with the routes that the command table
 * knows. The contract is read line by line with two patterns, one for paths and one for verbs, and
 * both sides are brought to the form "POST building/build/{}".
 */
using System.Text.RegularExpressions;
using Velmora.LocalWorld.Commands;

namespace Velmora.Tests.World.Server;

public sealed partial class CommandNamesTests
{
    /// <summary>Logging in and the world's own data are no commands: they are answered without a session.</summary>
    private static readonly string[] Public = ["GET auth/refresh", "GET info", "POST auth", "POST auth/login", "POST auth/logout"];

    /// <summary>A misspelt path would never be called.</summary>
    [Fact]
    public void The_world_obeys_or_refuses_every_command_of_the_contract_and_no_other()
    {
        var known = new HashSet<string>();
        foreach (var area in Resources.Read("commands/"))
        {
            var path = "";
            foreach (var line in area.Split('\n'))
            {
                // A verb belongs to the last path above it, so the path is kept until the next one
                // comes.
                if (Path().Match(line) is { Success: true } found)
                    path = Placeholder().Replace(found.Groups[1].Value, "{}");
                else if (Verb().Match(line) is { Success: true } verb)
                    known.Add($"{verb.Groups[1].Value.ToUpperInvariant()} {path}");
            }
        }
        Assert.NotEmpty(known);
        // Neither side may have more than the other. The routes are not made distinct, so one
        // registered twice fails here, too.
        Assert.Equal(known.Order(), new CommandTable().Routes.Select(route => Placeholder().Replace(route, "{}")).Concat(Public).Order());
    }

    /// <summary>
    /// The group ends before a question mark, so a query written in the contract is not part of the
    /// name.
    /// </summary>
    [GeneratedRegex("^  /([^:?]+)[^:]*:")]
    private static partial Regex Path();

    [GeneratedRegex("^    (get|post|put|delete):")]
    private static partial Regex Verb();

    [GeneratedRegex(@"\{\w+\}")]
    private static partial Regex Placeholder();
}
