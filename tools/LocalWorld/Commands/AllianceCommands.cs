/*
 * Turns the alliance commands into calls on the world: founding, invitations, leaving, rights,
 * gifts, texts and banners. AddTo ties each path to a handler, which reads its values from the
 * Call and either passes them to World.Leagues and World.Gifts or changes the alliance or member
 * itself. OwnOf, PlayerOf and MemberOf look up whom a command is about and refuse when there is no
 * match, so handlers never work on null. Where a handler checks a right itself, it does so before
 * it changes anything.
 */
using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Commands;

internal static class AllianceCommands
{
    /// <summary>Where a password is asked for, 400 says that it is wrong: clients tell that at the field, and any other refusal in its own words.</summary>
    private const int RefusedForAnotherReason = 409;

    /// <summary>
    /// Pairs the names that clients write with the rights they stand for. Assign walks this table,
    /// so a right that is missing here cannot be granted by that command.
    /// </summary>
    private static readonly (string Name, AllianceRights Right)[] Rights =
    [
        ("manageRights", AllianceRights.Assign), ("kickMember", AllianceRights.Kick), ("manageDescription", AllianceRights.Describe),
        ("manageDiplomacy", AllianceRights.Diplomacy), ("sendMessage", AllianceRights.Message), ("invitePlayer", AllianceRights.Invite),
        ("manageForum", AllianceRights.Forum), ("manageMap", AllianceRights.Map), ("manageSpecialization", AllianceRights.Specialise),
    ];

    public static void AddTo(CommandTable table)
    {
        table.On("POST alliance", call => call.World.Leagues.Found(call.Player, call.Text("name"), call.Text("tag")));
        table.On("POST alliance/invite", call => call.World.Leagues.Invite(call.Player, PlayerOf(call, call.Int("playerId"))));
        table.On("POST alliance/invitation/accept", call => call.World.Leagues.Answer(call.Player, call.Int("id"), accepts: true));
        table.On("POST alliance/invitation/reject", call => call.World.Leagues.Answer(call.Player, call.Int("id"), accepts: false));
        table.On("POST alliance/invitation/revoke", call => call.World.Leagues.Withdraw(call.Player, call.Int("id")));
        table.On("POST alliance/kick-player", call =>
        {
            WithPassword(call, () => call.World.Leagues.Kick(call.Player, PlayerOf(call, call.Int("playerId"))));
            return new { kickedAt = call.World.Now };
        });
        // The first step of leaving changes nothing. OwnOf is called only for its refusal when the
        // player has no alliance.
        table.On("PUT alliance/quit", call =>
        {
            OwnOf(call);
            return new { destroyVP = (object?)null };
        });
        table.On("POST alliance/quit", call => WithPassword(call, () => call.World.Leagues.Leave(call.Player)));
        table.On("PUT alliance/members/{id}", Assign);
        table.On("PUT alliance/members/{id}/specialization", call =>
        {
            // A player may set his own specialization without any right; for somebody else he
            // needs Specialise.
            var member = PlayerOf(call, call.Number(0));
            if (member != call.Player)
                OwnOf(call).Check(call.Player, AllianceRights.Specialise);
            // Clamped so that the cast gives a role from 0 to 2: 7 becomes 2, -1 becomes 0, and a
            // number left out counts as 0.
            MemberOf(call, member).Role = (MemberRole)Math.Clamp(call.Int("specialization"), 0, 2);
        });
        table.On("POST alliance/contribute-resources", call => Give(call, factor: 1));
        table.InTwoSteps("alliance/contribute-resources-x3", _ => new { data = new { gold = GoldPrices.AnythingElse } }, call => Give(call, Gifts.Tripled));
        table.On("PUT alliance/{id}", Describe);
        table.On("POST alliance/{id}/accuse", call => Accusations.File(call, call.World.State.Alliances.Exists(alliance => alliance.Id == call.Number(0))));
        AddBannersTo(table);
    }

    private static void WithPassword(Call call, Action act)
    {
        // This stays outside the try block, so a wrong password keeps its own status. Inside it,
        // the refusal would be turned into 409 like those of the action, and clients could not
        // show it at the field.
        call.CheckPassword();
        try
        {
            act();
        }
        catch (RefusedException refused)
        {
            throw new RefusedException(refused.Message, RefusedForAnotherReason);
        }
    }

    private static void AddBannersTo(CommandTable table)
    {
        table.On("POST alliance/banner/edit", call =>
        {
            OwnOf(call).Check(call.Player, AllianceRights.Describe);
            OwnOf(call).Banner = BannerOf(call);
        });
        table.On("DELETE alliance/banner/edit", call =>
        {
            OwnOf(call).Check(call.Player, AllianceRights.Describe);
            OwnOf(call).Banner = null;
        });
        // A member's own banner needs no right, only membership. Its values lie in "data", while
        // those of the alliance's banner lie at the top of the command.
        table.On("POST alliance/banner/my", call => { MemberOf(call, call.Player).Banner = BannerOf(call.Part("data")); });
        table.On("DELETE alliance/banner/my", call => { MemberOf(call, call.Player).Banner = null; });
    }

    /// <summary>
    /// The texts are read in the order of Banner.Parts. What is left out becomes 0 or an empty
    /// text.
    /// </summary>
    private static Banner BannerOf(Call call) => new(
        call.Int("baseForm"), call.Int("pattern"), call.Int("backSymbol"), call.Int("frontSymbol"), [.. Banner.Parts.Select(call.Text)]);

    private static void Give(Call call, int factor)
    {
        // The bonus comes as the name of an enum member, and upper and lower case matter.
        if (!Enum.TryParse<BonusKind>(call.Text("bonus"), out var kind))
            throw new RefusedException("There is no such bonus.");
        call.World.Gifts.Give(call.Player, call.Village, kind, call.Part("resources").Goods(), factor);
    }

    private static void Assign(Call call)
    {
        var alliance = OwnOf(call);
        alliance.Check(call.Player, AllianceRights.Assign);
        var member = MemberOf(call, PlayerOf(call, call.Number(0)));
        // Replaces the rights as a whole: with only manageForum and manageMap true, the member
        // ends up with Forum and Map and loses the rest. Without "permissions" his rights stay as
        // they are.
        if (call.Part("permissions") is { IsThere: true } permissions)
            member.Rights = Rights.Where(entry => permissions.Flag(entry.Name)).Aggregate(AllianceRights.None, (sum, entry) => sum | entry.Right);
        if (call.Says("position"))
            member.Position = call.Text("position");
    }

    private static void Describe(Call call)
    {
        var alliance = OwnOf(call);
        if (alliance.Id != call.Number(0))
            throw new RefusedException("This is not your alliance.");
        alliance.Check(call.Player, AllianceRights.Describe);
        // Null tells Rename which of the two the command did not mention.
        if (call.Says("name") || call.Says("tag"))
            call.World.Leagues.Rename(alliance, call.Says("name") ? call.Text("name") : null, call.Says("tag") ? call.Text("tag") : null);
        // The order matters: the place in this list is the index in alliance.Texts, so
        // "internalInfo1" goes to Texts[2]. An empty text overwrites the old one, while a text
        // left out keeps it.
        string[] texts = ["description1", "description2", "internalInfo1", "internalInfo2"];
        for (var i = 0; i < texts.Length; i++)
        {
            if (call.Says(texts[i]))
                alliance.Texts[i] = call.Text(texts[i]);
        }
    }

    private static Alliance OwnOf(Call call) => call.World.AllianceOf(call.Player) ?? throw new RefusedException("You have no alliance.");

    private static Player PlayerOf(Call call, int id) => call.World.FindPlayer(id) ?? throw new RefusedException("Nobody here has this number.");

    /// <summary>
    /// The ids are compared first, so MemberOf of the alliance is asked only about players who
    /// belong to it.
    /// </summary>
    private static AllianceMember MemberOf(Call call, Player player) => player.AllianceId == OwnOf(call).Id
        ? OwnOf(call).MemberOf(player)
        : throw new RefusedException($"{player.Name} is not in your alliance.");
}
