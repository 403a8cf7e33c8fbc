/*
 * Checks how Visibility components switch a node on and off according to values of a WindowModel.
 * The constructor puts the model on a window node and hangs an empty panel below it. Each test
 * adds conditions to that panel, lets a frame pass so they take effect, then changes the model and
 * reads the panel's Active.
 */
using RADadedudev;
using Velmora.Engine;
using Op = RADadedudev.Databinding.Operation;

namespace Velmora.Tests.Framework.Binding;

public sealed class VisibilityTests : TestFrames
{
    private readonly WindowModel model;
    private readonly Node panel;

    public VisibilityTests()
    {
        model = NewNode("window").Add<WindowModel>();
        panel = new("panel", model.Node);
    }

    /// <summary>
    /// The component gets its settings before it joins the panel, so it is complete when the node
    /// takes it over.
    /// </summary>
    private Visibility Add(int combination, Op operation, params string?[] paths)
    {
        var visibility = new Visibility { boolOperator = combination, operation = operation, bindedFieldNames = [.. paths] };
        panel.Add(visibility);
        return visibility;
    }

    [Theory]
    [InlineData(Visibility.OPERATOR_USE_NEW_SYSTEM)]
    [InlineData(Visibility.OPERATOR_AND)]
    public void A_hidden_part_catches_up_when_it_is_shown(int combination)
    {
        var slave = new Node("instead", model.Node).Add<VisibilitySlave>();
        var visibility = Add(combination, Op.True, "open");
        (slave.master, slave.invertOriginalVisibility, visibility.slaves) = (visibility, true, [slave]);
        // Listening starts before the first frame, so the initial hiding is recorded as well and
        // the list reads false, then true.
        var told = new List<bool>();
        visibility.VisibilityChanged += told.Add;
        var display = new Node("label", panel).Add<Display>();
        display.Node.Add(new ComponentPropertyBinding { selectedComponentValue = "Display/Text", bindedFieldNames = ["title"] });
        // The title changes while the panel is still to be hidden. The text stays empty after the
        // frame, and opening the panel brings it up to date at once, without another frame.
        model.title = "shown";
        Frame();
        Assert.Equal((false, true, ""), (panel.Active, slave.Node.Active, display.Text));

        model.open = true;
        Assert.Equal((true, false, "shown"), (panel.Active, slave.Node.Active, display.Text));
        Assert.Equal([false, true], told);
    }

    [Fact]
    public void Several_on_one_node_are_joined()
    {
        Add(Visibility.OPERATOR_AND, Op.True, "open");
        // The second operand is the text 2, compared as a number: chosen starts at 0 and fails, 3
        // passes.
        Add(Visibility.OPERATOR_AND, Op.GreaterThan, "chosen").SetDefaultValue(1, "2");
        Frame();
        model.open = true;
        Assert.False(panel.Active);
        model.chosen = 3;
        Assert.True(panel.Active);
        model.open = false;
        Assert.False(panel.Active);
    }

    [Fact]
    public void A_hidden_node_goes_on_looking_at_what_does_not_tell()
    {
        model.village = new();
        Add(Visibility.OPERATOR_USE_NEW_SYSTEM, Op.GreaterThan, "village/Plain").SetDefaultValue(1, "2");
        Frame(count: 3);
        Assert.False(panel.Active);
        // Plain announces nothing, so the panel can only appear if the condition is read again
        // while its node is inactive.
        model.village.Plain = 3;
        Frame(count: 2);
        Assert.True(panel.Active);
    }
}
