/*
 * Carries out typed commands that change the world directly, past the usual costs and waiting
 * times. Run splits the text into words and picks a handler by their pattern; the handler changes
 * the player, his villages or the world and returns a sentence, which goes back as "output".
 * Commands that match no pattern end in the refusal from Unknown. Where a change would distort
 * what has built up since the last reckoning, the handler settles that first.
 */
using System.Globalization;
using System.Text.Json;
using Velmora.LocalWorld.Data;
using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Commands;

/// <summary>Short cuts for whoever tries something out: full stores, finished orders, gold, troops, reports.</summary>
internal static class DebugCommands
{
    /// <summary>
    /// Added to World.Now, so it has to be in the unit of that clock, which is seconds.
    /// </summary>
    private const int Month = 30 * Duration.Day;
    /// <summary>
    /// How many of a thing a command hands out at once: units in Muster, consumable items in
    /// ChangeHero.
    /// </summary>
    private const int Company = 100;

    public static void AddTo(CommandTable table) => table.On("POST debug", call => new { output = Run(call, call.Text("command").Trim()) });

    private static string Run(Call call, string command)
    {
        // At most three pieces, so the third keeps its spaces. That is why "premiumFeature -f club
        // -d" is matched with "club -d" as one word, and why village names and JSON lists with
        // spaces arrive whole.
        var words = command.Split(' ', 3);
        return words switch
        {
            ["event", ..] => Hurry(call, words[^1]),
            ["player", ..] => ChangePlayer(call, words),
            ["village", ..] => ChangeVillage(call, words),
            ["hero", ..] => ChangeHero(call, words),
            ["resource", "--fillup"] => FillStores(call),
            ["troop", "--all"] => Muster(call),
            ["report", "--createexamplesall"] => ReportSamples.Make(call.World, call.Village),
            ["notice", "--createexamplesall"] => Done("For an hour the news show a notice of each kind.", () => call.Player.NoticeSamplesUntil = call.World.Now + 3600),
            ["premiumFeature", "-f", "club -d"] => Done("You are in the gold club.", () => call.Player.GoldClub = true),
            ["premiumFeature", "-f", "plus -d"] => Done("Plus runs for a month.", () => call.Player.PlusUntil = call.World.Now + Month),
            _ => throw Unknown(),
        };
    }

    /// <summary>
    /// Returns the exception instead of throwing it, so that callers can write "throw Unknown()"
    /// and the compiler sees that the branch ends there.
    /// </summary>
    private static RefusedException Unknown() => new("This world does not know that command.");

    private static string Done(string output, Action change)
    {
        change();
        return output;
    }

    private static string FillStores(Call call)
    {
        // Settles the village first, so that the goods are added to an up-to-date stock. The
        // amount for each kind is 536,870,911, and four times that still fits an int.
        call.World.Settle(call.Village);
        call.Village.Add(Goods.All(int.MaxValue / 4));
        return "The stores are full.";
    }

    private static string Muster(Call call)
    {
        // The units at 0 to 7 get 100 each, those at 8 and 9 only 3. A level below 0 is raised to
        // 0, and higher levels stay.
        for (var i = 0; i < 10; i++)
        {
            call.Village.Troops[i] += i < 8 ? Company : 3;
            call.Village.UnitLevels[i] = Math.Max(0, call.Village.UnitLevels[i]);
        }
        return $"{Company} of each unit have come.";
    }

    /// <summary>Finishes what takes time: orders, merchants, or troops on their way.</summary>
    private static string Hurry(Call call, string what)
    {
        var (world, count) = (call.World, 0);
        // Works on a copy of the list, so that whatever finishing sets off cannot disturb the
        // loop.
        foreach (var village in world.VillagesOf(call.Player).ToList())
        {
            if (what is "--all" or "--player" or "--build")
            {
                // Counted before FinishAll, since finished orders and studies can no longer be
                // counted afterwards. Waiting orders are not in the number.
                count += village.Orders.Count(order => !order.IsWaiting) + village.Studies.Count;
                world.Builders.FinishAll(village);
            }
            if (what is "--all" or "--player" or "--trade")
            {
                count += village.Shipments.Count;
                village.Shipments.ForEach(shipment => shipment.ArrivesAt = world.Now);
            }
            if (what is "--all" or "--player" or "--troop")
            {
                // Takes marches towards the village as well as its own. Distinct keeps a march
                // that is in both from being counted twice for this village.
                var coming = world.Marches.To(village).Select(entry => entry.March).Concat(village.Marches).Distinct().ToList();
                count += coming.Count;
                coming.ForEach(march => march.ArrivesAt = world.Now);
            }
        }
        // Shipments and marches have only been made due so far; this call lets the world deal with
        // them. The time itself does not move.
        world.AdvanceTo(world.Now);
        return $"{count} things finished.";
    }

    private static string ChangePlayer(Call call, string[] words)
    {
        // Read before the option is looked at, so a missing or unreadable number is refused even
        // when the option is unknown too.
        var number = Number(words.ElementAtOrDefault(2));
        switch (words.ElementAtOrDefault(1))
        {
            case "--setgold":
                call.Player.Gold = number;
                return $"You have {number} gold.";
            case "--setsilver":
                call.Player.Silver = number;
                return $"You have {number} silver.";
            case "--kp":
                // Settles first, so that culture earned up to now is not added on top of the new
                // number later.
                call.World.SettleCulture(call.Player);
                call.Player.Culture = number;
                return $"You have {number} culture points.";
            // A tribe that is not playable fails the condition and falls through to the refusal
            // for unknown commands.
            case "-v" when Tribes.Playable.Contains(number):
                call.Player.Tribe = number;
                foreach (var village in call.World.VillagesOf(call.Player))
                    Settlement.Adopt(village, number);
                return $"You belong to tribe {number}.";
            default:
                throw Unknown();
        }
    }

    private static string ChangeHero(Call call, string[] words)
    {
        var hero = call.Player.Hero;
        switch (words)
        {
            case ["hero", "--fillup"]:
                // Takes items for any tribe (Tribe 0) and those of the player's own: 100 of a
                // consumable, one of anything else.
                foreach (var item in ItemType.All.Values.Where(item => item.Tribe == 0 || item.Tribe == call.Player.Tribe))
                    call.World.Bag.Give(call.Player, item.Id, item.IsConsumable ? Company : 1);
                return "The bag is full.";
            case ["hero", "--alive", "yes"]:
                if (hero.IsDead)
                    call.World.HeroOrders.Rise(call.Player);
                return "Your hero is alive.";
            // Any third word but "yes" ends here. The last place in Troops holds the hero, so he
            // is removed from the player's villages before he is marked dead.
            case ["hero", "--alive", _]:
                foreach (var village in call.World.VillagesOf(call.Player))
                    village.Troops[^1] = 0;
                hero.IsDead = true;
                return "Your hero is dead.";
            default:
                throw Unknown();
        }
    }

    private static string ChangeVillage(Call call, string[] words)
    {
        switch (words)
        {
            case ["village", "-i", var list]:
                // Production up to now has to be reckoned with the old buildings, before Rebuild
                // changes their levels.
                call.World.SettleAll(call.Player);
                Rebuild(call.Village, JsonDocument.Parse(list).RootElement);
                return $"{call.Village.Name} is built anew.";
            case ["village", "-c", ..]:
                var place = FindCell(call, words.ElementAtOrDefault(2) ?? "");
                var village = Settlement.Build(call.World.NextId(), call.Player, place, "New village", strength: 0, call.World.Now);
                // Counted before the village is added, hence the 1: a player with three villages
                // gets 4 for the new one.
                village.SortIndex = call.World.VillagesOf(call.Player).Count() + 1;
                call.World.Add(village);
                return $"There is a new village at ({place.X}|{place.Y}).";
            case ["village", "--conquer", var name]:
                // Looks among other players' villages only, by name in upper or lower case or by
                // id, and takes the first that fits.
                var victim = call.World.State.Villages.Find(other => other.PlayerId != call.Player.Id
                    && (other.Name.Equals(name, StringComparison.OrdinalIgnoreCase) || other.Id.ToString(CultureInfo.InvariantCulture) == name))
                        ?? throw new RefusedException("There is no such village.");
                call.World.HandOver(victim, call.Player, call.Village);
                return $"{victim.Name} is yours.";
            default:
                throw Unknown();
        }
    }

    /// <summary>Reads a list of slots (aid), types (gid) and levels (stufe), as the menu writes it.</summary>
    private static void Rebuild(Village village, JsonElement list)
    {
        // Orders still open were meant for the old buildings, so they go first.
        village.Orders.Clear();
        foreach (var entry in list.EnumerateArray())
        {
            // An unknown slot or type skips just that entry. A level beyond the type's range is
            // cut: 25 becomes 20 for a type with 20 levels.
            if (village.OnSlot(Member(entry, "aid")) is not { } building || Catalogue.FindBuilding(Member(entry, "gid")) is not { } type)
                continue;
            (building.Type, building.Level) = (type.Id, Math.Clamp(Member(entry, "stufe"), 0, type.Levels));
        }
    }

    // The menu writes numbers as texts.
    private static int Member(JsonElement entry, string name) => Number(entry.GetProperty(name).ToString());

    /// <summary>A place such as "12|-7", or the nearest free one.</summary>
    private static Land.Cell FindCell(Call call, string text)
    {
        var terrain = call.World.Terrain;
        // A text without exactly one bar, such as the empty one when no place was given, leads to
        // the search below. A named place must be a valley without a village.
        if (text.Split('|') is [var x, var y])
        {
            var wanted = terrain[int.Parse(x, CultureInfo.InvariantCulture), int.Parse(y, CultureInfo.InvariantCulture)];
            return wanted.Kind == Land.CellKind.Valley && call.World.VillageAt(wanted.Id) is null ? wanted : throw new RefusedException("Nobody can live there.");
        }
        // Goes through the cells by id, from 1 to Size times Size, and takes the free valley
        // closest to the current village.
        var home = call.World.CellOf(call.Village);
        return Enumerable.Range(1, terrain.Size * terrain.Size).Select(terrain.ById)
            .Where(cell => cell.Kind == Land.CellKind.Valley && call.World.VillageAt(cell.Id) is null).MinBy(cell => call.World.Distance(home, cell));
    }

    /// <summary>
    /// NumberStyles.None lets only digits through: "250" is read, while "-5", " 5", null and
    /// numbers beyond the range of int are refused.
    /// </summary>
    private static int Number(string? text) => int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out var number)
        ? number
        : throw new RefusedException("Give a whole number.");
}
