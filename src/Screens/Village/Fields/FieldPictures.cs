/*
 * Builds the ground, a clickable node for every field and one for the village in the middle, and
 * from then on only changes which pictures they show. The sibling ResourceFieldsController gives
 * positions and data, and its slotPositions must be filled before OnCreated runs here, since
 * MakeField reads them by slot number. Show runs once at the end of the setup and again when
 * resourceFields or currentVillage changes. Taps go back to the controller.
 */
using System.Numerics;
using DODezade.ResourceFields;
using RADadedudev.PointerExtension;
using Velmora.Rules;

namespace Velmora.Screens.VillageViews;

/// <summary>Draws the fields of the current village, and takes the taps on them.</summary>
public sealed class FieldPictures : Component
{
    private const int OrderOfFields = 10;
    private const float VillageWidth = 192;

    /// <summary>The village in the middle can be hit here.</summary>
    private static readonly Vector2 MiddleSize = new(140, 120);

    private readonly Dictionary<int, (MoonlitSprite Picture, ResourceFieldUpgradeAnimation Animation)> fields = [];
    private readonly List<MoonlitSprite> grounds = [];
    private ResourceFieldsController controller = null!;
    private MoonlitSprite village = null!;

    protected override void OnCreated()
    {
        controller = Sibling<ResourceFieldsController>();
        foreach (var land in VillageScene.MakeLands(Node))
            grounds.Add(MoonlitSprite.Make(land, order: 0));

        for (var slot = 1; slot <= FieldPlan.Count; slot++)
            fields.Add(slot, MakeField(slot));
        var middle = new Node("village", Node) { Position = new(VillageScene.ToWorld(VillagePlan.Middle), 0) };
        village = MoonlitSprite.Make(middle, OrderOfFields + 100, VillageWidth);
        middle.Add<BoxArea>().Size = MiddleSize;
        middle.Add<PointerDatabinding>().AddClickCallback(_ => controller.SwitchToVillageView());
        controller.ObserveProperty(nameof(controller.resourceFields), Show);
        controller.ObserveProperty(nameof(controller.currentVillage), Show);
        Show();
    }

    private (MoonlitSprite Picture, ResourceFieldUpgradeAnimation Animation) MakeField(int slot)
    {
        // In the plan y grows downwards, and the order rises by one for every 20 units: were
        // Size.Y 800, a middle at y 100 would give 10 + 500 / 20 = 35.
        var middle = FieldPlan.MiddleOf(slot);
        var node = new Node($"field {slot}") { Position = controller.slotPositions[slot] };
        // Further down is further in front.
        var picture = MoonlitSprite.Make(node, OrderOfFields + (int)((middle.Y + VillageScene.Size.Y / 2) / 20));
        // The area wants corners relative to the node with y up, so y is turned round: a corner 30
        // below the middle becomes -30.
        node.Add<PolygonArea>().Points = [.. FieldPlan.Outline(slot).Select(corner => new Vector2(corner.X - middle.X, middle.Y - corner.Y))];
        node.Add<PointerDatabinding>().AddClickCallback(_ => controller.OpenMenuBySlotId(slot));
        var animation = node.Add<ResourceFieldUpgradeAnimation>();
        animation.slotId = slot;
        // The animation needs slotId and a controller among its parents in OnCreated, so the node
        // joins the tree last, when slotId is set.
        node.SetParent(Node);
        return (picture, animation);
    }

    private void Show()
    {
        // Without a village or a tribe no picture name can be formed, so what is shown stays as it
        // is.
        if (controller.currentVillage is not { tribeId: > 0 and var tribe } current)
            return;
        foreach (var ground in grounds)
            ground.Source = $"fields/{ground.Node.Name}-{tribe}";
        village.Source = $"vid{tribe}dorf{current.size}";
        foreach (var field in controller.resourceFields)
        {
            // Entries without a building, or with a slot outside the plan, have no picture here to
            // change.
            if (field.building is not { } building || !fields.TryGetValue(building.slotId, out var shown))
                continue;
            shown.Animation.landDistribution = current.landDistribution;
            shown.Picture.Source = $"fields/{tribe}-{building.buildingTypeId}-{building.slotId}-{BuildingPicture.Stage(building.level)}";
        }
    }
}
