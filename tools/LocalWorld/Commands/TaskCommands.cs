/*
 * Registers the commands that hand out task and daily quest rewards, passing the request's fields
 * on to the world's Tasks and Quests.
 */
namespace Velmora.LocalWorld.Commands;

/// <summary>Rewards of tasks and daily quests.</summary>
internal static class TaskCommands
{
    public static void AddTo(CommandTable table)
    {
        // The account scope passes null as the village; any other scope uses the call's village.
        table.On("POST progressive-tasks/collectReward", call =>
            call.World.Tasks.Collect(call.Player, call.Text("scope") == "account" ? null : call.Village, call.Text("questType"), call.Int("targetLevel")));
        table.On("POST daily-quest/award", call => call.World.Quests.Take(call.Player, call.Text("questId")));
        table.On("POST daily-quest/award-bulk", call => call.World.Quests.Take(call.Player));
    }
}
