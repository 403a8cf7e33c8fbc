using Velmora.LocalWorld.Data;

namespace Velmora.LocalWorld.Simulation.Artefacts;

/// <summary>The powers of artefacts, and how they change hands. They come to light on one day, in the greatest villages.</summary>
public sealed class Relics(GameWorld world)
{
    private const int ActiveAfter = 24 * 3600;
    private const int Plan = 1;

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

    public bool IsActive(Artefact artefact) => world.Now >= artefact.TakenAt + ActiveAfter
        && world.FindVillage(artefact.VillageId)!.LevelOf(BuildingTypes.Treasury) >= TypeOf(artefact).Treasury;

    /// <summary>The strongest power of a kind that works in a village; 0 for none.</summary>
    public double StrengthIn(Village village, Power power) => world.State.Artefacts.Count == 0 ? 0 : world.State.Artefacts
        .Where(artefact => TypeOf(artefact).Kind == (int)power
            && (artefact.VillageId == village.Id || (TypeOf(artefact).IsForAccount && world.FindVillage(artefact.VillageId)!.PlayerId == village.PlayerId))
            && IsActive(artefact))
        .Select(artefact => TypeOf(artefact).Strength).DefaultIfEmpty().Max();

    /// <summary>The same as a factor, for powers that multiply.</summary>
    public double FactorIn(Village village, Power power) => Math.Max(1, StrengthIn(village, power));

    /// <summary>Whoever wins with his hero takes what the village keeps, if his own treasury is great enough and free.</summary>
    internal void Take(Clash clash, Village village)
    {
        if (clash.Survivors[^1] == 0 || world.State.Artefacts.Find(artefact => artefact.VillageId == village.Id) is not { } found)
            return;
        if (clash.Home.LevelOf(BuildingTypes.Treasury) < TypeOf(found).Treasury || world.State.Artefacts.Exists(artefact => artefact.VillageId == clash.Home.Id))
        {
            clash.Notes.Add($"{TypeOf(found).Name.English} stayed where it was: the hero had no treasury for it.");
            return;
        }

        world.SettleAll(world.Owner(village));
        world.SettleAll(world.Owner(clash.Home));
        found.Former.Add(new FormerOwner(village.PlayerId, village.Id, found.TakenAt));
        (found.VillageId, found.TakenAt) = (clash.Home.Id, world.Now);
        clash.Notes.Add($"The hero took {TypeOf(found).Name.English} home.");
    }

    /// <summary>Lets them come to light when their day has come.</summary>
    internal void Appear()
    {
        if (world.State.Artefacts.Count > 0 || world.Age < Calendar.Artefacts)
            return;

        var places = new Queue<Village>(world.State.Villages.Where(village => village.PlayerId != world.Human.Id).OrderByDescending(village => village.People));
        foreach (var (type, i) in ArtefactType.All.Select((type, i) => (type, i)).Where(entry => entry.type.Kind != Plan || world.Age >= Calendar.Plans)
            .OrderByDescending(entry => entry.type.Treasury))
        {
            for (var count = 0; count < type.Count && places.TryDequeue(out var village); count++)
                world.State.Artefacts.Add(new Artefact { Id = world.NextId(), Type = i, VillageId = village.Id, TakenAt = world.Now });
        }
    }
}
