/*
 * Gives every slot of the sibling VillageController a node with a picture, a tap area and a
 * VillageBuildingController, and draws the ground and the two halves of the wall around them.
 * OnCreated subscribes to the controller's lists and wall, then runs ShowSlots and FollowWall once
 * for what is already there. ShowSlots and changes of the wall's slot lead to ShowLand, which
 * picks the pictures by tribe and wall level. Taps, hovering and long presses are passed to the
 * controller. Prepare is static, so it can load pictures before any of this exists.
 */
using System.Numerics;
using DODezade.Utilities;
using DODezade.VillageView;
using RADadedudev.PointerExtension;
using Velmora.Rules;

namespace Velmora.Screens.VillageViews;

/// <summary>Draws what <see cref="VillageController"/> tells: land, wall and buildings, and takes the taps on them.</summary>
public sealed class VillageBuildings : Component
{
    /// <summary>
    /// A building stands between the two halves of the wall if its sortingOrder lies between this
    /// and OrderOfFrontWall.
    /// </summary>
    private const int OrderOfBackWall = 10;
    private const int OrderOfFrontWall = 900;

    /// <summary>The middle of the plot in a building's picture.</summary>
    public static readonly Vector2 PlotInPicture = new(0.5f, 0.245f);

    /// <summary>The plot, and the house on it.</summary>
    private static readonly Vector2[] TapArea = [new(0, -33), new(66, 0), new(52, 62), new(-52, 62), new(-66, 0)];

    /// <summary>
    /// By the BuildingInfo itself, which VillageController keeps for a slot, so a node outlives
    /// changes of what is built there.
    /// </summary>
    private readonly Dictionary<BuildingInfo, Node> shown = [];
    private readonly List<DayNightSprite> grounds = [];
    private Node? wall;
    private WallArea? wallArea;
    private VillageController controller = null!;
    private DayNightController light = null!;
    private DayNightSprite backWall = null!;
    private DayNightSprite frontWall = null!;

    /// <summary>Each tribe has its own ground under an empty plot.</summary>
    public static string PictureOf(int tribe, int spriteIndex, int level) => spriteIndex switch
    {
        0 => BuildingPicture.Name(tribe * 1000, level: 0),
        _ when level == 0 => "buildings/site",
        _ => BuildingPicture.Name(spriteIndex, level),
    };

    /// <summary>Lets the pictures of a village come while its scene is still being put together.</summary>
    public static void Prepare(OwnVillage village)
    {
        // Lower slot numbers are the resource fields, which are not drawn here.
        foreach (var building in village.buildings?.Where(static building => building.slotId >= VillageSlotIds.Slot19) ?? [])
        {
            // The wall has no single picture but two halves, and none at level 0.
            if (building.slotId != VillageSlotIds.CityWall)
                Bring(PictureOf(village.tribeId, BuildingPicture.Number(village.tribeId, building.buildingTypeId, building.level), building.level));
            else if (building.level > 0)
            {
                Bring(WallOf(village.tribeId, building.level, "front"));
                Bring(WallOf(village.tribeId, building.level, "back"));
            }
        }

        Bring(LandOf(village.tribeId));

        // Takes the name for the present hour, so that the picture prepared is the one shown
        // first.
        static void Bring(string name) => Picture.Get(DayNightSprite.AtThisHour(name)).Prepare();
    }

    protected override void OnCreated()
    {
        (controller, light) = (Sibling<VillageController>(), Sibling<DayNightController>());
        foreach (var land in VillageScene.MakeLands(Node))
            grounds.Add(DayNightSprite.Make(land, land.Name, order: 0, light, isGround: true));

        backWall = DayNightSprite.Make(Node, "back of the wall", OrderOfBackWall, light);
        frontWall = DayNightSprite.Make(Node, "front of the wall", OrderOfFrontWall, light);
        controller.ObserveProperty(nameof(controller.buildings), ShowSlots);
        controller.ObserveProperty(nameof(controller.emptySlots), ShowSlots);
        controller.ObserveProperty(nameof(controller.wall), FollowWall);
        ShowSlots();
        FollowWall();
    }

    /// <summary>
    /// Without a part it names the ground itself: tribe 2 gives village/ground-2.
    /// </summary>
    private static string LandOf(int tribe, string part = "ground") => $"village/{part}-{tribe}";

    /// <summary>
    /// Goes by stage, so levels within one stage share a picture.
    /// </summary>
    private static string WallOf(int tribe, int level, string half) => $"village/wall-{tribe}-{BuildingPicture.Stage(level)}-{half}";

    private void ShowSlots()
    {
        // A slot moves from emptySlots to buildings when something is built on it; looking through
        // both finds its node either way and makes no second one.
        foreach (var slot in controller.buildings.Concat(controller.emptySlots))
        {
            if (!shown.ContainsKey(slot))
                shown.Add(slot, Make(slot));
        }

        // Slots in neither list are hidden and not removed, such as those that a wonder takes up.
        foreach (var (slot, node) in shown)
            node.SetActive(controller.buildings.Contains(slot) || controller.emptySlots.Contains(slot));
        ShowLand();
    }

    private void FollowWall()
    {
        if (controller.wall is not { } slot)
            return;
        // Node, area and taps are made once. The taps hold on to this slot, which works because
        // VillageController creates its wall object once and then reuses it.
        if (wall is null)
        {
            wall = new("wall", Node) { Position = new(VillageScene.ToWorld(VillagePlan.Middle), 0) };
            wallArea = wall.Add<WallArea>();
            backWall.PointTo(wall);
            frontWall.PointTo(wall);
            TakeTaps(wall, slot);
        }

        // A new level changes the slot's content and not controller.wall, so the slot itself has
        // to be observed.
        slot.ObserveWhole(ShowLand);
    }

    private void ShowLand()
    {
        // Picture names need the tribe, so nothing changes until it is known.
        if (controller.ownVillage is not { tribeId: > 0 and var tribe })
            return;
        foreach (var ground in grounds)
            ground.Source = LandOf(tribe, ground.Node.Name);
        // A wall slot whose building has type 0 counts as level 0, whatever else it holds.
        var level = controller.wall?.building is { buildingTypeId: > 0 } standing ? standing.level : 0;
        // Also active where a wall could still be built, so that its place can be tapped;
        // otherwise it takes no taps.
        wall?.SetActive(controller.isWallMissing || controller.wall?.building is { buildingTypeId: > 0 });
        if (wallArea is not null)
            wallArea.IsStanding = level > 0;
        backWall.Source = level > 0 ? WallOf(tribe, level, "back") : "";
        frontWall.Source = level > 0 ? WallOf(tribe, level, "front") : "";
    }

    private Node Make(BuildingInfo slot)
    {
        var node = new Node("slot", Node);
        var image = DayNightSprite.Make(node, "building", order: 0, light);
        // Puts the middle of the plot on the node's position, round which TapArea is measured too.
        image.Pivot = PlotInPicture;
        image.PointTo(node);
        node.Add<PolygonArea>().Points = TapArea;
        TakeTaps(node, slot);
        // The image is assigned first: setting buildingInfo can run BuildingChanged at once, and
        // that skips picture and place while image is null.
        var view = node.Add<VillageBuildingController>();
        (view.image, view.buildingInfo) = (image, slot);
        return node;
    }

    private void TakeTaps(Node node, BuildingInfo slot)
    {
        var click = node.Add<PointerDatabinding>();
        click.AddClickCallback(_ => Open(slot));
        click.AddCallback(PointerDatabinding.BindingTarget.PointerEnter, _ => controller.PointAt(slot));
        // Null takes the name's opacity to 0 but leaves pointedAt, so the text stays while it
        // fades.
        click.AddCallback(PointerDatabinding.BindingTarget.PointerExit, _ => controller.PointAt(null));
        // The long press has a binding of its own, as targetType is set for the binding and the
        // first one must go on taking clicks.
        var hold = node.Add<PointerDatabinding>();
        hold.targetType = PointerDatabinding.BindingTarget.LongPress;
        hold.AddCallback(PointerDatabinding.BindingTarget.InternalLongPress, _ => controller.OpenRing(slot));
    }

    private void Open(BuildingInfo slot)
    {
        // The finger that opened the ring is let go.
        if (StageServiceProvider.Get<ISharedUIService>().BuildingRadialMenuController is { isOpen: true })
            return;
        // Leads to the construction window for a free spot and to the building's own window
        // otherwise.
        controller.OpenSlot(slot);
    }
}
