using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Answers;

/// <summary>Troops on their way. Whoever is attacked learns who comes, but not with whom.</summary>
internal sealed class MovingTroopView(Viewer viewer, Village home, March march)
{
    private const int OnTheWay = 3;
    private readonly bool isOwn = home.PlayerId == viewer.Player.Id;
    private readonly bool isKnown = home.PlayerId == viewer.Player.Id || !march.IsHostile;

    public PlayerView player => new(viewer, viewer.World.Owner(home));
    public VillageView originVillage => new(viewer, home);
    public VillageView supplyVillage => originVillage;
    public int tribeId => home.Tribe;
    public int type => OnTheWay;

    /// <summary>Clients offer to call back whoever has left within the last minute. Troops who have turned round hear no second call.</summary>
    public long time => march.IsRecalled ? march.StartedAt - Travel.CallWithin : march.StartedAt;

    public int consumption => isKnown ? viewer.World.Eaten(home, Strength.Upkeep(home.Tribe, march.Units)) : 0;
    public int attackPower => isKnown ? Strength.Attack(viewer.World.Owner(home), home.Tribe, march.Units) : 0;
    public int defencePower => isKnown ? Strength.Defence(viewer.World.Owner(home), home.Tribe, march.Units) : 0;
    public int id => march.Id;
    public int lumber => isOwn ? march.Loot.Wood : 0;
    public int clay => isOwn ? march.Loot.Clay : 0;
    public int iron => isOwn ? march.Loot.Iron : 0;
    public int crop => isOwn ? march.Loot.Crop : 0;
    public int? catapultTarget1 => isOwn && march.Targets[0] != 0 ? march.Targets[0] : null;
    public int? catapultTarget2 => isOwn && march.Targets[1] != 0 ? march.Targets[1] : null;
    public string? scoutingTarget => !isOwn || march.Kind != MarchKind.Scouting ? null : march.LooksAtDefences ? "DEFENCE" : "RESOURCES";
    public TroopEventView troopEvent => new(viewer, march);
    public UnitsAmountView units => new(isKnown ? march.Units : null);
    public string? flag => march.Kind switch
    {
        MarchKind.Adventure => "ADVENTURE",
        MarchKind.Escape => "ESCAPE",
        _ when march.IsFromAdventure => "ADVENTURE",
        _ => march.MovesHero ? "REDEPLOY_HERO" : null,
    };

    /// <summary>Which list of a village a movement belongs to; none when it does not concern the village, or nobody there sees it.</summary>
    public static string? KindFor(Village village, Village home, March march)
    {
        if (home == village)
        {
            return march.Kind switch
            {
                MarchKind.Return or MarchKind.Escape => "INCOMING_RETURNING",
                MarchKind.Reinforcement or MarchKind.Settling => "OUTGOING_REINFORCEMENT",
                MarchKind.Forwarding => "FORWARDED",
                _ => "OUTGOING_ATTACK",
            };
        }
        return march.Kind switch
        {
            MarchKind.Attack or MarchKind.Raid => "INCOMING_ATTACK",
            MarchKind.Reinforcement or MarchKind.Forwarding => "INCOMING_REINFORCEMENT",
            _ => null,
        };
    }
}

internal sealed class TroopEventView(Viewer viewer, March march)
{
    public MapCellView cellFrom => new(viewer, viewer.World.Terrain.ById(march.FromCell));
    public MapCellView cellTo => new(viewer, viewer.World.Terrain.ById(march.ToCell));

    /// <summary>Whoever was forwarded and called back helps again where he stood before.</summary>
    public int type => (int)(march is { Kind: MarchKind.Forwarding, IsRecalled: true } ? MarchKind.Reinforcement : march.Kind);
    public int markStatus => march.Mark;
    public long arrivalTime => march.ArrivesAt;
}
