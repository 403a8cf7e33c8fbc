/*
 * Registers the endpoints for raid lists and the targets in them. Lists belong to the player, and
 * Find searches only the caller's, so the number of somebody else's list is refused like one that
 * does not exist. Adding, moving and sending targets is left to World.Raids. Sending has two
 * steps: the outer Send goes through the requested lists, and the inner one picks and orders the
 * targets of one list and gathers the reason for each that stays.
 */
using Velmora.LocalWorld.Data;
using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Commands;

internal static class RaidListCommands
{
    private const string Gone = "This raid list is gone.";
    private const string NeedsClub = "Only the gold club has raid lists.";

    public static void AddTo(CommandTable table)
    {
        table.On("POST farm-list", call =>
        {
            call.CheckClub(NeedsClub);
            var list = new RaidList { Id = call.World.NextId(), VillageId = call.Own(call.Int("villageId")).Id, Units = call.Part("defaultUnits").Units(10) };
            // The list joins the player's only after it has its name, so a name that is refused
            // leaves no half-made list behind.
            RaidPlanner.Rename(list, call.Text("name"));
            call.Player.RaidLists.Add(list);
        });
        table.On("PUT farm-list/{id}", call =>
        {
            var list = Find(call, call.Number(0));
            if (call.Says("name"))
                RaidPlanner.Rename(list, call.Text("name"));
            // Name, units and village can each be left out, and then keep their values.
            if (call.Part("defaultUnits") is { IsThere: true } units)
                list.Units = units.Units(10);
            if (call.Says("villageId"))
                list.VillageId = call.Own(call.Int("villageId")).Id;
        });
        table.On("DELETE farm-list/{id}", call => { call.Player.RaidLists.Remove(Find(call, call.Number(0))); });
        table.On("POST farm-list/{id}/change-sort-index", call =>
        {
            var list = Find(call, call.Number(0));
            call.Player.RaidLists.Remove(list);
            // The list has been taken out already, so Count is one lower and stands for the end.
            // With four lists and a newIndex of 9, three remain and the list goes to index 3, the
            // last place.
            call.Player.RaidLists.Insert(Math.Clamp(call.Int("newIndex"), 0, call.Player.RaidLists.Count), list);
        });
        table.On("PUT farm-list/{id}/change-sorting", call =>
        {
            var list = Find(call, call.Number(0));
            (list.SortField, list.SortDirection) = (call.Text("sortField"), call.Text("sortDirection"));
        });
        table.On("POST farm-list/change-expanded-state", call =>
        {
            // The request says expanded and the list stores folded, hence the negation.
            foreach (var id in call.Numbers("farmLists"))
                Find(call, id).IsFolded = !call.Flag("isExpanded");
        });
        // Answered so that the call succeeds; there is nothing to change.
        table.On("POST farm-list/close-inbox", _ => { });
        table.On("POST farm-list/send", Send);
        AddTargetsTo(table);
    }

    private static void AddTargetsTo(CommandTable table)
    {
        table.On("POST farm-list/slot", call =>
        {
            foreach (var slot in call.List("slots"))
                call.World.Raids.Add(call.Player, Find(call, slot.Int("listId")), call.World.Terrain[slot.Int("x"), slot.Int("y")],
                    slot.Part("units").Units(10), slot.Flag("active"));
        });
        table.On("PUT farm-list/slot", call =>
        {
            foreach (var slot in call.List("slots"))
                Change(call, slot);
        });
        table.On("DELETE farm-list/slot", call =>
        {
            // The request names targets without their lists, so all lists of the player are
            // searched.
            var gone = call.Numbers("slots").ToHashSet();
            call.Player.RaidLists.ForEach(list => list.Targets.RemoveAll(target => gone.Contains(target.Id)));
        });
    }

    private static void Change(Call call, Call slot)
    {
        // The listId of the request is where the target shall go, so the list it is in now has to
        // be found through the target itself.
        var old = call.Player.RaidLists.Find(list => list.Targets.Exists(target => target.Id == slot.Int("id"))) ?? throw new RefusedException("This target is gone.");
        // Cannot be null: the list was chosen because it holds this very id.
        var target = old.Targets.Find(target => target.Id == slot.Int("id"))!;
        var list = Find(call, slot.Int("listId"));
        // If either coordinate is given, both are read from the request. Without them the target
        // keeps its cell, and Move still runs, since the list may have changed.
        call.World.Raids.Move(call.Player, old, list, target, slot.Says("x") || slot.Says("y") ? call.World.Terrain[slot.Int("x"), slot.Int("y")] : call.World.Terrain.ById(target.CellId));
        if (slot.Part("units") is { IsThere: true } units)
            target.Units = units.Units(10);
        if (slot.Says("active"))
            target.IsActive = slot.Flag("active");
    }

    /// <summary>
    /// Says for each target why nobody has left; nothing means that they are on their way. A list that is gone says so by itself:
    /// the raiders of those before it have left by then.
    /// </summary>
    private static object Send(Call call)
    {
        call.CheckClub(NeedsClub);
        // ToList sends the raiders now, list after list. A lazy query would only send them when
        // the answer is written, and again each time it is read.
        return new { lists = call.List("lists").Select(entry => Send(call, entry)).ToList() };
    }

    private static object Send(Call call, Call entry)
    {
        if (call.Player.RaidLists.Find(list => list.Id == entry.Int("id")) is not { } list)
            return new { id = entry.Int("id"), error = Sentences.Translate(Gone), targets = Array.Empty<object>() };
        // No chosen targets means all active ones; a target that is named goes even if it is
        // inactive.
        var chosen = entry.Numbers("targets").ToHashSet();
        // In the order in which the player sees them, and first where nobody is on his way yet: when there are too few, the last ones stay at home.
        var targets = call.World.Raids.Sorted(call.Player, list).Where(target => chosen.Count == 0 ? target.IsActive : chosen.Contains(target.Id))
            .OrderBy(target => call.World.Raids.Running(list, target).Any()).ToList();
        // False sorts before true and OrderBy keeps the order of equals: of A, B and C with
        // raiders on their way to A, the order is B, C, A. The targets were put in a list
        // beforehand, so raids that leave now cannot change the order.
        return new
        {
            id = list.Id,
            targets = targets.Select(target => new { id = target.Id, error = call.World.Raids.Send(list, target) is { } reason ? Sentences.Translate(reason) : null }).ToList(),
        };
    }

    private static RaidList Find(Call call, int id) => call.Player.RaidLists.Find(list => list.Id == id) ?? throw new RefusedException(Gone);
}
