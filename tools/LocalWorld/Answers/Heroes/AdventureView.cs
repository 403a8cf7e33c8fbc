/*
 * Shows the client adventure spots and the kinds of things that heroes own. A spot names its cell
 * by id, so AdventureView fetches the cell once and reads ground, position and travel time from
 * it. An item's attributes come from pairing its effects with the parts of its description.
 */
using System.Globalization;
using Velmora.LocalWorld.Data;

namespace Velmora.LocalWorld.Answers;

/// <summary>A place where something waits for the hero.</summary>
internal sealed class AdventureView(Viewer viewer, AdventureSpot spot)
{
    private readonly Land.Cell cell = viewer.World.Terrain.ById(spot.CellId);

    public int id => spot.Id;
    public int heroAdventureId => spot.Id;
    public int groundType => (int)cell.Ground;
    /// <summary>
    /// The var pattern always matches and only names the text, whose first letter is then raised.
    /// </summary>
    public string place => AdventureTable.PlaceAt(cell).ToString() is var name ? char.ToUpper(name[0], CultureInfo.InvariantCulture) + name[1..] : "";
    public int x => cell.X;
    public int y => cell.Y;
    public int mapId => cell.Id;
    public int difficulty => spot.Difficulty;
    public int travelingDuration => viewer.World.Adventures.Seconds(viewer.Player, cell);
}

/// <summary>A kind of thing as everybody sees it.</summary>
internal sealed class InventoryItemView(ItemType item)
{
    public int typeId => item.Id;
    public string name => item.Name;
    public string type => item.Type;
    public int quality => item.Quality;
    public bool isUsableIfDead => item.Use == "use when dead";
    public IEnumerable<InventoryItemAttributesView> attributes => InventoryItemAttributesView.Of(item);
}

internal sealed class InventoryItemAttributesView(ItemType item, string text, string effect, int number)
{
    /// <summary>
    /// These effects are shown as plain numbers; an effect not named here gets a percent sign.
    /// </summary>
    private readonly bool isPercent = effect is not ("MORE_FIGHTING_STRENGTH" or "MORE_CULTURE_POINTS" or "MORE_UNIT_ATTACK_DEFENCE" or "MORE_MOUNTED_HERO_SPEED" or "LESS_DAMAGE");

    public string unit => isPercent ? "%" : "";
    public bool sign => true;
    public double value => number;
    public string descriptionDetails => item.Description;
    public string effectDescription => text;
    public string effectType => effect;

    /// <summary>
    /// Pairs by position, the second effect with the second part of the text, and Zip stops at the
    /// shorter of the two. The item data must therefore keep both in the same order.
    /// </summary>
    public static IEnumerable<InventoryItemAttributesView> Of(ItemType item) =>
        item.Effects.Zip(item.Description.Split("; "), (effect, text) => new InventoryItemAttributesView(item, text, effect.Key, effect.Value));
}
