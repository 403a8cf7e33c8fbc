/*
 * Registers the endpoints for a player's profile, his ignored players and notes, and his sitters.
 * A sitting is stored in the profile of the player who is represented: adding, changing and
 * removing work on the caller's own list, while a sitter who gives up has to be searched for among
 * all players. Ignoring, notes and new sitters find the other player with Other, which refuses
 * unknown numbers. Edit accepts partial requests and leaves alone what they do not mention.
 */
using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Commands;

/// <summary>What a player tells about himself, thinks of others, and whom he trusts.</summary>
internal static class ProfileCommands
{
    /// <summary>
    /// A text of exactly this length still passes.
    /// </summary>
    private const int LongestText = 5000;

    /// <summary>
    /// Only these names are ever stored as rights; RightsOf goes through them and ignores other
    /// names in the request.
    /// </summary>
    private static readonly string[] SitterRights =
        ["sendRaids", "sendReinforcements", "sendResources", "buyAndSpendGold", "readAndSendMessages", "deleteMessagesAndReports", "contributeResources"];

    public static void AddTo(CommandTable table)
    {
        table.On("PUT profile", Edit);
        table.On("POST favourite-tab", call => { call.Player.Profile.Tabs[call.Text("name")] = call.Text("key"); });
        // An unknown player is not refused here: File is told whether he exists.
        table.On("POST accusePlayer/{uid}", call => Accusations.File(call, call.World.FindPlayer(call.Number(0)) is not null));
        table.On("POST player/accept-punishment", _ => throw new RefusedException("You have done nothing wrong."));
        table.On("POST player/read-notification", call => { call.Player.ReadNotifications.Add(call.Int("id")); });
        table.On("POST player/ignore", call =>
        {
            var ignored = call.Player.Profile.Ignored;
            // Removing first serves both directions. It is all that is needed to stop ignoring,
            // and someone already on a full list frees his own place, so ignoring him again does
            // not hit the limit.
            ignored.Remove(Other(call).Id);
            if (!call.Flag("ignore"))
                return;
            if (ignored.Count >= PlayerProfile.MostIgnored)
                throw new RefusedException("Your list of ignored players is full.");
            ignored.Add(Other(call).Id);
        });
        table.On("POST player/update-note", call => { call.Player.Profile.Notes[Other(call).Id] = Text(call, "note"); });
        AddSittersTo(table);
    }

    private static void AddSittersTo(CommandTable table)
    {
        table.On("POST sittings/add-sitter", call =>
        {
            var sitters = call.Player.Profile.Sitters;
            // A full list, a player who is a sitter already and the caller himself are all refused
            // with the same sentence.
            if (sitters.Count >= Limits.Sitters || sitters.Exists(sitter => sitter.PlayerId == Other(call).Id) || Other(call) == call.Player)
                throw new RefusedException($"You can have {Limits.Sitters} different sitters.");
            // The new id names the sitting, not the player; changing and removing ask for this
            // one.
            sitters.Add(new Sitting { Id = call.World.NextId(), PlayerId = Other(call).Id, Since = call.World.Now, Rights = RightsOf(call) });
        });
        table.On("POST sittings/change-permissions", call =>
        {
            var sitter = call.Player.Profile.Sitters.Find(sitter => sitter.Id == call.Int("sittingId")) ?? throw new RefusedException("This is no sitter of yours.");
            sitter.Rights = RightsOf(call);
        });
        table.On("POST sittings/remove-sitter", call =>
        {
            if (call.Player.Profile.Sitters.RemoveAll(sitter => sitter.Id == call.Int("id")) == 0)
                throw new RefusedException("This is no sitter of yours.");
        });
        table.On("POST sittings/stop-sitting", call =>
        {
            // Both the sitting's id and the sitter must match, so a caller can only end sittings
            // of his own. The sum counts the removals over all players, and zero means that there
            // was none.
            if (call.World.State.Players.Sum(player =>
                player.Profile.Sitters.RemoveAll(sitter => sitter.Id == call.Int("id") && sitter.PlayerId == call.Player.Id)) == 0)
                throw new RefusedException("You do not play for this player.");
        });
    }

    private static void Edit(Call call)
    {
        // ToList looks up all villages at once, and the names are checked next. A wrong village or
        // name therefore stops the request before anything is changed; the names are written at
        // the very end.
        var names = call.List("villageNames").Select(entry => (Village: call.Own(entry.Int("id")), Name: entry.Text("name"))).ToList();
        names.ForEach(entry => VillageCommands.CheckName(entry.Name));
        var profile = call.Player.Profile;
        // An empty gender changes nothing; the word "null" clears it.
        if (call.Text("gender") is { Length: > 0 } gender)
            profile.Gender = gender == "null" ? null : gender;
        // Says tells a field that is missing from one that is empty, so a text can be emptied on
        // purpose.
        if (call.Says("location"))
            profile.Location = Text(call, "location");
        if (call.Says("showCountryFlag"))
            profile.ShowsFlag = call.Flag("showCountryFlag");
        // The fields count from one and the array from zero: description1 goes to Texts[0].
        for (var i = 0; i < 2; i++)
        {
            if (call.Says($"description{i + 1}"))
                profile.Texts[i] = Text(call, $"description{i + 1}");
        }
        if (call.Says("additionalLanguages"))
            profile.Languages = [.. call.Texts("additionalLanguages")];
        names.ForEach(entry => entry.Village.Name = entry.Name.Trim());
    }

    private static string Text(Call call, string name) => call.Text(name).Length <= LongestText
        ? call.Text(name)
        : throw new RefusedException($"A text has at most {LongestText} characters.");

    private static Player Other(Call call) => call.World.FindPlayer(call.Int("playerId")) ?? throw new RefusedException("Nobody here has this number.");

    /// <summary>
    /// Asks the permissions for the flag of each known right and keeps those that are set, so the
    /// new list replaces the old one completely.
    /// </summary>
    private static List<string> RightsOf(Call call) => [.. SitterRights.Where(call.Part("permissions").Flag)];
}
