namespace Velmora.LocalWorld.Data;

/// <summary>All types of buildings and units, by their numbers.</summary>
public static class Catalogue
{
    private static readonly Dictionary<int, BuildingType> BuildingsById =
        Table.Read("buildings.tsv").Rows.Select(row => new BuildingType(row)).ToDictionary(type => type.Id);

    private static readonly Dictionary<(int, int), UnitType> UnitsByNumber =
        Table.Read("units.tsv").Rows.Select(row => new UnitType(row)).ToDictionary(unit => (unit.Tribe, unit.Number));

    /// <summary>All tribes, the wild animals and the old people among them.</summary>
    public static IReadOnlyList<TribeType> Tribes { get; } =
        [.. Table.Read("tribes.tsv").Rows.Select(row =>
            new TribeType(row.Int("tribe"), row.Int("merchant_speed"), row.Int("merchant_load"), row.Number("wall_hardness")))];

    public static TribeType Tribe(int id) => Tribes.First(tribe => tribe.Id == id);

    public static IEnumerable<BuildingType> Buildings => BuildingsById.Values;

    public static BuildingType Building(int type) => BuildingsById[type];

    public static BuildingType? FindBuilding(int type) => BuildingsById.GetValueOrDefault(type);

    /// <summary>A unit of a tribe; 11 is the hero, whom all tribes share, and the trap has its own number.</summary>
    public static UnitType Unit(int tribe, int number) => UnitsByNumber[(number == Velmora.Rules.Units.Hero ? 0 : tribe, number)];

    public static UnitType? FindUnit(int tribe, int number) => UnitsByNumber.GetValueOrDefault((tribe, number));
}
