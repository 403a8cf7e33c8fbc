using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Commands;

internal static class VillageCommands
{
    private const int LongestName = 20;

    public static void AddTo(CommandTable table)
    {
        table.On("POST village/change-current", call => { call.Player.CurrentVillageId = call.Own(call.Int("newVillageId")).Id; });
        table.On("PUT village/change-names", ChangeNames);
        table.On("POST village/{id}/update-sort-index", Move);
    }

    private static void ChangeNames(Call call)
    {
        var changes = call.List("data").Select(entry => (Village: call.Own(entry.Int("villageId")), Name: entry.Text("name").Trim())).ToList();
        if (changes.Exists(change => change.Name.Length is 0 or > LongestName || change.Name.Any(char.IsControl)))
            throw new RefusedException($"A village name has 1 to {LongestName} characters.");

        changes.ForEach(change => change.Village.Name = change.Name);
    }

    private static void Move(Call call)
    {
        var moved = call.Own(call.Number(0));
        var order = call.World.VillagesOf(call.Player).ToList();
        if (call.Int("to") < 1 || call.Int("to") > order.Count)
            throw new RefusedException($"Your list has places 1 to {order.Count}.");

        order.Remove(moved);
        order.Insert(call.Int("to") - 1, moved);
        for (var i = 0; i < order.Count; i++)
            order[i].SortIndex = i + 1;
    }
}
