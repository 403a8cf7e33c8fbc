/*
 * Checks how values travel between a view model and the properties of a Display, in both
 * directions. Bind hangs a label under the window, points one Display member at one or more paths
 * in the WindowModel and runs a frame, after which the first value has been written. From then on
 * a model that announces its changes writes straight through, while silent properties need a
 * further Frame. Settings changed on a binding after Bind take effect only once it is initialised
 * again. Failures collects what was logged and is checked for both presence and count.
 */
using System.Numerics;
using System.Runtime.CompilerServices;
using RADadedudev;
using Velmora.Engine;

namespace Velmora.Tests.Framework.Binding;

public sealed class BindingTests : TestFrames
{
    private readonly Node window;
    private readonly WindowModel model;

    public BindingTests()
    {
        window = NewNode("window");
        model = window.Add<WindowModel>();
        model.village = new() { name = "Oakford", level = 3 };
    }

    /// <summary>
    /// A null path leaves its slot free for a constant, which the test supplies later through
    /// SetDefaultValue.
    /// </summary>
    private (Display Display, ComponentPropertyBinding Binding) Bind(string member, params string?[] paths)
    {
        var node = new Node("label", window);
        var display = node.Add<Display>();
        node.Add(new ComponentPropertyBinding { selectedComponentValue = "Display/" + member, bindedFieldNames = [.. paths] });
        Frame();
        return (display, node.Get<ComponentPropertyBinding>()!);
    }

    /// <summary>
    /// The letter in brackets stands for the value of the next path: with chosen at 0, numbers[x]
    /// reads numbers[0], which is 7. An enum is written as its number unless "(name)" is added. A
    /// key that the dictionary lacks is not logged as a failure.
    /// </summary>
    [Theory]
    [InlineData("Oakford", "village/name")]
    [InlineData("1", "village/weather")]
    [InlineData("Wet", "village/weather (name)")]
    [InlineData("2", "villages.Count")]
    [InlineData("7", "numbers[x]", "chosen")]
    [InlineData("rain", "byWeather[x]", "village/weather")]
    [InlineData("", "byWeather[x]", "chosen")]
    public void A_path_reads(string text, params string[] paths)
    {
        model.village!.weather = Weather.Wet;
        model.byWeather.Add(Weather.Wet, "rain");
        model.villages.AddRange([new(), new()]);
        model.numbers.Add(7);

        var (display, _) = Bind("Text", paths);

        Assert.Equal(text, display.Text);
        Assert.Empty(Failures);
    }

    [Fact]
    public void What_tells_of_its_changes_is_written_when_it_changes_and_costs_no_frame()
    {
        var (display, binding) = Bind("Text", "village/name");
        var before = display.Writes;
        Frame(count: 5);
        // Having nothing to poll, the binding has switched itself off, so five frames add no
        // write.
        Assert.Equal((before, false), (display.Writes, binding.Enabled));

        model.village!.name = "Elmstead";
        Assert.Equal((before + 1, "Elmstead"), (display.Writes, display.Text));

        // Listening has to move along with the path: the replaced village may no longer reach the
        // label, and its successor must. Putting the old one back shows the name it was given
        // while detached.
        var old = model.village;
        model.village = new() { name = "Ashwick" };
        old.name = "gone";
        Assert.Equal("Ashwick", display.Text);
        model.village.name = "Birchley";
        Assert.Equal("Birchley", display.Text);

        model.village = null;
        Assert.Equal("", display.Text);
        model.village = old;
        Assert.Equal("gone", display.Text);
    }

    [Fact]
    public void What_does_not_tell_is_looked_at_once_a_frame_while_it_can_be_seen()
    {
        // Plain gives no notice of its changes, so the binding stays enabled and compares once a
        // frame.
        var (display, binding) = Bind("Number", "village/Plain");
        model.village!.Plain = 4;
        Frame();
        Assert.Equal((4, true), (display.Number, binding.Enabled));

        // Hiding the window stops the polling, so the 5 arrives only in the frame after it is
        // shown again.
        window.SetActive(false);
        Frame();
        model.village.Plain = 5;
        Frame(count: 2);
        Assert.Equal(4, display.Number);

        window.SetActive(true);
        Frame();
        Assert.Equal(5, display.Number);
    }

    /// <summary>
    /// The new village writes 0 at once, then Plain becomes 4 within the same frame. The poll has
    /// to compare with the 0 last written; compared with the 4 seen a frame earlier, it would find
    /// no change and leave 0 standing.
    /// </summary>
    [Fact]
    public void What_does_not_tell_may_change_in_the_frame_in_which_another_object_comes()
    {
        model.village!.Plain = 4;
        var (display, _) = Bind("Number", "village/Plain");
        model.village = new();
        Assert.Equal(0, display.Number);
        model.village.Plain = 4;
        Frame();
        Assert.Equal(4, display.Number);
    }

    [Fact]
    public void The_nearest_view_model_that_has_all_members_is_meant()
    {
        var inner = new Node("tab", window).Add<WindowModel>();
        inner.title = "inner";
        model.title = "outer";
        var display = new Node("label", inner.Node).Add<Display>();
        display.Node.Add(new ComponentPropertyBinding { selectedComponentValue = "Display/Text", bindedFieldNames = ["title"] });
        Frame();
        Assert.Equal("inner", display.Text);

        // Moving the node does not by itself look for a view model again; the call below does. It
        // must also drop the listener on the inner model, which the last assertion proves.
        display.Node.SetParent(window);
        Databinding.ReInitializeAllUnder(display.Node);
        Assert.Equal("outer", display.Text);
        inner.title = "changed";
        Assert.Equal("outer", display.Text);
    }

    /// <summary>
    /// Bind makes the first try, and hiding and showing the window makes one more per round. The
    /// third try has therefore happened when i is 2, and later tries add nothing to the log.
    /// </summary>
    [Fact]
    public void A_path_that_leads_nowhere_is_logged_once_at_the_third_try()
    {
        Bind("Text", "village/nme");
        for (var i = 0; i < 5; i++)
        {
            Assert.Equal(i < 2 ? 0 : 1, Failures.Count);
            window.SetActive(false);
            window.SetActive(true);
            Frame();
        }

        Assert.Equal("Databinding failed for village/nme on ComponentPropertyBinding on window/label", Assert.Single(Failures).Text);
    }

    /// <summary>
    /// Conversion to int rounds halves to the even neighbour: 3.5 becomes 4 and 2.5 becomes 2. One
    /// number fills all three parts of a Vector3, whereas "Place/y" sets a single component and
    /// leaves x at 0.
    /// </summary>
    [Fact]
    public void Values_are_converted_to_what_the_property_takes()
    {
        model.amount = 3.5;
        model.title = "many";
        var (text, _) = Bind("Text", "amount");
        var (number, _) = Bind("Number", "amount");
        var (size, _) = Bind("Size", "amount");
        var (weather, _) = Bind("Weather", "chosen");
        var (place, _) = Bind("Place/y", "amount");
        Assert.Equal(("3.5", 4, new Vector3(3.5f), Weather.Dry, new Vector2(0, 3.5f)), (text.Text, number.Number, size.Size, weather.Weather, place.Place));
        model.chosen = 1;
        model.amount = 2.5;
        Assert.Equal((Weather.Wet, 2), (weather.Weather, number.Number));

        Assert.Empty(Failures);
        // Text that is no number is a failure of its own, logged once, and Number reads -1.
        Assert.Equal(-1, Bind("Number", "title").Display.Number);
        Assert.Single(Failures);
    }

    /// <summary>
    /// The condition reads "level &gt; 2 and open". Slot 1 holds the constant 2, the second
    /// operation belongs to the path "open", and the connector joins the two answers. Level 3
    /// passes, but level 2 fails because the comparison is strict.
    /// </summary>
    [Fact]
    public void A_flag_gets_the_answer_of_the_conditions()
    {
        var (display, binding) = Bind("Flag", "village/level", null, "open");
        binding.operations = [Databinding.Operation.GreaterThan, Databinding.Operation.True];
        binding.additionLogics = [DatabindingWithLogic.LogicConnector.And];
        binding.SetDefaultValue(1, "2");
        // Bind has already started the binding without operations, so it must be initialised anew
        // to take them up.
        Databinding.ReInitializeAllUnder(binding.Node);
        Assert.False(display.Flag);

        model.open = true;
        Assert.True(display.Flag);
        model.village!.level = 2;
        Assert.False(display.Flag);
    }

    /// <summary>
    /// The four slots are the value if true, the left side, the right side and the value if false.
    /// Here that means "large" when level &gt;= 3, else the title, so level 3 gives "large" and
    /// level 1 gives "small".
    /// </summary>
    [Fact]
    public void A_constant_may_depend_on_a_condition()
    {
        var (display, binding) = Bind("Text", null, "village/level", null, "title");
        binding.operation2 = Databinding.Operation.GreaterOrEqual;
        binding.SetDefaultValue(0, "large");
        binding.SetDefaultValue(2, "3");
        model.title = "small";
        Databinding.ReInitializeAllUnder(binding.Node);
        Assert.Equal("large", display.Text);

        model.village!.level = 1;
        Assert.Equal("small", display.Text);
    }

    /// <summary>
    /// The first value appears at once; later ones take a second. Five steps of 0.1 s bring 100 to
    /// 150 on the way to 200. The turn to 50 starts from that 150 with a fresh second, so five more
    /// steps give 100.
    /// </summary>
    [Fact]
    public void A_number_moves_to_its_new_value_and_turns_on_its_way()
    {
        model.amount = 100;
        var node = new Node("label", window);
        var display = node.Add<Display>();
        node.Add(new ComponentPropertyBinding { selectedComponentValue = "Display/Number", bindedFieldNames = ["amount"], interpolateOverTime = true });
        Frame();
        Assert.Equal(100, display.Number);

        model.amount = 200;
        Frame(0.1, 5);
        Assert.Equal(150, display.Number);
        model.amount = 50;
        Frame(0.1, 5);
        Assert.Equal(100, display.Number);
        Frame(0.1, 6);
        Assert.Equal(50, display.Number);
    }

    /// <summary>Windows are filled before all of their pages are shown, and some never are.</summary>
    [Fact]
    public void Nothing_holds_on_to_what_ended_before_it_was_shown()
    {
        // The binding is made in a method of its own, which may not be inlined, so that no local
        // variable of this test keeps it alive during the collection.
        var binding = BindHidden();
        Frame();
        GC.Collect();
        Assert.False(binding.IsAlive);
        // Changing the value once more shows that the model gets along without the binding that
        // used to listen.
        model.chosen = 3;

        [MethodImpl(MethodImplOptions.NoInlining)]
        WeakReference BindHidden()
        {
            var page = new Node("page", window);
            page.SetActive(false);
            page.Add<Display>();
            page.Add(new ComponentPropertyBinding { selectedComponentValue = "Display/Number", bindedFieldNames = ["chosen"] });
            // Start is called by hand because the page is hidden. From here the model holds a
            // listener, so DestroyNow has to remove it although the page was never shown.
            page.Get<ComponentPropertyBinding>()!.Start();
            model.chosen = 2;
            Assert.Equal(2, page.Get<Display>()!.Number);
            var made = new WeakReference(page.Get<ComponentPropertyBinding>());
            page.DestroyNow();
            return made;
        }
    }

    /// <summary>A single-precision number has room for some seven digits.</summary>
    [Fact]
    public void A_long_number_arrives_with_all_its_digits()
    {
        model.amount = 20_000_000;
        var node = new Node("label", window);
        var display = node.Add<Display>();
        node.Add(new ComponentPropertyBinding { selectedComponentValue = "Display/Text", bindedFieldNames = ["amount"], interpolateOverTime = true, roundDigits = 0 });
        Frame();
        // Above 16,777,216 a float can hold only even numbers, so an odd target shows whether the
        // blend runs in double precision to its end.
        model.amount = 20_000_011;
        Frame(0.1, 12);
        Assert.Equal("20000011", display.Text);
    }

    [Fact]
    public void A_number_that_is_gone_leaves_an_empty_text_also_on_its_way()
    {
        model.village!.level = 10;
        var node = new Node("label", window);
        var display = node.Add<Display>();
        node.Add(new ComponentPropertyBinding { selectedComponentValue = "Display/Text", bindedFieldNames = ["village/level"], interpolateOverTime = true, roundDigits = 0 });
        Frame();
        model.village.level = 20;
        Frame(0.1, 5);
        Assert.Equal("15", display.Text);

        // The value vanishes half way through a move to 20, which must not go on writing numbers.
        // A later value is shown normally again.
        model.village = null;
        Frame(0.1, 8);
        Assert.Equal("", display.Text);
        model.village = new() { level = 4 };
        Frame(0.1, 12);
        Assert.Equal("4", display.Text);
    }

    [Fact]
    public void What_the_player_enters_goes_back_and_an_emptied_number_returns()
    {
        model.chosen = 12;
        var (display, binding) = Bind("Text", "chosen");
        binding.twoWayBinding = "TextChanged";
        binding.resetToLastValueIfEmpty = true;
        var others = 0;
        display.TextChanged += _ => others++;
        // The event name was set after Bind, so the binding must be initialised again before it
        // listens.
        binding.Init(true);

        display.Type("40");
        Assert.Equal(40, model.chosen);
        display.Type("");
        Assert.Equal(40, model.chosen);

        // Destroying the binding removes its own handler only: 50 no longer reaches the model, yet
        // the test's handler counts it as the third call.
        binding.DestroyNow();
        display.Type("50");
        Assert.Equal((40, 3), (model.chosen, others));
    }

    /// <summary>What it keeps is shown, and not entered anew.</summary>
    [Fact]
    public void A_number_that_the_view_model_changes_goes_back_once()
    {
        var node = new Node("level", window);
        var steps = node.Add<Steps>();
        node.Add(new ComponentPropertyBinding { selectedComponentValue = "Steps/Number", bindedFieldNames = ["stepsAbove"], twoWayBinding = "Stepped" });
        Frame();
        // The 5 goes to stepsAbove, which then holds 6, and writing 6 back into Number raises
        // Stepped again. That second event is an echo and must not be taken as new input.
        steps.Number = 5;
        Assert.Equal((6, 6), (model.stepsAbove, steps.Number));
    }

    private sealed class Steps : Behaviour
    {
        public event Action<int>? Stepped;

        [Stored]
        public int Number
        {
            get;
            // The event is raised for a change from any side, including a write by the binding;
            // this is what produces the echo the test needs.
            set
            {
                if (field == value)
                    return;
                field = value;
                Stepped?.Invoke(value);
            }
        }
    }

    [Fact]
    public void One_failing_target_or_getter_stops_no_other_binding()
    {
        // Place is a Vector2 and has no w, so this binding cannot write. It listens to the same
        // model as the label made next, which must still be served.
        var bad = new Node("bad", window);
        bad.Add<Display>();
        bad.Add(new ComponentPropertyBinding { selectedComponentValue = "Display/Place/w", bindedFieldNames = ["amount"] });
        var (display, _) = Bind("Text", "title");
        model.title = "still here";
        Assert.Equal("still here", display.Text);
    }

    [Fact]
    public void A_value_that_cannot_be_read_yet_is_tried_again_and_logged_once()
    {
        // Reading fails until Stored is set. The binding keeps trying once a frame but logs the
        // failure a single time.
        var (display, _) = Bind("Number", "note/amount");
        Frame(count: 5);
        Assert.Contains("reading Amount", Assert.Single(Failures).Where);

        model.note.Stored = 5;
        Frame();
        Assert.Equal(5, display.Number);
    }

    [Fact]
    public void A_feeder_hands_values_to_the_view_model_beside_it_and_its_copies_too()
    {
        var row = new Node("row");
        var receiver = row.Add<RowModel>();
        row.Add(new DatabindingReceiverFeeder { receiver = receiver, bindedFieldNames = ["village", "title"] });
        model.title = "from outside";

        // The copy's feeder must point at the copy's own RowModel, not at the original's. The
        // original stays outside the window and so receives nothing.
        var copy = row.Copy(window).Get<RowModel>()!;
        Frame();
        // Two changes are counted, one for each fed member; the later title adds a third.
        Assert.Equal((model.village, "from outside", 2), (copy.village, copy.title, copy.Changes));
        Assert.Null(receiver.village);

        model.title = "again";
        Assert.Equal(("again", 3), (copy.title, copy.Changes));
    }

    /// <summary>
    /// Counts a change only when Set reports one, so feeding an equal value again would not show up
    /// in Changes.
    /// </summary>
    private sealed class RowModel : InjectableViewModel
    {
        public int Changes { get; private set; }

        [ObservableValue, InjectableValue] public Village? village { get; set { if (Set(ref field, value)) OnInjectedValueChanged(); } }

        [ObservableValue, InjectableValue] public string title { get; set { if (Set(ref field, value)) OnInjectedValueChanged(); } } = "";

        public override void OnInjectedValueChanged() => Changes++;
    }
}
