/*
 * Tests what an ObservableList announces for its own operations, through the untyped interface,
 * during a pause and when it is synced with another sequence. The constructor subscribes a counter
 * to the shared list, and Announced returns what a single step added to it. Steps within a test
 * build on each other's contents, so their order matters.
 */
using System.Collections;
using RADadedudev;

namespace Velmora.Tests.Framework.Observable;

public sealed class ObservableListTests
{
    private readonly ObservableList<string> list = [];
    private int announced;

    /// <summary>
    /// An announcement under any other property name adds 100 and so spoils the expected counts.
    /// </summary>
    public ObservableListTests() => list.PropertyChanged += (_, change) => announced += change.PropertyName == "Values" ? 1 : 100;

    private int Announced(Action action)
    {
        announced = 0;
        action();
        return announced;
    }

    [Fact]
    public void Every_operation_of_its_own_announces_once_even_without_a_change()
    {
        Assert.Equal(1, Announced(() => list.AddRange(["a", "b", "c"])));
        Assert.Equal(1, Announced(() => ((IList<string>)list).Insert(1, "x")));
        // Removing nothing still announces once, as do the two steps after it. Only a call that
        // throws stays silent.
        Assert.Equal(1, Announced(() => Assert.False(list.Remove("nobody"))));
        Assert.Equal(1, Announced(() => list.RemoveAll(static text => text == "nobody")));
        Assert.Equal(1, Announced(() => list.RemoveRange(0, 0)));
        Assert.Equal(["a", "x", "b", "c"], list);
        Assert.Equal(0, Announced(() => Assert.Throws<ArgumentOutOfRangeException>(() => list.RemoveAt(9))));
    }

    [Fact]
    public void Through_the_untyped_interface_only_a_replaced_element_is_announced()
    {
        var untyped = (IList)list;
        // The element is stored without an announcement, and the next steps work on it.
        Assert.Equal(0, Announced(() => untyped.Add("a")));
        Assert.Equal(1, Announced(() => untyped[0] = "b"));
        Assert.Equal(0, Announced(() => untyped[0] = list[0]));
        // A value of the wrong type throws before anything is replaced, so "b" remains.
        Assert.Equal(0, Announced(() => Assert.Throws<InvalidCastException>(() => untyped[0] = 5)));
        Assert.Equal(["b"], list);
    }

    [Fact]
    public void Putting_back_the_same_object_is_no_change_but_an_equal_value_is()
    {
        list.Add("a");
        Assert.Equal(0, Announced(() => list[0] = list[0]));
        // Equal text in a new object counts as a change because references are compared. Two ints
        // never pass for the same object, so writing 5 over 5 is announced too.
        Assert.Equal(1, Announced(() => list[0] = new string('a', 1)));

        ObservableList<int> numbers = [5];
        numbers.PropertyChanged += (_, _) => announced++;
        Assert.Equal(1, Announced(() => numbers[0] = 5));
    }

    [Fact]
    public void A_pause_ends_with_one_announcement_if_anything_changed()
    {
        Assert.Equal(1, Announced(() => list.WhileNotificationPaused(() => list.AddRange(["a", "b"]))));
        // The element is added, but skipUpdate suppresses the announcement that would end the
        // pause.
        Assert.Equal(0, Announced(() => list.WhileNotificationPaused(() => list.Add("c"), skipUpdate: true)));
        Assert.Equal(0, Announced(() => list.WhileNotificationPaused(static () => { })));
        Assert.Equal(1, Announced(() => list.FillFiltered(["c", "d"], static text => text == "d")));
        // Without onlyNotifyOnce the same refill announces twice instead of once.
        Assert.Equal(2, Announced(() => list.FillFiltered(["c", "d"], static text => text == "d", onlyNotifyOnce: false)));
        Assert.Equal(["d"], list);
    }

    /// <summary>
    /// Columns are the list before, the source, the list after and the announcements. Elements
    /// found in the source keep their relative order, so AB stays AB for BA and nothing is
    /// announced. Missing ones are put in, those not in the source go, and a repeated one is taken
    /// once: A with AAAB gives AB.
    /// </summary>
    [Theory]
    [InlineData("AX", "BA", "BA", 1)]
    [InlineData("AB", "BA", "AB", 0)]
    [InlineData("", "ABC", "ABC", 1)]
    [InlineData("AB", "", "", 1)]
    [InlineData("", "", "", 0)]
    [InlineData("A", "AAAB", "AB", 1)]
    [InlineData("ABCD", "DB", "BD", 1)]
    public void Syncing_leaves_kept_elements_in_place(string before, string source, string after, int announcements)
    {
        ObservableList<char> letters = [.. before];
        letters.PropertyChanged += (_, _) => announced++;
        Assert.Equal(announcements, Announced(() => letters.SyncWith(source)));
        Assert.Equal(after, string.Concat(letters));
    }

    [Fact]
    public void Syncing_makes_one_wrapper_for_each_accepted_entry_and_keeps_it()
    {
        var rows = new ObservableList<StrongBoxOf>();
        void Sync(params int[] numbers) =>
            rows.SyncWith(numbers, static number => number > 0, static (row, number) => row.Number == number, static number => new(number));

        Sync(1, -2, 3);
        var (first, second) = (rows[0], rows[1]);
        // The wrappers for 1 and 3 stay in their old order, and 4 gets a new one at index 1, its
        // place in the source. The result reads 1, 4, 3.
        Sync(3, 4, 1);

        Assert.Equal([first, rows[1], second], rows);
        Assert.Equal(4, rows[1].Number);
    }

    /// <summary>
    /// Has no equality of its own, so the test's comparison succeeds only if the very same wrappers
    /// were kept.
    /// </summary>
    private sealed class StrongBoxOf(int number)
    {
        public int Number { get; } = number;
    }
}
