/*
 * Checks what a touch or mouse does to a field in the world, with and without a canvas above it.
 * The constructor builds a lasting scene with a configuration, a main camera and one field, and
 * records the names of the field's callbacks in told in the order they arrive. Tests then send
 * input through the headless client at Middle, which lies over the field, and read either told or
 * the state of MouseInfo. Input needs a following frame before a release has had its full effect.
 */
using System.Numerics;
using RADadedudev;
using RADadedudev.PointerExtension;
using Velmora.Engine;

namespace Velmora.Tests.Framework.Binding;

/// <summary>A finger on the world, and on canvases that lie over it.</summary>
public sealed class PointerTests : IDisposable
{
    private static readonly Vector2 Middle = new(300, 480);

    private readonly Headless client = new();
    private readonly Node world = new("world");
    private readonly List<string> told = [];
    private readonly PointerDatabinding binding;

    public PointerTests()
    {
        // It begins to watch when it is first asked for.
        Assert.Null(MouseInfo.instance.mouseOver);
        world.EnterScene(Scenes.Lasting);
        world.Add<GameHelper>().frameworkConfig = new();
        new Node("camera", world) { Tag = "MainCamera" }.Add<Camera>();
        var field = new Node("field", world);
        field.Add(new BoxArea { Size = new(2, 2) });
        binding = field.Add<PointerDatabinding>();
        foreach (var kind in new[] { PointerDatabinding.BindingTarget.PointerDown, PointerDatabinding.BindingTarget.PointerUp, PointerDatabinding.BindingTarget.PointerClick })
            binding.AddCallback(kind, _ => told.Add(kind.ToString()));
        // It follows the pointer from its first use on, and any of these tests may be the first.
        Assert.NotNull(MouseInfo.instance);
        // Runs one frame before the first input, so that the nodes just added are in place when a
        // test presses.
        client.Frame();
    }

    public void Dispose() => client.Dispose();

    /// <summary>
    /// With a way given, the press is a drag over five frames and seconds is not used; otherwise
    /// the finger rests for that long. The closing frame lets the release be handled before the
    /// caller asserts.
    /// </summary>
    private void Press(double seconds, Vector2 way = default)
    {
        if (way != default)
        {
            client.Drag(Middle, Middle + way, frames: 5);
        }
        else
        {
            client.Press(Middle);
            client.Run(seconds);
            client.Release(Middle);
        }

        client.Frame();
    }

    /// <summary>
    /// A click is told before the PointerUp of the same press. Holding for 0.6 seconds or moving by
    /// 25 loses the click but keeps down and up.
    /// </summary>
    [Theory]
    [InlineData(0.1, 0, "PointerDown PointerClick PointerUp")]
    [InlineData(0.6, 0, "PointerDown PointerUp")]
    [InlineData(0.1, 25, "PointerDown PointerUp")]
    public void A_short_press_that_stays_is_a_click(double seconds, float way, string expected)
    {
        var clicked = new List<Node?>();
        MouseInfo.OnElementClicked += clicked.Add;
        Press(seconds, new(way, 0));
        Assert.Equal(expected, string.Join(' ', told));
        Assert.Equal(expected.Contains("Click") ? [binding.Node] : [], clicked);
        Assert.False(MouseInfo.instance.mouseClicked);
    }

    /// <summary>
    /// The way must be longer than 30: 31 counts and 30 does not. The larger axis decides, and at
    /// 40 by 40 the vertical one wins. Positive y is up.
    /// </summary>
    [Theory]
    [InlineData(31, 5, MouseInfo.Direction.Right)]
    [InlineData(-31, 5, MouseInfo.Direction.Left)]
    [InlineData(40, 40, MouseInfo.Direction.Up)]
    [InlineData(0, -31, MouseInfo.Direction.Down)]
    [InlineData(30, 0, null)]
    public void A_press_that_wanders_is_a_swipe(float x, float y, MouseInfo.Direction? expected)
    {
        MouseInfo.Direction? swiped = null;
        MouseInfo.instance.OnSwipe += direction => swiped = direction;
        Press(0.1, new(x, y));
        Assert.Equal(expected, swiped);
    }

    /// <summary>
    /// The canvas is reported as isOverUi in both cases. On layer 13 the world below is hit all the
    /// same and gets its click; on layer 0 it gets neither.
    /// </summary>
    [Theory]
    [InlineData(0, false)]
    [InlineData(13, true)]
    public void A_canvas_hides_the_world_except_on_some_layers(int layer, bool expected)
    {
        var canvas = new Node("canvas", world) { Layer = layer };
        canvas.Add<Canvas>();
        canvas.Add<Panel>();
        client.Frame();
        client.Press(Middle);
        Assert.Equal((expected, canvas), (MouseInfo.instance.mouseHasHit, MouseInfo.instance.isOverUi));
        client.Release(Middle);
        client.Frame();
        Assert.Equal(expected, told.Contains("PointerClick"));
    }

    [Fact]
    public void A_mouse_is_on_something_without_a_press()
    {
        foreach (var kind in new[] { PointerDatabinding.BindingTarget.PointerEnter, PointerDatabinding.BindingTarget.PointerExit })
            binding.AddCallback(kind, _ => told.Add(kind.ToString()));
        client.Hover(Middle);
        Assert.Equal((binding.Node, true), (MouseInfo.instance.mouseOver, MouseInfo.instance.mouseHasHit));
        client.Hover(new(10, 10));
        Assert.Equal((null, false), (MouseInfo.instance.mouseOver, MouseInfo.instance.mouseHasHit));

        client.Hover(Middle);
        // A mouse that leaves altogether ends the hover just like one that moves off the field.
        client.Leave();
        Assert.Equal((null, false), (MouseInfo.instance.mouseOver, MouseInfo.instance.mouseHasHit));

        client.Hover(Middle);
        client.Press(Middle);
        // The interruption ends the press that is under way: PointerDown is followed by a single
        // PointerUp and no click, although the release still comes afterwards.
        InputState.ReportInterruption();
        client.Frame();
        client.Release(Middle);
        Assert.Equal("PointerEnter PointerExit PointerEnter PointerExit PointerEnter PointerDown PointerUp", string.Join(' ', told));
    }

    [Fact]
    public void The_configuration_can_keep_the_world_from_being_touched()
    {
        // With this off a press finds no field, so not even PointerDown is told.
        Config.Instance!.Enable2DRayCasting = false;
        Press(0.1);
        Assert.Empty(told);
    }

    [Fact]
    public void A_hit_may_mean_another_node()
    {
        var house = new Node("house", world);
        // The hit on the field is passed on to the house, while mouseOverOriginal keeps the node
        // that was really struck.
        binding.Node.Add(new OtherPointerTarget { realTarget = house });
        client.Press(Middle);
        Assert.Equal((house, binding.Node), (MouseInfo.instance.mouseOver, MouseInfo.instance.mouseOverOriginal));
    }

    /// <summary>
    /// Several conditions can hold at once and the strongest is shown: pressed goes before toggled,
    /// and disabled before both. The pointer handlers are called directly, so no hit is needed.
    /// </summary>
    [Fact]
    public void A_toggled_button_shows_its_state()
    {
        var button = new Node("button", world).Add<ToggledButton>();
        button.isToggled = true;
        Assert.Equal(ToggledButton.State.Toggled, button.currentState);
        button.OnPointerEnter(new());
        button.OnPointerDown(new());
        Assert.Equal(ToggledButton.State.Pressed, button.currentState);
        button.isDisabled = true;
        Assert.Equal(ToggledButton.State.Disabled, button.currentState);
    }

    [Fact]
    public void A_picture_is_chosen_by_number()
    {
        var model = world.Add<WindowModel>();
        var image = new Node("icon", world).Add<Image>();
        image.Node.Add(new SpriteSelectDatabinding
        {
            selectedComponentValue = "Image/Source",
            bindedFieldNames = ["chosen"],
            spritesFromConfig = new SpriteCfg { sprites = { [0] = "a", [1] = "b", [2] = "c" } },
        });
        // A negative number means no picture and disables the image. Numbers past the end wrap
        // around the three sprites: 4 leaves a remainder of 1, which is "b", and the image is
        // enabled again.
        model.chosen = -1;
        client.Frame();
        Assert.False(image.Enabled);
        model.chosen = 4;
        Assert.Equal(("b", true), (image.Source, image.Enabled));
    }
}
