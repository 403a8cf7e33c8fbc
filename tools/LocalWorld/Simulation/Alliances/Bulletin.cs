using Velmora.LocalWorld.Data;

namespace Velmora.LocalWorld.Simulation.Alliances;

/// <summary>The news that the members of an alliance read. The numbers choose the sentences of clients.</summary>
internal enum News
{
    Invited = 1,
    Left = 2,
    Joined = 3,
    InvitationWithdrawn = 4,
    PactOffer = 6,
    WarDeclared = 7,
    WarOver = 9,
    Pact = 11,
    PactOver = 13,

    /// <summary>First who has to go, then who says so.</summary>
    Kicked = 25,

    VillageConquered = 26,
    WonderConquered = 27,
    VillageLost = 28,
    WonderLost = 29,
    VillageFounded = 30,
    AllianceMedal = 31,
    PlayerMedal = 32,
    ArtefactTaken = 33,
    ArtefactLost = 34,
    UnionLeft = 37,
    UnionInvitationProposed = 38,
    UnionInvitationDropped = 40,
    UnionInvited = 41,
    UnionRefused = 42,
    UnionJoined = 43,
    UnionInvitationWithdrawn = 44,
    UnionKicked = 45,
}

/// <summary>Tells alliances what their members and their friends do.</summary>
public sealed class Bulletin(GameWorld world)
{
    /// <summary>The numbers of the lists that medals are won in: attackers, defenders, climbers, robbers.</summary>
    private static readonly int[] Lists = [2, 3, 1, 4];

    internal void Tell(Alliance alliance, News what, Player player, Player? other = null) =>
        alliance.Tell(new AllianceEvent(world.NextId(), world.Now, (int)what, player.Id, other?.Id, alliance.Id));

    internal void Tell(IEnumerable<Alliance> readers, News what, Alliance one, Alliance other)
    {
        foreach (var reader in readers.Distinct())
            reader.Tell(new AllianceEvent(world.NextId(), world.Now, (int)what, Alliance1: one.Id, Alliance2: other.Id));
    }

    /// <summary>News of a member's village; nobody hears of those without an alliance.</summary>
    internal void Tell(News what, Player player, Player? other, Village village)
    {
        if (world.AllianceOf(player) is { } alliance)
            alliance.Tell(new AllianceEvent(world.NextId(), world.Now, (int)what, player.Id, other?.Id, X: village.X, Y: village.Y));
    }

    internal void Tell(News what, Player player, Player other, ArtefactType artefact)
    {
        if (world.AllianceOf(player) is { } alliance)
            alliance.Tell(new AllianceEvent(world.NextId(), world.Now, (int)what, player.Id, other.Id) { Artefact = artefact.Name.English });
    }

    internal void Tell(Alliance alliance, Medal medal, Player? winner = null) => alliance.Tell(
        new AllianceEvent(world.NextId(), world.Now, (int)(winner is null ? News.AllianceMedal : News.PlayerMedal), winner?.Id, Alliance1: alliance.Id)
        {
            Place = medal.Rank,
            List = Lists[medal.Kind - 1],
        });
}
