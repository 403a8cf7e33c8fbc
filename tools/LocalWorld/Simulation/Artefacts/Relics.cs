using Velmora.LocalWorld.Data;
using Velmora.LocalWorld.Land;

namespace Velmora.LocalWorld.Simulation.Artefacts;

/// <summary>The powers of artefacts, and how they change hands. They come to light on one day, in the greatest villages.</summary>
public sealed class Relics(GameWorld world)
{
    private const int ActiveAfter = Duration.Day;

    /// <summary>The strongest animal there is.</summary>
    private const int Watchbeast = 10;

    private const int LeastGuards = 20;

    /// <summary>Of the crop that a village has left.</summary>
    private const double MostForGuards = 0.8;

    /// <summary>The kind of artefact without which a wonder doesn't grow.</summary>
    internal const int WonderPlan = 1;

    /// <summary>The kind that has another one's power each day.</summary>
    private const int Mask = 0;

    /// <summary>What masks can turn into: powers that nobody has to reckon with beforehand.</summary>
    private static readonly Power[] Faces = [Power.Durability, Power.Marching, Power.Scouting, Power.Training, Power.Confusion];

    private readonly WonderSites sites = new(world);

    /// <summary>The numbers that clients know the powers by.</summary>
    public enum Power
    {
        Durability = 2,
        Marching = 4,
        Scouting = 5,
        Upkeep = 6,
        Training = 8,
        GreatStores = 9,
        Confusion = 10,
    }

    internal static ArtefactType TypeOf(Artefact artefact) => ArtefactType.All[artefact.Type];

    public IEnumerable<Artefact> Of(Player player) => world.State.Artefacts.Where(artefact => world.FindVillage(artefact.VillageId)!.PlayerId == player.Id);

    /// <summary>Whose power an artefact has today: its own, unless it is a mask.</summary>
    internal ArtefactType FaceOf(Artefact artefact)
    {
        var type = TypeOf(artefact);
        if (type.Kind != Mask)
            return type;
        var face = Faces[Chance.Hash(artefact.Id, world.Today, 0) % (uint)Faces.Length];
        return ArtefactType.All.First(other => other.Kind == (int)face && other.Size == type.Size);
    }

    public static long ActiveFrom(Artefact artefact) => artefact.TakenAt + ActiveAfter;

    public bool IsActive(Artefact artefact) => world.Now >= ActiveFrom(artefact)
        && world.FindVillage(artefact.VillageId)!.LevelOf(BuildingTypes.Treasury) >= TypeOf(artefact).Treasury;

    /// <summary>The strongest power of a kind that works in a village; 0 for none.</summary>
    public double StrengthIn(Village village, Power power)
    {
        // Asked with every look at a stock, so the quickest question comes first.
        var strongest = 0.0;
        foreach (var artefact in world.State.Artefacts)
        {
            if ((artefact.VillageId == village.Id || (world.FindVillage(artefact.VillageId)!.PlayerId == village.PlayerId && TypeOf(artefact).IsForAccount))
                && FaceOf(artefact) is var face && face.Kind == (int)power && face.Strength > strongest && IsActive(artefact))
                strongest = face.Strength;
        }
        return strongest;
    }

    /// <summary>The same as a factor, for powers that multiply.</summary>
    public double FactorIn(Village village, Power power) => Math.Max(1, StrengthIn(village, power));

    /// <summary>What the cellars of a village hide of each resource.</summary>
    public int HiddenIn(Village village) => (int)(village.Hidden * FactorIn(village, Power.Confusion));

    /// <summary>Whoever wins with his hero takes what the village keeps, once its treasury is destroyed and if his own is great enough and has room.</summary>
    internal void Take(Clash clash, Village village)
    {
        if (clash.Survivors[^1] == 0 || world.State.Artefacts.Find(artefact => artefact.VillageId == village.Id) is not { } found)
            return;
        if (village.LevelOf(BuildingTypes.Treasury) > 0)
        {
            clash.Notes.Add($"Not taken: {TypeOf(found).Name.English}. The treasury around it still stands.");
            return;
        }
        var treasury = clash.Home.LevelOf(BuildingTypes.Treasury);
        if (treasury < TypeOf(found).Treasury)
        {
            clash.Notes.Add($"Not taken: {TypeOf(found).Name.English}. The hero has no treasury for it.");
            return;
        }
        if (world.State.Artefacts.Count(artefact => artefact.VillageId == clash.Home.Id) >= Catalogue.Building(BuildingTypes.Treasury).Effect(treasury))
        {
            clash.Notes.Add($"Not taken: {TypeOf(found).Name.English}. The hero's treasury is full.");
            return;
        }

        world.Bulletin.Tell(News.ArtefactTaken, world.Owner(clash.Home), world.Owner(village), TypeOf(found));
        world.Bulletin.Tell(News.ArtefactLost, world.Owner(village), world.Owner(clash.Home), TypeOf(found));
        Pass(found, world.Owner(clash.Home), clash.Home);
        clash.Notes.Add($"The hero took {TypeOf(found).Name.English} home.");
    }

    /// <summary>Whoever takes a village has what it keeps.</summary>
    internal void Follow(Village village, Player winner) =>
        world.State.Artefacts.FindAll(artefact => artefact.VillageId == village.Id).ForEach(artefact => Pass(artefact, winner, village));

    private void Pass(Artefact artefact, Player winner, Village to)
    {
        var from = world.FindVillage(artefact.VillageId)!;
        world.SettleAll(world.Owner(from));
        world.SettleAll(winner);
        artefact.Former.Add(new FormerOwner(from.PlayerId, from.Id, artefact.TakenAt));
        (artefact.VillageId, artefact.TakenAt) = (to.Id, world.Now);
    }

    /// <summary>Whether a player has a plan of the wonder and can read it.</summary>
    public bool HasWonderPlan(Player player) => Of(player).Any(artefact => TypeOf(artefact).Kind == WonderPlan && IsActive(artefact));

    /// <summary>Lets each kind come to light on its day, in the greatest villages that keep nothing yet. With the plans come the places for wonders.</summary>
    internal void Appear()
    {
        if (world.Age < Calendar.Artefacts)
            return;
        if (world.Age >= Calendar.Plans)
            sites.Open();

        var known = world.State.Artefacts.Select(artefact => TypeOf(artefact).Kind).ToHashSet();
        var due = ArtefactType.All.Select((type, i) => (type, i)).Where(entry => !known.Contains(entry.type.Kind)
            && (entry.type.Kind != WonderPlan || world.Age >= Calendar.Plans)).OrderByDescending(entry => entry.type.Treasury).ToList();
        if (due.Count == 0)
            return;

        var keepers = world.State.Artefacts.Select(artefact => artefact.VillageId).ToHashSet();
        var places = new Queue<Village>(world.State.Villages.Where(village => village.PlayerId != world.Human.Id && !keepers.Contains(village.Id))
            .OrderByDescending(village => village.People));
        foreach (var (type, i) in due)
        {
            for (var count = 0; count < type.Count && places.TryDequeue(out var village); count++)
            {
                world.State.Artefacts.Add(new Artefact { Id = world.NextId(), Type = i, VillageId = village.Id, TakenAt = world.Now });
                Guard(village, type);
            }
        }
    }

    /// <summary>Beasts keep watch: as many as the village can feed beside its people, and most of them where the power is greatest.</summary>
    private void Guard(Village village, ArtefactType type)
    {
        world.Settle(village);
        var beast = Catalogue.Unit(Tribes.Nature, Watchbeast);
        var crop = (world.Production(village).Amounts[3] - world.UpkeepOf(village)) * (type.IsUnique ? MostForGuards : type.IsForAccount ? MostForGuards * 3 / 4 : MostForGuards / 2);
        village.Animals[Watchbeast - 1] += Math.Max(LeastGuards, (int)(crop / beast.Upkeep));
    }
}
