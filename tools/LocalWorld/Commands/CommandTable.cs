using System.Globalization;

namespace Velmora.LocalWorld.Commands;

/// <summary>What the world does when a command comes in: by verb and path, as "POST building/build/{slot}".</summary>
internal sealed class CommandTable
{
    private readonly List<Entry> entries = [];

    public CommandTable()
    {
        BuildingCommands.AddTo(this);
        TrainingCommands.AddTo(this);
        TroopCommands.AddTo(this);
        ReportCommands.AddTo(this);
        TradeCommands.AddTo(this);
        HeroCommands.AddTo(this);
        TaskCommands.AddTo(this);
        MessageCommands.AddTo(this);
        DiplomacyCommands.AddTo(this);
        AllianceCommands.AddTo(this);
        RaidListCommands.AddTo(this);
        ProfileCommands.AddTo(this);
        SimulatorCommands.AddTo(this);
        VillageCommands.AddTo(this);
        GoldCommands.AddTo(this);
        PremiumCommands.AddTo(this);
        DebugCommands.AddTo(this);
    }

    /// <summary>All verbs and paths.</summary>
    public IEnumerable<string> Routes => entries.Select(entry => entry.Route);

    /// <param name="carryOut">Returns the body of the answer; nothing becomes "{}".</param>
    public void On(string route, Func<Call, object?> carryOut) => entries.Add(new Entry(route, carryOut, Step.Only));

    public void On(string route, Action<Call> carryOut) => On(route, call => Nothing(carryOut, call));

    /// <summary>A command in two steps: PUT tells what it would do and gives a number, POST with that number does it.</summary>
    public void InTwoSteps(string path, Func<Call, object?> offer, Action<Call> carryOut) => InTwoSteps(path, offer, call => Nothing(carryOut, call));

    public void InTwoSteps(string path, Func<Call, object?> offer, Func<Call, object?> carryOut)
    {
        Offer(path, offer);
        Confirm(path, path, carryOut);
    }

    public void Offer(string path, Func<Call, object?> offer) => entries.Add(new Entry("PUT " + path, offer, Step.Offer));

    /// <param name="offeredAt">The path of the first step, where it is another one.</param>
    public void Confirm(string path, string offeredAt, Func<Call, object?> carryOut) =>
        entries.Add(new Entry("POST " + path, carryOut, Step.Confirm, path == offeredAt ? null : "api/" + offeredAt));

    public void Confirm(string path, string offeredAt, Action<Call> carryOut) => Confirm(path, offeredAt, call => Nothing(carryOut, call));

    public (Entry Entry, int[] Numbers)? Find(string method, string path)
    {
        var parts = path.Split('/');
        foreach (var entry in entries)
        {
            if (entry.Match(method, parts) is { } numbers)
                return (entry, numbers);
        }
        return null;
    }

    private static object? Nothing(Action<Call> carryOut, Call call)
    {
        carryOut(call);
        return null;
    }

    internal enum Step
    {
        Only,
        Offer,
        Confirm,
    }

    internal sealed class Entry(string route, Func<Call, object?> carryOut, Step step, string? offeredAt = null)
    {
        private readonly string method = route[..route.IndexOf(' ')];
        private readonly string[] parts = route[(route.IndexOf(' ') + 1)..].Split('/');

        public string Route => route;
        public Func<Call, object?> CarryOut => carryOut;
        public Step Step => step;

        /// <summary>Where the first step was, when that was another path.</summary>
        public string? OfferedAt => offeredAt;

        /// <summary>The numbers at the placeholders, or none when this is another command.</summary>
        public int[]? Match(string otherMethod, string[] otherParts)
        {
            if (method != otherMethod || parts.Length != otherParts.Length)
                return null;

            var numbers = new List<int>();
            for (var i = 0; i < parts.Length; i++)
            {
                if (parts[i][0] != '{')
                {
                    if (parts[i] != otherParts[i])
                        return null;
                }
                else if (int.TryParse(otherParts[i], NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var number))
                {
                    numbers.Add(number);
                }
                else
                {
                    return null;
                }
            }
            return [.. numbers];
        }
    }
}
