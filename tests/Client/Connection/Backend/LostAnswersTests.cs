/*
 * Checks that repeating lost requests neither doubles nor drops a command. One test plays the same
 * 1000 commands over a good and a bad connection and compares the outcomes and the serialized
 * worlds. The other sends letters through faults drawn by chance and compares what the client was
 * told with the letters in the world. Both depend on being repeatable: Play ties its commands to
 * fixed moments, and the letters use a fixed seed.
 */
using System.Text.Json;
using RestAPI.Client;
using RestAPI.Model;
using Velmora.LocalWorld;
using Velmora.LocalWorld.Simulation;

namespace Velmora.Tests.Client.Backend;

public sealed class LostAnswersTests
{
    private const int Commands = 1000;

    /// <summary>Each command has its moment, and is repeated long before that of the next one: so both runs order the same at the same time.</summary>
    private const double Moment = 1.5;

    /// <summary>
    /// Properties without a setter are left out, so the comparison rests on what can be set.
    /// </summary>
    private static readonly JsonSerializerOptions AsSaved = new() { IgnoreReadOnlyProperties = true };

    [Fact]
    public void A_connection_that_loses_answers_leaves_the_world_as_a_good_one_does()
    {
        var (world, outcomes) = Play(losesAnswers: false);
        var (other, others) = Play(losesAnswers: true);

        Assert.Equal(outcomes, others);
        Assert.Equal(world, other);
        // Most of them have really changed something.
        Assert.InRange(outcomes.Count(static outcome => outcome == "done"), Commands * 0.9, Commands);
    }

    [Fact]
    public void Of_300_letters_over_the_worst_line_those_told_as_sent_are_there_once_and_no_others()
    {
        using var client = new ConnectedClient();
        var reader = client.World.With(static world => world.State.Players[1].Name);
        // The fixed seed draws the same faults and delays in every run, so a failure can be
        // repeated.
        var chance = new Random(37);
        var sent = new bool[300];
        for (var i = 0; i < sent.Length; i++)
        {
            // The upper bound is exclusive: a fault strikes one to four times.
            var times = chance.Next(1, 5);
            Action<Faults>[] faults =
            [
                faults => faults.LoseAnswers(times), faults => faults.CutAnswers(times), faults => faults.AnswerWith(401, times, to: "message"), static _ => { }, faults => faults.AnswerWith(503),
            ];
            // The last of the five kinds is the refusal with 503, so about 60 of the 300 letters
            // draw it, and one kind does nothing at all.
            var kind = chance.Next(faults.Length);
            faults[kind](client.World.Faults);
            // A refusal is not late: it would be for the second attempt, and the first one be carried out.
            client.World.AnswerAfter(kind < faults.Length - 1 && chance.Next(3) == 0 ? chance.Next(1, 9) : 0);
            sent[i] = client.Wait(client.Commands.MessageApi.MessageSend(new([reader], $"Letter {i}", message: "Let us talk."))).Error is null;
            client.World.Faults.Clear();
        }

        var found = client.World.With(static world => world.State.Letters.CountBy(static letter => letter.Subject).ToDictionary());
        // A letter told as sent must be there exactly once, and one that failed not at all, so a
        // letter that arrives although the sender heard of a failure breaks the test too.
        Assert.Equal(sent.Select(static isSent => isSent ? 1 : 0), sent.Select((_, i) => found.GetValueOrDefault($"Letter {i}")));
        // Keeps the test from passing on one outcome alone: with about 60 refusals some 240
        // letters should get through, the middle of this range.
        Assert.InRange(sent.Count(static isSent => isSent), 200, 280);
    }

    private static (string World, List<string> Outcomes) Play(bool losesAnswers)
    {
        using var client = new ConnectedClient();
        var outcomes = new List<string>();
        var nonce = "";
        var start = Clock.RealTime;
        var kinds = Kinds(client);
        if (losesAnswers)
            client.World.Faults.LoseAnswers(int.MaxValue, every: 3);

        for (var i = 0; i < Commands; i++)
        {
            var sent = client.Wait(kinds[i % kinds.Length](nonce));
            // An error or an answer without a code keeps the previous one, so a confirmation is
            // given the latest code received.
            nonce = sent.Error is null && sent.Value is { } given ? given : nonce;
            outcomes.Add(sent.Error?.Message ?? "done");
            // Runs up to a moment counted from the start, not from the last outcome, so delays do
            // not add up. The command with i = 9 ends at 15 seconds, however long its repeats
            // took.
            client.Run(start + ((i + 1) * Moment) - Clock.RealTime);
        }
        return (client.World.With(Describe), outcomes);
    }

    /// <summary>Commands of one step and of two, which take turns; none of them would leave the world the same if it happened twice.</summary>
    private static Func<string, Promise<string?>>[] Kinds(ConnectedClient client)
    {
        var commands = client.Commands;
        var (village, prey, owner) = client.World.With(static world => (world.State.Villages[0], Prey(world), world.Owner(Prey(world)).Name));
        // The village's number times 100, plus 29: village 12 gives 1229.
        var barracks = (village.Id * 100) + 29;
        var raid = new SendTroopsRequestBody(
            SendTroopsRequestBody.ActionEnum.TroopsSend, village.Id, eventType: SendTroopsRequestBody.EventTypeEnum.NUMBER_4,
            target: new(villageId: prey.Id), troops: [new(t1: 3)]);
        var load = new SendResourcesRequestBody(resources: new(lumber: 1), destination: new(prey.X, prey.Y), runs: 1);
        var coins = new GoldToSilverRequest(coins: 1);
        // The order matters: each command that fetches a code stands right before the one that
        // confirms with it, as Play hands on a single code. They are functions so that nothing is
        // sent before its turn.
        return
        [
            _ => Nonce(commands.DebugApi.BaseDebugCommand(new("resource --fillup"))),
            _ => Nonce(commands.DebugApi.BaseDebugCommand(new("troop --all"))),
            _ => Nonce(commands.DebugApi.BaseDebugCommand(new("event --trade"))),
            _ => Nonce(commands.TroopApi.SendTroopsGetOneTimeToken(raid)),
            nonce => Nonce(commands.TroopApi.SendTroopsConfirmAction(nonce, raid)),
            _ => Nonce(commands.MessageApi.MessageSend(new([owner], "Peace?", message: "Let us talk."))),
            _ => Nonce(commands.BuildingApi.BuildingTrainUnits(barracks, new(units: new(t1: 1)))),
            _ => Nonce(commands.PremiumApi.GoldToSilverGetOneTimeToken(coins)),
            nonce => Nonce(commands.PremiumApi.GoldToSilverConfirmAction(nonce, coins)),
            _ => Nonce(commands.MessageApi.MessageTemplateCreate(new("Shields", "Who can help?", []))),
            _ => Nonce(commands.RaidListApi.FarmListCreate(new(village.Id, "Friends", new(t1: 1)))),
            _ => Nonce(commands.MarketplaceApi.SendResourcesGetOneTimeToken(load)),
            nonce => Nonce(commands.MarketplaceApi.SendResourcesConfirmAction(nonce, load)),
        ];
    }

    private static LocalWorld.Simulation.Village Prey(GameWorld world) => world.State.Villages.First(village => !world.AreFriends(world.Human, world.Owner(village)));

    /// <summary>
    /// Gives the first x-nonce header, or null if the answer has none. An error of the command
    /// passes through the await to the caller.
    /// </summary>
    private static async Promise<string?> Nonce<T>(Promise<ApiResponse<T>> sent) => (await sent).Headers.GetValueOrDefault("x-nonce")?[0];

    /// <summary>
    /// Removes from the state what differs between two runs anyway, so it may be called only once
    /// the last command is over.
    /// </summary>
    private static string Describe(GameWorld world)
    {
        // Their cookies are drawn by lot, and the numbers of orders.
        world.State.Sessions.Clear();
        world.State.GivenAnswers.Clear();
        return JsonSerializer.Serialize(world.State, AsSaved);
    }
}
