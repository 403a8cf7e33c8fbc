using System.Globalization;
using Velmora.LocalWorld.Data;
using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Commands;

/// <summary>Short cuts for whoever tries something out: full stores, finished orders, gold.</summary>
internal static class DebugCommands
{
    private const int Month = 30 * 86_400;

    public static void AddTo(CommandTable table) => table.On("POST debug", call => new { output = Run(call, call.Text("command").Trim()) });

    private static string Run(Call call, string command)
    {
        switch (command.Split(' ', 3))
        {
            case ["resource", "--fillup"]:
                call.World.Settle(call.Village);
                call.Village.Add(Goods.All(int.MaxValue / 4));
                return "The stores are full.";
            case ["event", "--all" or "--player" or "--build"]:
                return FinishOrders(call);
            case ["player", "--setgold", var gold]:
                call.Player.Gold = Number(gold);
                return $"You have {call.Player.Gold} gold.";
            case ["player", "--setsilver", var silver]:
                call.Player.Silver = Number(silver);
                return $"You have {call.Player.Silver} silver.";
            case ["player", "--kp", var culture]:
                call.World.SettleCulture(call.Player);
                call.Player.Culture = Number(culture);
                return $"You have {culture} culture points.";
            case ["premiumFeature", "-f", "club -d"]:
                call.Player.GoldClub = true;
                return "You are in the gold club.";
            case ["premiumFeature", "-f", "plus -d"]:
                call.Player.PlusUntil = call.World.Now + Month;
                return "Plus runs for a month.";
            default:
                throw new RefusedException("This world does not know that command.");
        }
    }

    private static string FinishOrders(Call call)
    {
        var orders = call.World.VillagesOf(call.Player).Sum(village => village.Orders.Count(order => !order.IsWaiting));
        foreach (var village in call.World.VillagesOf(call.Player))
            call.World.Builders.FinishAll(village);
        return $"{orders} orders finished.";
    }

    private static int Number(string text) => int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out var number)
        ? number
        : throw new RefusedException("Give a whole number.");
}
