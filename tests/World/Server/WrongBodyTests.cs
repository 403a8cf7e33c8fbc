/*
 * Sends malformed values to the commands of the server and expects a proper answer, not a crash.
 * Member names are gathered from the command resources, put into one body with the same bad value,
 * and that body goes to every route of the command table.
 */
using System.Text.RegularExpressions;
using Velmora.LocalWorld;
using Velmora.LocalWorld.Commands;

namespace Velmora.Tests.World.Server;

public sealed partial class WrongBodyTests : IDisposable
{
    private readonly WorldServer world = TurnedWorld.Start(settings: new() { Size = 101, IsQuiet = true });
    private readonly Visitor visitor;

    public WrongBodyTests() => visitor = Visitor.LoggedIn(world);

    public void Dispose()
    {
        visitor.Dispose();
        world.Dispose();
    }

    /// <summary>Each member that any command knows has this value, and each command is given all of them.</summary>
    [Theory]
    [InlineData("1.5")]
    [InlineData("99999999999")]
    [InlineData("-1")]
    [InlineData("\"x\"")]
    [InlineData("\"\\ud800\"")]
    [InlineData("{}")]
    [InlineData("[1.5]")]
    [InlineData("[99999999999]")]
    [InlineData("[null]")]
    [InlineData("[\"\\ud800\"]")]
    [InlineData("[{}]")]
    public void No_command_stumbles_over_it(string value)
    {
        var members = Resources.Read("commands/").SelectMany(static area => Member().Matches(area)).Select(static match => match.Groups[1].Value).Distinct();
        // The value is inserted as raw JSON: -1 gives a body like {"a":-1,"b":-1}.
        var body = $"{{{string.Join(',', members.Select(name => $"\"{name}\":{value}"))}}}";
        var failed = new CommandTable().Routes.Where(route =>
        {
            // A route is a method and a path with a space between; placeholders in braces become
            // 1.
            var parts = Placeholder().Replace(route, "1").Split(' ');
            // Refusals such as 400 are fine. A 401 counts as failure, since a request stopped at
            // the login says nothing about the body.
            return visitor.SendText(parts[0], "api/" + parts[1], body).Status is >= 500 or 401;
        });
        // The query is lazy, so the requests are sent here, while Assert.Empty looks for a failed
        // route.
        Assert.Empty(failed);
    }

    /// <summary>
    /// Finds an indented word followed by a colon at the start of a line and captures the word.
    /// </summary>
    [GeneratedRegex(@"(?m)^\s+(\w+):")]
    private static partial Regex Member();

    [GeneratedRegex(@"\{\w+\}")]
    private static partial Regex Placeholder();
}
