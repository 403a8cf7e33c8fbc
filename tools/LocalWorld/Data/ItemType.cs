using System.Globalization;

namespace Velmora.LocalWorld.Data;

/// <summary>A kind of thing that heroes find, wear and use up.</summary>
public sealed class ItemType
{
    private readonly Dictionary<string, int> effects;
    private readonly Wording name;
    private readonly Wording description;

    private ItemType(Table.Row row)
    {
        Id = row.Int("id");
        name = row.Wording();
        description = row.Wording("text_en", "text_de");
        Slot = row.Text("slot");
        Type = row.Text("type");
        Quality = row.Int("quality");
        Use = row.Text("use");
        Silver = row.Int("silver");

        // Things that are used up only have a number: what one of them does.
        var pairs = row.Text("effects").Split(';', StringSplitOptions.RemoveEmptyEntries);
        effects = pairs.Where(pair => pair.Contains(':')).Select(pair => pair.Split(':'))
            .ToDictionary(pair => pair[0], pair => int.Parse(pair[1], CultureInfo.InvariantCulture));
        Value = effects.Count > 0 || pairs.Length == 0 ? 0 : int.Parse(pairs[0], CultureInfo.InvariantCulture);

        if (row.Text("unit").Split(':') is [var tribe, var unit])
            (Tribe, Unit) = (int.Parse(tribe, CultureInfo.InvariantCulture), int.Parse(unit, CultureInfo.InvariantCulture));
    }

    public static IReadOnlyDictionary<int, ItemType> All { get; } =
        Table.Read("items.tsv").Rows.Select(row => new ItemType(row)).ToDictionary(type => type.Id);

    public int Id { get; }
    public string Name => name;
    public string Description => description;

    /// <summary>The same for all its qualities.</summary>
    public string Kind => name.English.Split(" of the ")[0];

    /// <summary>Where it is worn.</summary>
    public string Slot { get; }

    public string Type { get; }
    public int Quality { get; }
    public string Use { get; }
    public int Silver { get; }

    /// <summary>What one of those does that are used up.</summary>
    public int Value { get; }

    /// <summary>The unit that a weapon makes stronger; 0 for none.</summary>
    public int Unit { get; }

    public int Tribe { get; }

    public bool IsConsumable => Type == "consumable";

    public IReadOnlyDictionary<string, int> Effects => effects;

    public int Effect(string kind) => effects.GetValueOrDefault(kind);
}
