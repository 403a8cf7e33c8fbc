/*
 * Checks lists whose rows are copied from a template, one per element. The constructor sets up a
 * hidden template row bound to the name, the index and the "is last" flag of the repeated element,
 * and fills the model with villages A, B and C at levels 0, 1 and 2. Tests change the list or the
 * settings of the Repeat, let frames pass where rows are made or removed later, and compare the
 * joined texts of the rows. OnReRender counts the passes.
 */
using RADadedudev;
using Velmora.Engine;

namespace Velmora.Tests.Framework.Binding;

public sealed class RepeatTests : TestFrames
{
    private readonly WindowModel model;
    private readonly Repeat repeat;

    public RepeatTests()
    {
        model = NewNode("window").Add<WindowModel>();
        repeat = new Node("list", model.Node).Add<Repeat>();
        repeat.bindedFieldNames = ["villages"];
        var row = new Node("row", repeat.Node);
        // The template is inactive, so Rows, which collects active displays, leaves it out.
        row.SetActive(false);
        row.Add<Display>();
        // The texts before the colon are keys for the element and the index that a row is given,
        // not members of the view model.
        Bind(row, "Text", "Repeated Object: villages[i]/name");
        Bind(row, "Number", "Repeated Index: i in villages[i]");
        Bind(row, "Flag", "Repeated villages is last element").operations = [Databinding.Operation.True];
        model.villages.AddRange([.. from name in "ABC" select new Village { name = name.ToString(), level = name - 'A' }]);
    }

    private Display[] Rows => [.. repeat.Node.GetInChildren<Display>()];

    private string Texts => string.Concat(Rows.Select(static row => row.Text));

    private static ComponentPropertyBinding Bind(Node node, string member, params string?[] paths)
    {
        var binding = new ComponentPropertyBinding { selectedComponentValue = "Display/" + member, bindedFieldNames = [.. paths] };
        node.Add(binding);
        return binding;
    }

    [Fact]
    public void Rows_stay_with_their_elements()
    {
        Frame();
        var before = Rows;
        Assert.Equal("ABC", Texts);
        Assert.Equal([false, false, true], Rows.Select(static row => row.Flag));

        // Both edits are announced together, so the list goes from A B C to B D C in one step. B
        // and C must keep the rows they had, with new indices, and D gets one between them.
        model.villages.StopNotifying();
        model.villages.RemoveAt(0);
        model.villages.Insert(1, new() { name = "D" });
        model.villages.ResumeNotifying();
        Frame();

        Assert.Equal("BDC", Texts);
        Assert.Equal([0, 1, 2], Rows.Select(static row => row.Number));
        Assert.Equal([before[1], before[2]], [Rows[0], Rows[2]]);
        // A destroyed component equals null under its own == operator, although the array still
        // holds the reference.
        Assert.True(before[0] == null);

        // A change inside an element reaches its row at once, without a frame; replacing the list
        // does need one.
        model.villages[2].name = "X";
        Assert.Equal("BDX", Texts);
        model.villages = [];
        Frame();
        Assert.Empty(Rows);
        Assert.Empty(Failures);
    }

    [Fact]
    public void Postponed_rows_are_made_once_for_what_the_list_holds_at_the_end()
    {
        Frame();
        var (kept, passes) = (Rows[0], 0);
        repeat.OnReRender += () => passes++;
        var first = model.villages[0];

        // Postponing nests: the end of the inner block makes no rows, and until the outer one ends
        // the old ABC stays. One pass then works on the final list, A and Y.
        using (Repeat.PostponeRows())
        {
            using (Repeat.PostponeRows())
                model.villages = [new() { name = "X" }];
            model.villages = [first];
            model.villages.Add(new() { name = "Y" });
            Assert.Equal("ABC", Texts);
        }

        Assert.Equal(1, passes);
        // The new row is there as soon as the block ends; the exact text is checked after a frame.
        Assert.Contains("Y", Texts, StringComparison.Ordinal);
        Frame();
        Assert.Equal("AY", Texts);
        Assert.Same(kept, Rows[0]);
        model.villages.RemoveAt(0);
        Assert.Equal(2, passes);
        Assert.Empty(Failures);
    }

    /// <summary>
    /// Rows are matched by equality, not by hash alone, so two twins with the same hash get two
    /// rows. Adding the first twin again gives it no second row.
    /// </summary>
    [Fact]
    public void Two_different_elements_have_two_rows_whatever_their_hashes()
    {
        model.villages = [new Twin(), new Twin()];
        Frame();
        Assert.Equal(2, Rows.Length);
        model.villages.Add(model.villages[0]);
        Frame();
        Assert.Equal(2, Rows.Length);
    }

    [Fact]
    public void Elements_are_skipped_limited_ordered_and_filtered()
    {
        repeat.skipAmountOfElements = 1;
        repeat.limitAmountOfElements = 1;
        Frame();
        // The index counts from the start of the list, so the row for B has 1 although it is the
        // first one shown.
        Assert.Equal(("B", 1), (Texts, Rows[0].Node.Get<Repeatable>()!.intIndex));

        // Zero lifts both limits. The second path is the sort key: by level and descending, the
        // rows read C B A.
        repeat.skipAmountOfElements = repeat.limitAmountOfElements = 0;
        repeat.bindedFieldNames = ["villages", "Repeated Object: villages[i]/level"];
        repeat.ascending = false;
        Databinding.ReInitializeAllUnder(repeat.Node);
        repeat.Init(true);
        model.villages.TriggerUpdate();
        Frame();
        Assert.Equal("CBA", Texts);

        // The third slot is the filter, and IsHigh drops A because its level is 0. Without a sort
        // key B and C keep the list's order, even though ascending is still false.
        repeat.bindedFieldNames = ["villages", null, "IsHigh()"];
        model.Node.Add<Filter>();
        repeat.Init(true);
        repeat.ReRender();
        Frame();
        Assert.Equal("BC", Texts);
    }

    [Fact]
    public void A_hidden_list_shows_its_rows_when_it_is_shown()
    {
        repeat.Node.SetActive(false);
        Frame();
        repeat.Node.SetActive(true);
        Frame();
        Assert.Equal("ABC", Texts);

        // A removal made while the list is hidden is caught up with when it is shown again.
        repeat.Node.SetActive(false);
        model.villages.RemoveAt(0);
        repeat.Node.SetActive(true);
        Frame();
        Assert.Equal("BC", Texts);
    }

    [Fact]
    public void Prepared_rows_are_used_first()
    {
        repeat.poolInstanceAmount = 2;
        model.villages.Clear();
        Frame(count: 2);
        // The first display found is the template itself; the two after it are the prepared rows,
        // still inactive.
        var prepared = repeat.Node.GetInChildren<Display>(includeInactive: true).Skip(1).ToArray();
        Assert.Equal(2, prepared.Length);

        // The first prepared row is filled and shown at once, so no frame is needed.
        model.villages.Add(new() { name = "new" });
        Assert.Equal((prepared[0], "new"), (Rows.Single(), Texts));
    }

    /// <summary>
    /// The clock gains a millisecond per reading, so the 4 ms allowed per frame run out after a few
    /// readings whatever the machine's speed. The first update therefore leaves the eight rows
    /// unfinished.
    /// </summary>
    [Fact]
    public void A_long_list_comes_to_life_over_several_frames_and_ends_like_any_other()
    {
        Clock.Use(new SlowTime());
        repeat.maxMsPerFrame = 4;
        repeat.ascending = false;
        repeat.bindedFieldNames = ["villages", "Repeated Object: villages[i]/name"];
        model.villages.AddRange([.. "DEFGH".Select(static name => new Village { name = name.ToString() })]);
        var passes = 0;
        repeat.OnReRender += () => passes++;

        // The stages are driven by hand to look at the list in mid-work. OnReRender may come only
        // when the last row is done, and then once.
        Stage.Update();
        Assert.InRange(Rows.Length, 1, 7);
        Assert.Equal(0, passes);
        for (var i = 0; i < 8; i++)
        {
            Stage.LateUpdate();
            Clock.Advance();
            Stage.Update();
        }

        Assert.Equal(("HGFEDCBA", 1), (Texts, passes));
        // Here the index follows the sorted order, not the order in the list, and the last-element
        // flag belongs to the bottom row.
        Assert.Equal([0, 1, 2, 3, 4, 5, 6, 7], Rows.Select(static row => row.Node.Get<Repeatable>()!.intIndex));
        Assert.True(Rows[^1].Flag);
    }

    /// <summary>A millisecond passes whenever somebody looks.</summary>
    private sealed class SlowTime : ITimeSource
    {
        public TimeSpan OffsetAt(DateTimeOffset moment) => default;

        /// <summary>
        /// Reading this property changes it, so two readings are never equal.
        /// </summary>
        public double Seconds => field += 0.001;

        public DateTimeOffset Now => DateTimeOffset.UnixEpoch;
    }

    [Fact]
    public void A_row_may_change_the_list_while_it_comes_to_life()
    {
        Frame();
        // Inserting X and Y moves A from index 0 to 2, which calls this observer in the middle of
        // the pass. The list is then X Y A B C, so index 3 removes B, and the running pass has to
        // cope with it.
        Rows[0].Node.Get<Repeatable>()!.ObservePropertyByName("intIndex", () => model.villages.RemoveAt(3));
        model.villages.InsertRange(0, [new() { name = "X" }, new() { name = "Y" }]);
        Frame(count: 2);
        Assert.Equal("XYAC", Texts);
        Assert.Empty(Failures);
    }

    [Fact]
    public void While_paused_updates_are_saved_up()
    {
        Frame();
        var passes = 0;
        repeat.OnReRender += () => passes++;
        // Both additions wait while paused, and ending the pause runs one pass for the two of them
        // at once.
        repeat.PauseUpdates = true;
        model.villages.Add(new());
        model.villages.Add(new());
        Assert.Equal((0, 3), (passes, Rows.Length));
        repeat.PauseUpdates = false;
        Assert.Equal((1, 5), (passes, Rows.Length));
    }

    [Fact]
    public void A_number_repeats_its_row_up_to_a_limit()
    {
        var numbers = new Node("numbers", model.Node).Add<RepeatNumber>();
        new Node("row", numbers.Node).Add<Display>();
        numbers.bindedFieldNames = ["chosen"];
        model.chosen = 3;
        Frame();
        Assert.Equal(3, numbers.RowCount);
        // A number that is too large is refused as a whole and logged; the three existing rows
        // stay.
        model.chosen = 201;
        Assert.Equal(3, numbers.RowCount);
        Assert.Equal("Repeating over 201 elements is not possible.", Assert.Single(Failures).Text);
    }

    /// <summary>
    /// Equal hashes but equality by reference: distinct objects that collide in a hash table.
    /// </summary>
    private sealed class Twin : Village
    {
        public override int GetHashCode() => 1;

        public override bool Equals(object? obj) => ReferenceEquals(this, obj);
    }

    /// <summary>
    /// Placed on the window's node, where the path "IsHigh()" finds it; the repeated element is
    /// passed as the argument.
    /// </summary>
    private sealed class Filter : ViewModel
    {
        [UICallable] public bool IsHigh(Village village) => village.level > 0;
    }
}
