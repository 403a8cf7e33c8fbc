/*
 * Maps village requests onto the world: switching the current village, renaming, sorting, moving
 * the capital, celebrations, and looking up villages by coordinates. Small settings are written in
 * the handlers themselves, while feasts, the capital and news of a new name go through Feasts,
 * Capital and Gossip. Renaming, sorting and naming a wonder check their input before they write,
 * so a refused value leaves the villages as they were.
 */
using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Commands;

internal static class VillageCommands
{
    private const int LongestName = 20;

    public static void AddTo(CommandTable table)
    {
        // The right side is evaluated first, so if Own refuses the village, neither the current
        // village nor LostVillage changes.
        table.On("POST village/change-current", call => { (call.Player.CurrentVillageId, call.Player.LostVillage) = (call.Own(call.Int("newVillageId")).Id, null); });
        table.On("PUT village/change-names", ChangeNames);
        table.On("POST village/{id}/update-sort-index", Move);
        table.On("POST village/{id}/make-capital", MakeCapital);
        table.On("POST village/{id}/celebrations/start", call => call.World.Feasts.Begin(call.Own(call.Number(0)), (FeastKind)call.Int("type")));
        table.On("POST brewery/celebration", call => call.World.Feasts.BeginFestival(call.Village));
        table.On("POST allowLoyaltyDecrease", call => { call.Own(call.Int("villageId")).AllowsLoyaltyDecrease = call.Flag("state"); });
        table.On("POST village/change-wow-name", call =>
        {
            var village = call.Own(call.Int("villageId"));
            if (village.LevelOf(BuildingTypes.WonderOfTheWorld) == 0)
                throw new RefusedException("You have no wonder of the world.");
            // Unlike a village name, a wonder's name may be empty after trimming.
            var name = call.Text("name").Trim();
            if (name.Length > Limits.WonderName || name.Any(char.IsControl))
                throw new RefusedException($"A wonder's name has at most {Limits.WonderName} characters.");
            village.WonderName = name;
        });
        table.On("GET village/target/{x}/{y}", FindTarget);
        // Has no answer of its own: the command succeeds by not being refused.
        table.On("POST validate-destination", call =>
        {
            var place = call.Part("destinationCoordinates");
            if (call.World.VillageAt(call.World.Terrain[place.Int("x"), place.Int("y")].Id) is null)
                throw new RefusedException("There is no village.");
        });
    }

    /// <summary>
    /// Length is measured without outer spaces, but control characters are sought in the whole
    /// text, so a trailing tab is refused too.
    /// </summary>
    public static void CheckName(string name)
    {
        if (name.Trim().Length is 0 or > LongestName || name.Any(char.IsControl))
            throw new RefusedException($"A village name has 1 to {LongestName} characters.");
    }

    private static void ChangeNames(Call call)
    {
        // All names are read and checked before the first is written, so one bad name refuses the
        // whole list.
        var changes = call.List("data").Select(entry => (Village: call.Own(entry.Int("villageId")), Name: entry.Text("name").Trim())).ToList();
        changes.ForEach(change => CheckName(change.Name));
        foreach (var (village, name) in changes.Where(change => change.Village.Name != change.Name))
        {
            // Must come before the assignment, because the callback reads the village's present
            // name as the old one. Unchanged names are filtered out and cause no news.
            call.World.Gossip.Tell(HappeningKind.Renamed, call.World.CellOf(village).Id, call.Player,
                happening => (happening.OldName, happening.NewName) = (village.Name, name));
            village.Name = name;
        }
    }

    /// <summary>
    /// Places count from one. With A, B, C, D, moving A to 3 first leaves B, C, D and then inserts
    /// at index 2, giving B, C, A, D.
    /// </summary>
    private static void Move(Call call)
    {
        var moved = call.Own(call.Number(0));
        var order = call.World.VillagesOf(call.Player).ToList();
        if (call.Int("to") < 1 || call.Int("to") > order.Count)
            throw new RefusedException($"Your list has places 1 to {order.Count}.");

        order.Remove(moved);
        order.Insert(call.Int("to") - 1, moved);
        // Renumbers the whole list from 1, which closes gaps and removes duplicate indexes.
        for (var i = 0; i < order.Count; i++)
            order[i].SortIndex = i + 1;
    }

    private static void MakeCapital(Call call)
    {
        // The password is checked before the village is even looked up.
        call.CheckPassword();
        var village = call.Own(call.Number(0));
        if (village.LevelOf(BuildingTypes.Palace) == 0)
            throw new RefusedException("A capital needs a palace.");
        Capital.Move(call.World, village);
    }

    private static object FindTarget(Call call)
    {
        // The path gives x first and y second.
        var village = call.World.VillageAt(call.World.Terrain[call.Number(0), call.Number(1)].Id) ?? throw new RefusedException("There is no village.");
        var owner = call.World.Owner(village);
        return new
        {
            did = village.Id,
            name = village.Name,
            x = village.X,
            y = village.Y,
            uid = owner.Id,
            playerName = owner.Name,
            aid = owner.AllianceId,
            allianceName = call.World.AllianceOf(owner)?.Name ?? "",
        };
    }
}
