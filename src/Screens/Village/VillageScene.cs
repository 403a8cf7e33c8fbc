using System.Globalization;
using System.Numerics;
using DODezade.CameraManagement;
using DODezade.ResourceFields;
using DODezade.VillageView;
using Velmora.Framework;
using Velmora.Rules;

namespace Velmora.Screens.VillageViews;

/// <summary>Puts the scenes of the village's centre and of its fields together. One canvas unit is one unit of their world.</summary>
public static class VillageScene
{
    /// <summary>Of the land's picture; its middle is the middle of the world.</summary>
    public static readonly Vector2 Size = new(VillagePlan.Width, VillagePlan.Height);

    private const float HighestWindow = VillagePlan.Height + 2 * VillagePlan.Beyond;
    private const float NearestWidth = 300;

    /// <summary>Brings all fields between the open top bar and the bottom bar.</summary>
    private const float FieldsCentre = 43;

    /// <summary>Places for the pictures of the land. Mirrored, they go on to both sides: a camera that flies in or away sees more than its width.</summary>
    public static IEnumerable<Node> MakeLands(Node parent)
    {
        const float beyond = (VillagePlan.Height + VillagePlan.Beyond) / 2;
        foreach (var (name, middle) in new[] { ("ground", 0), ("above", beyond), ("below", -beyond) })
        {
            for (var side = -1; side <= 1; side++)
                yield return new(name, parent) { Position = new(side * Size.X, middle, 0), Scale = new(side == 0 ? 1 : -1, 1, 1) };
        }
    }

    public static void BuildVillage(Scene scene)
    {
        AddCamera(scene);
        var root = new Node("village");
        root.Add<DayNightController>();
        root.Add<VillageController>().slotIdToPositionList = [.. MakeMarkers(root)];
        root.Add<VillageBuildings>();
        AddSigns("village-signs", root);
        root.EnterScene(scene);
    }

    public static void BuildFields(Scene scene)
    {
        AddCamera(scene, FieldsCentre);
        var root = new Node("fields");
        var controller = root.Add<ResourceFieldsController>();
        controller.flashColor = new() { colorsDict = { [0] = new(0xFFFFF1B8) } };
        controller.slotIdToPositionList = [.. Enumerable.Range(1, FieldPlan.Count).Select(slot =>
            new Node($"marker {slot}", root) { Position = new(ToWorld(VillagePlan.Middle + FieldPlan.MiddleOf(slot)), 0) })];
        root.Add<FieldPictures>();
        AddSigns("field-signs", root);
        root.EnterScene(scene);
    }

    /// <summary>From the upper left corner of the land's picture to the world.</summary>
    public static Vector2 ToWorld(Vector2 place) => new(place.X - Size.X / 2, Size.Y / 2 - place.Y);

    private static void AddSigns(string view, Node parent)
    {
        var canvas = new Node("signs", parent);
        canvas.Add<Canvas>().IsInWorld = true;
        (canvas.Get<Canvas>()!.Order, canvas.Get<Box>()!.Size) = (1000, new(Size.X, HighestWindow));
        ViewLibrary.Make(view, canvas);
    }

    /// <param name="scene">Whose camera it is.</param>
    /// <param name="centre">How far above the middle of the land the camera looks.</param>
    private static void AddCamera(Scene scene, float centre = 0)
    {
        var node = new Node("Main Camera");
        var camera = node.Add<Camera>();
        // Beside the camera, not below it: they stay when it moves.
        var marks = new Node("marks");
        var middle = new Node("middle", marks) { Position = new(0, centre, 0) };
        var view = node.Add<ScreenConfigurationProvider>();
        view.Init(
            screenBorders: Mark("borders", Size.X, HighestWindow),
            optimalCenterPosition: middle,
            targetWidth: Mark("width", Size.X, 1),
            minimalWidth: Mark("least width", NearestWidth, 1),
            minimumOrthoSize: Mark("least height", 1, NearestWidth * Size.Y / Size.X),
            maximumOrthoSize: Mark("greatest height", 1, HighestWindow));
        var fitter = node.Add<CameraToSceneFitter>();
        (fitter.targetCamera, fitter.screenConfiguration) = (camera, view);
        marks.EnterScene(scene);
        node.EnterScene(scene);

        Sprite Mark(string name, float width, float height)
        {
            var mark = new Node(name, marks).Add<Sprite>();
            mark.Size = new(width, height);
            mark.Node.SetActive(false);
            return mark;
        }
    }

    private static IEnumerable<Node> MakeMarkers(Node root)
    {
        foreach (var (slot, column, row) in VillagePlan.Slots)
            yield return Mark(slot, VillagePlan.PlaceOf(column, row), row);
        yield return Mark(40, VillagePlan.Middle, 0);

        Node Mark(int slot, Vector2 place, int row)
        {
            var marker = new Node(slot.ToString(CultureInfo.InvariantCulture), root) { Position = new(ToWorld(place), 0) };
            // Further down is further in front, with room for effects between two rows.
            marker.Add<Sprite>().Order = 100 + (row + 3) * 10;
            return marker;
        }
    }
}
