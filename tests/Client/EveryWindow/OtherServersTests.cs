using System.Text.Json.Nodes;
using System.Text.RegularExpressions;

namespace Velmora.Tests.Client;

/// <summary>Another server writes its texts as its web pages show them, leaves out what it doesn't know, and has quests of its own.</summary>
public sealed partial class OtherServersTests : IDisposable
{
    private readonly HeadlessClient client = new();

    public void Dispose() => client.Dispose();

    [Fact]
    public void No_page_shows_an_entity()
    {
        Change(static answer => Names().Replace(answer, "Salt &amp; "));
        var shown = Pages.Read(client).Texts.ToList();
        Assert.True(shown.Count(static text => text.Contains("Salt & ", StringComparison.Ordinal)) > 100);
        Assert.DoesNotContain(shown, static text => text.Contains("&amp;", StringComparison.Ordinal));
    }

    [Fact]
    public void What_is_left_out_leaves_no_half_sentence()
    {
        client.World.With(static world =>
        {
            var host = world.State.Alliances.First(alliance => alliance.Id != world.Human.AllianceId);
            host.Invitations.Add(new(world.NextId(), world.Human.Id, host.LeaderId));
        });
        Change(static answer => Without(answer, "invitedBy", "currentVillage", "sourceVillage"));
        client.Open(DetailWindows.Embassy).SetWindowTab(1);
        client.Run(seconds: 1);
        Assert.DoesNotContain(Said(), static text => text.StartsWith("Invited by", StringComparison.Ordinal));

        client.Open(DetailWindows.RallyPoint).SetWindowTab(1);
        client.Run(seconds: 1);
        client.Program.TapText("Own troops in other villages or oases");
        client.Run(seconds: 1);
        client.Reads("Reinforcements", "From Oakwater");

        client.Open(DetailWindows.ReportsWindow);
        client.Run(seconds: 1);
        client.Reads("Adventure", "06:02");
    }

    /// <summary>They are of the tribe that lives there.</summary>
    [Fact]
    public void Own_troops_have_names_also_where_nobody_says_of_which_tribe_they_are()
    {
        Change(static answer => TribeOfTroops().Replace(answer, "null"));
        var place = client.World.With(static world => world.CellOf(world.VillagesOf(world.Human).Last()));
        client.Wait(OwnVillage.PromiseGet(OwnVillage.GetCurrent()!.id));
        client.Open(DetailWindows.RallyPoint).SetWindowTab(2);
        client.Run(seconds: 1);
        client.Write(0, $"{place.X}");
        client.Write(1, $"{place.Y}");
        client.Tap("troops_takeTarget");
        client.Reads("Spearmen");
    }

    /// <summary>All four resources are named, also those that an oasis doesn't bring.</summary>
    [Fact]
    public void What_an_oasis_does_not_bring_is_not_raised()
    {
        Change(static answer => Bonus().Replace(answer, "$1 0},$1"));
        client.Open(DetailWindows.Waterworks).SetWindowTab(1);
        client.Run(seconds: 1);
        client.Reads("with the waterworks", "clay +25%", "+40%");
        Assert.DoesNotContain("+0%", Said());
    }

    [Fact]
    public void A_quest_that_nobody_knows_here_has_words_all_the_same()
    {
        Change(static answer => answer.Replace("achQuest_Q7", "achQuest_7", StringComparison.Ordinal).Replace("\"moderate\"", "\"epic\"", StringComparison.Ordinal));
        client.Open(DetailWindows.DailyQuests);
        client.Reads("Upgrade a building", "Done 0 of 3 times");
        client.Tap("achievementQuests.achQuest_");
        client.Reads("Daily quest", "This world has set a quest that the game doesn't know yet.", "Brings", "6 points", "Done", "0 of 3 times", "Back");
        Assert.DoesNotContain("Go there", Said());
    }

    [Fact]
    public void Places_among_thousands_are_written_as_all_numbers()
    {
        Change(static answer => answer.Replace("\"rank\":", "\"rank\":1234", StringComparison.Ordinal));
        client.Open(DetailWindows.Statistics).SetWindowTab(1);
        client.Run(seconds: 1);
        client.Reads("12,342", "Ember Watch");
    }

    [Theory]
    [InlineData("tasks_villageTasks", false)]
    [InlineData("tasks_globalTasks", false)]
    [InlineData("tasks_villageTasks", true)]
    [InlineData("tasks_globalTasks", true)]
    public void Where_there_are_no_tasks_the_page_says_so(string page, bool areTakenOver)
    {
        Change(answer => areTakenOver ? answer.Replace("\"wasTakenOver\":false", "\"wasTakenOver\":true", StringComparison.Ordinal) : Without(answer, "tasks"));
        client.Open(DetailWindows.PlayerTasks);
        client.Program.TapText(Said().First(text => text.StartsWith(Translate.DoTranslate(page), StringComparison.Ordinal)));
        client.Run(seconds: 1);
        client.Program.Find("There are no tasks here");
    }

    /// <summary>Elsewhere whoever is in a union also has a relation with each of its members.</summary>
    [Fact]
    public void Unions_are_listed_on_their_own_page()
    {
        client.World.With(static world => world.State.Unions.Add(new()
        {
            Id = world.NextId(),
            Members = [world.AllianceOf(world.Human)!.Id, world.State.Alliances.Find(static alliance => alliance.Name == "Northern Pact")!.Id],
        }));
        Change(static answer => Relations().Replace(answer, "4"));
        client.Open(DetailWindows.AllianceInfo).SetWindowTab(2);
        client.Run(seconds: 1);
        client.Reads("Relations", "No relations yet");
        client.Program.TapText("Union");
        client.Run(seconds: 1);
        client.Reads("The union (4)", "Ember Watch", "Your alliance", "Northern Pact", "[NOR]", "Tide Wardens", "Union", "Oak Circle", "Union");
    }

    private IEnumerable<string> Said() => client.Windows.OpenWindows[^1].Node.Says();

    private static string Without(string answer, params string[] members)
    {
        var whole = JsonNode.Parse(answer)!;
        Clear(whole);
        return whole.ToJsonString();

        void Clear(JsonNode? node)
        {
            foreach (var inner in node switch { JsonObject thing => thing.Select(static member => member.Value).ToList(), JsonArray list => [.. list], _ => [] })
                Clear(inner);
            foreach (var member in members.Where(member => (node as JsonObject)?.ContainsKey(member) == true))
                node![member] = node[member] is JsonArray ? new JsonArray() : null;
        }
    }

    private void Change(Func<string, string> change) => client.World.Faults.ChangeAnswers(change, int.MaxValue, to: "");

    [GeneratedRegex("""(?<="(?:name|effect|description|desc|categoryName|title)":")(?=[A-Z])|(?<="\w+":")(?=[A-Z][^"]* )""")]
    private static partial Regex Names();

    [GeneratedRegex("""(?<="tribeId":)\d+(?=,"type":[^,]+,"time":)""")]
    private static partial Regex TribeOfTroops();

    [GeneratedRegex("""(?<="type":)[23](?=,"from")""")]
    private static partial Regex Relations();

    [GeneratedRegex("""(?<="bonus":\[)(\{"resourceType":\{[^}]*\},"amount":)""")]
    private static partial Regex Bonus();
}
