using System.Globalization;
using Velmora.LocalWorld.Data;

namespace Velmora.LocalWorld.Simulation.Alliances;

/// <summary>What alliances have written, given and offered before the player comes.</summary>
internal static class AllianceBeginnings
{
    // How many there are to choose from.
    private const int Forms = 6;
    private const int Patterns = 10;
    private const int Symbols = 24;

    private static readonly string[] Colours = ["#29489C", "#A22B1E", "#1F6A34", "#57299C", "#0F4655", "#76400D"];
    private static readonly string[] Titles = ["Quartermaster", "Diplomat", "Scout"];

    /// <summary>Gives an alliance its banner and its texts, which everybody reads in his own language.</summary>
    public static void Introduce(GameWorld world, Alliance alliance)
    {
        var place = world.State.Alliances.IndexOf(alliance);
        alliance.Banner ??= Sew(place < 0 ? world.State.Alliances.Count : place);
        var leader = "[player]" + alliance.LeaderId.ToString(CultureInfo.InvariantCulture) + "[/player]";
        foreach (var (column, occasion) in new[] { (0, "alliance-open"), (2, "alliance-members") })
        {
            var texts = LetterText.For(occasion);
            var text = texts[alliance.Id % texts.Count].Text;
            alliance.Texts[column] = LetterText.Fill(text.English, [new("leader", leader)]);
        }
    }

    /// <summary>Each alliance has its own form, pattern, sign and colours.</summary>
    private static Banner Sew(int number)
    {
        var (cloth, second) = (Colours[number % Colours.Length], number % 2 == 0 ? "#EBE3D0" : Colours[(number + 2) % Colours.Length]);
        return new(number % Forms, number * 3 % Patterns, 0, 1 + (number * 5 % (Symbols - 1)), [number % 3 == 0 ? "#EBEBEB" : "#E0B040", cloth, cloth, second, "#F7F3E6", "#EBEBEB"]);
    }

    /// <summary>Titles for some members, somebody who is invited, and two neighbours who wait for an answer.</summary>
    public static void Lead(GameWorld world, Alliance alliance, Player leader)
    {
        foreach (var (member, title) in world.MembersOf(alliance).Where(member => member != leader && member != world.Human).OrderByDescending(world.PeopleOf).Zip(Titles))
            alliance.MemberOf(member).Position = title;
        if (world.Leagues.HasRoom(alliance) && world.State.Players.Find(player => player.AllianceId is null && world.VillagesOf(player).Any()) is { } guest)
            world.Leagues.Invite(leader, guest);

        var strangers = world.State.Alliances.Where(other => other != alliance && !world.Diplomacy.Of(other).Any(relation => relation.Concerns(alliance.Id))).Take(2).ToList();
        if (strangers.Count < 2)
            return;
        world.Diplomacy.Offer(strangers[0], alliance, RelationKind.Pact);
        world.Diplomacy.Propose(strangers[1], alliance, isKick: false);
    }
}
