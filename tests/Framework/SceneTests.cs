/*
 * Checks scene includes, layouts in the world, the configurable steps of a frame, shared materials
 * and small scene helpers in a running program without a window. Each test builds nodes, lets them
 * enter Scenes.Lasting, advances the program by frames or seconds, and then reads the nodes. The
 * order matters: components are set up before their node enters the scene, and work spread over
 * frames shows only after Run. The program keeps its files in a temporary folder made for each
 * test.
 */
using System.IO;
using System.Numerics;
using RADadedudev;
using RADadedudev.SceneInclude;
using SkiaSharp;
using Velmora.Engine;

namespace Velmora.Tests.Framework;

public sealed class SceneTests : IDisposable
{
    private readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("velmora-");
    private readonly Headless program;

    public SceneTests() => program = new(dataFolder: folder.FullName);

    public void Dispose()
    {
        // The program ends first, so that it no longer uses the folder when that is deleted.
        program.Dispose();
        folder.Delete(recursive: true);
    }

    [Fact]
    public void A_scene_is_loaded_once_for_all_that_include_it()
    {
        var (built, told) = (0, new List<Node>());
        SceneInclude.OnSceneIncluded += told.Add;
        Scenes.Register("part", scene =>
        {
            built++;
            var root = new Node("root");
            // The anchor marks the node to be taken over: the places receive "wanted" and not the
            // root above it.
            new Node("wanted", root).Add<SceneIncludeAnchor>();
            root.EnterScene(scene);
        });
        var places = new[] { new Node("first"), new Node("second") };
        foreach (var place in places)
        {
            place.Add<SceneInclude>().linkedScene = "part";
            place.EnterScene(Scenes.Lasting);
        }

        // One frame only starts the loading. The next tenth of a second completes it for both
        // places, with a single call of the builder.
        program.Frame();
        Assert.True(SceneInclude.IsSceneLoading());
        program.Run(0.1);
        Assert.Equal((1, 2, false), (built, told.Count, SceneInclude.IsSceneLoading()));
        Assert.All(places, static place => Assert.Equal(("wanted", true), (place.Children.Single().Name, place.Children[0].Active)));
        // The loaded scene is only a source: once its content has been handed out it is gone
        // again, and so is the component that asked for it.
        Assert.DoesNotContain(Scenes.Loaded, static scene => scene.Name == "part");
        Assert.Null(places[0].Get<SceneInclude>());
    }

    /// <summary>
    /// The node's own box is 70 wide, the included one 30. With ThisLayout the content takes the 70
    /// and the node stays beside it; with IncludedLayout the content keeps its 30 and the node is
    /// gone.
    /// </summary>
    [Theory]
    [InlineData(SceneInclude.Behaviour.ReplaceAndThisLayout, "before own content after", 70)]
    [InlineData(SceneInclude.Behaviour.ReplaceAndIncludedLayout, "before content after", 30)]
    public void Included_content_can_take_the_place_of_a_node(SceneInclude.Behaviour behaviour, string order, float width)
    {
        Scenes.Register("part", static scene =>
        {
            var content = new Node("content");
            content.Add<Box>().Pin(default, new(30, 30));
            content.EnterScene(scene);
        });
        var parent = new Node("parent");
        _ = new Node("before", parent);
        var own = new Node("own", parent);
        own.Add<Box>().Pin(default, new(70, 70));
        own.Add(new SceneInclude { linkedScene = "part", includeBehaviour = behaviour });
        _ = new Node("after", parent);
        parent.EnterScene(Scenes.Lasting);
        program.Run(0.1);
        // Both sides are sorted, so this checks which children there are and not their sequence.
        Assert.Equal(order.Split(' ').Order(), parent.Children.Select(static child => child.Name).Order());
        Assert.Equal(width, parent.Find("content")!.Get<Box>()!.Width);
    }

    [Fact]
    public void Nodes_in_the_world_are_stacked_by_their_sizes()
    {
        var layout = new Layout3D { spacing = 1, positioning = Layout3D.Positioning.Center };
        var node = new Node("layout");
        node.Add(layout);
        var elements = new[] { 2f, 3, 4 }.Select(width =>
        {
            var element = new Node("element", node);
            element.Add(new Layout3DElement { overwriteWidth = width, overwriteHeight = 1 });
            return element;
        }).ToArray();
        node.EnterScene(Scenes.Lasting);
        program.Run(0.1);
        // The widths 2, 3 and 4 with two gaps of 1 make 11, so the row runs from -5.5 to 5.5. The
        // first centre is -5.5 + 1 = -4.5, the second -2.5 + 1.5 = -1, the third 1.5 + 2 = 3.5.
        Assert.Equal([-4.5f, -1, 3.5f], elements.Select(static element => element.Position.X));
        Assert.Equal(11, layout.preferredWidth);

        // Hiding an element does not move the others by itself; the layout has to be asked. Then 2
        // + 1 + 4 = 7 starts at -3.5, which gives the centres -2.5 and 1.5.
        elements[1].SetActive(false);
        program.Run(0.1);
        Assert.Equal(3.5f, elements[2].Position.X);
        layout.RequestUpdateCheck();
        program.Run(0.1);
        Assert.Equal([-2.5f, 1.5f], new[] { elements[0].Position.X, elements[2].Position.X });
    }

    [Fact]
    public void Layouts_in_the_world_stand_in_each_other()
    {
        var outer = new Node("outer");
        outer.Add(new Layout3D { direction = Layout3D.Direction.Horizontal });
        var inner = new Node("inner", outer);
        inner.Add(new Layout3D { direction = Layout3D.Direction.Vertical, spacing = 2 });
        foreach (var height in new[] { 4f, 6 })
            new Node("element", inner).Add(new Layout3DElement { overwriteWidth = 10, overwriteHeight = height });
        outer.EnterScene(Scenes.Lasting);
        program.Run(0.2);
        // The inner layout stacks 4 and 6 with a gap of 2 to a height of 12 at a width of 10, and
        // the outer one has to take over that size from it.
        Assert.Equal((10, 12), (outer.Get<Layout3D>()!.preferredWidth, outer.Get<Layout3D>()!.preferredHeight));
        Assert.Equal(0.5f, inner.Get<Layout3D>()!.otherDirectionForcedFactor);
    }

    [Fact]
    public void Steps_of_a_frame_are_listed_in_a_file_and_can_be_left_out()
    {
        var list = new VelmoraPlayerLoop("steps");
        list.RecursiveInit(FrameSteps.All);
        Assert.Equal((1, true), list.Get("Update"));
        Assert.Equal((2, true), list.Get("Tweens"));
        list.SetActive("Tweens", false);
        list.SaveToFile();

        // The same name leads to the same file, so this second list reads what the first one
        // saved.
        var read = new VelmoraPlayerLoop("steps");
        read.LoadFromFile();
        Assert.Equal((list.Count, list.CountActive, list.ToJson()), (read.Count, read.CountActive, read.ToJson()));
        // Unreadable text leaves the list as it was, whereas an unknown step name throws.
        read.OverrideFromJson("nonsense");
        Assert.Equal(list.Count, read.Count);
        Assert.Throws<ArgumentException>(() => read.SetActive("Dreaming", true));
        // A name that climbs upwards must still lead to a path that begins with the data folder.
        Assert.StartsWith(folder.FullName, read.getFullpath("../../out"));

        var moved = 0f;
        Tween.Run(0.1f, share => moved = share);
        var node = new Node("steps");
        // Puts the list without "Tweens" in force when the node enters the scene. The tween lasts
        // 0.1 seconds, so after half a second it would be at 1 if its step still ran.
        node.Add<PlayerLoopOverride>().playerLoop = read;
        node.EnterScene(Scenes.Lasting);
        program.Run(0.5);
        Assert.InRange(moved, 0, 0.5f);
        // An empty list brings all steps back, so the tween can finish. Measuring has to be on
        // before the next run, or that run would leave no entry for "Tweens".
        FrameSteps.LeaveOut([]);
        FrameSteps.Measure(isOn: true);
        program.Run(0.2);
        Assert.Equal(1, moved);
        Assert.Contains("Tweens", FrameSteps.Measured!.Keys);
    }

    [Fact]
    public void Equal_settings_share_a_material()
    {
        var pictures = new[] { new Node("a"), new Node("b") };
        foreach (var node in pictures)
        {
            node.Add<Image>().Material = Material.Parse("grey");
            node.Add<MaterialColorSetter>().floatValue = 0.5f;
            node.EnterScene(Scenes.Lasting);
        }

        var (first, second) = (pictures[0].Get<Image>()!, pictures[1].Get<Image>()!);
        Assert.Same(first.Material, second.Material);
        Assert.Equal(0.5f, first.Material!.First);
        // At 1 the setter has nothing to alter, so the picture returns to the very material that
        // Parse gives for "grey".
        pictures[0].Get<MaterialColorSetter>()!.floatValue = 1;
        Assert.Same(Material.Parse("grey"), first.Material);
        pictures[1].Get<MaterialColorSetter>()!.color = SKColors.Red;
        Assert.NotSame(first.Material, second.Material);
    }

    [Fact]
    public void Helpers_of_scenes_do_what_they_say()
    {
        var (hidden, node) = (new Node("hidden"), new Node("node"));
        var unwanted = node.Add<Layout3DElement>();
        node.Add(new SetEnableStateOnStartup { objectsToSet = [hidden], activeStateAfterStartup = false });
        node.Add(new RemoveComponentsOnStartup { componentsToRemove = [unwanted] });
        node.EnterScene(Scenes.Lasting);
        // The component is removed as soon as the node enters the scene, while the active state
        // changes only with the frame that follows.
        Assert.Null(node.Get<Layout3DElement>());
        program.Frame();
        Assert.False(hidden.ActiveSelf);

        Assert.Empty(RectIntExtension.RelativeComplement(new(0, 0, 2, 2), new(0, 0, 2, 2)));
        // Lists the cells of the first rectangle that the second does not cover, x by x with y
        // rising within. An empty second one leaves all four; one that starts at x = 1 leaves the
        // column at 0.
        Assert.Equal([(0, 0), (0, 1), (1, 0), (1, 1)], RectIntExtension.RelativeComplement(new(0, 0, 2, 2), default));
        Assert.Equal([(0, 0), (0, 1)], RectIntExtension.RelativeComplement(new(0, 0, 2, 2), new(1, 0, 5, 5)));
        Assert.Equal(Vector3.Zero, node.Position);
    }
}
