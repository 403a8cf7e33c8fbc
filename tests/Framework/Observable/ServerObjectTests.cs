/*
 * Checks when a server object tells its observers and how FillWithDTO changes it. Single property
 * changes reach the deep observers after the frame, whereas a fill tells deep, shallow and
 * one-time observers before it returns. The callbacks write words into told, whose order the tests
 * compare. The remaining tests cover observers that come or go during a round, fills that keep
 * nested objects, a fill that throws, and the text form.
 */
using RADadedudev;

namespace Velmora.Tests.Framework.Observable;

public sealed class ServerObjectTests : TestFrames
{
    private readonly List<string> told = [];

    private void Deep() => told.Add("deep");

    private void Shallow() => told.Add("shallow");

    private void Once(ServerObject village) => told.Add("once");

    private void Fail() => throw new InvalidOperationException("no");

    [Fact]
    public void Changed_properties_tell_the_deep_observers_of_the_object_once_after_the_frame()
    {
        var village = new TestVillage();
        village.ObserveWhole(Deep);
        village.ObserveWhole(Shallow, deepObserve: false);
        village.ObserveOnce(Once);

        village.id = 1;
        village.name = "Oak";
        Assert.Empty(told);
        // Both changes are merged into one call, and the second frame would show a repeated one.
        // Neither the shallow nor the one-time observer reacts to single properties.
        Frame(count: 2);
        Assert.Equal(["deep"], told);
    }

    [Fact]
    public void An_answer_tells_all_observers_at_once_and_the_one_time_ones_for_the_last_time()
    {
        var village = new TestVillage();
        village.ObserveOnce(Once);
        // Stands ahead of the other two, so its exception must not end the round. Two of the three
        // fills tell, which makes two failures.
        village.ObserveWhole(Fail);
        village.ObserveWhole(Shallow, deepObserve: false);
        village.ObserveWhole(Deep);

        village.FillWithDTO(new TestVillageDTO { Id = 1, Name = "Oak" });
        village.FillWithDTO(new TestVillageDTO { Id = 2, Name = "Ash" });
        // The values do change, but neither the fill nor the following frame may tell of it.
        village.FillWithDTO(new TestVillageDTO { Id = 3, Name = "Elm" }, beSilent: true);
        Frame();

        Assert.Equal(["once", "shallow", "deep", "shallow", "deep"], told);
        Assert.Equal((3, "Elm"), (village.id, village.name));
        Assert.Equal(2, Failures.Count);
        Assert.Contains("ServerObjectTests/Fail", Failures[0].Where);
    }

    [Fact]
    public void What_is_filled_already_calls_back_at_once_unless_an_answer_is_waited_for()
    {
        // Setting isFilled is enough to count as filled, without any answer having come.
        var village = new TestVillage { isFilled = true };
        village.ObserveWhole(Deep);
        village.ObserveWhole(Shallow, instantlyCallWhenFilled: false);
        village.ObserveOnce(Once);
        village.ObserveOnce(Once, onlyReactOnServerData: true);
        Assert.Equal(["deep", "once"], told);
    }

    [Fact]
    public void Who_is_called_once_and_asks_again_waits_for_the_next_answer()
    {
        var village = new TestVillage();
        var answers = 0;
        void AskAgain(ServerObject _)
        {
            answers++;
            // Registers itself while it is being called. The new entry must neither run in the
            // same round nor be dropped with the one just used up, so two fills give exactly two
            // answers.
            village.ObserveOnce(AskAgain, onlyReactOnServerData: true);
        }

        village.ObserveOnce(AskAgain, onlyReactOnServerData: true);
        village.FillWithDTO(new TestVillageDTO { Id = 1 });
        village.FillWithDTO(new TestVillageDTO { Id = 2 });
        Assert.Equal(2, answers);
    }

    [Fact]
    public void An_observer_that_leaves_while_others_are_told_hides_none_of_them()
    {
        var village = new TestVillage();
        // Takes out itself and the next in line during the round. Shallow, not yet reached, must
        // stay silent, and Deep must not be skipped because the entries before it are gone.
        // Property observers differ: there a round finishes with those it began with.
        void Leave()
        {
            village.StopObserving(Leave);
            village.StopObserving(Shallow);
        }

        village.ObserveWhole(Leave);
        village.ObserveWhole(Shallow);
        village.ObserveWhole(Deep);
        village.NotifyObservers();
        Assert.Equal(["deep"], told);
    }

    [Fact]
    public void A_fill_keeps_lists_and_nested_objects_in_place_and_tells_of_their_change()
    {
        var village = new TestVillage { fields = [1, 2, 3], capital = new() };
        // Keeps the references, since views may hold on to them: the fill has to change the
        // content and not swap the objects.
        var (fields, capital) = (village.fields, village.capital);
        // The list stays the same object, so this is told only because a change of its content
        // counts as a change of the property.
        village.ObservePropertyByName("fields", Shallow);

        village.FillWithDTO(new TestVillageDTO { Fields = [7, 8], Capital = new() { Name = "Oak" } });
        Assert.Same(fields, village.fields);
        Assert.Equal([7, 8], fields!);
        Assert.Contains("shallow", told);
        Assert.Same(capital, village.capital);
        Assert.Equal("Oak", capital!.name);

        // Capital is null in this DTO, and that clears the property instead of leaving the old
        // object in place.
        village.FillWithDTO(new TestVillageDTO());
        Assert.Null(village.capital);
    }

    [Fact]
    public void A_fill_that_fails_leaves_the_object_able_to_tell_of_changes()
    {
        var village = new TestVillage();
        village.ObserveWhole(Deep);
        Assert.Throws<InvalidCastException>(() => village.FillWithDTO(new BrokenDTO()));
        // A fill that threw must not leave the object silent, so this change has to arrive after
        // the frame as usual.
        village.id = 5;
        Frame();
        Assert.Equal(["deep"], told);
    }

    [Fact]
    public void As_text_an_object_is_its_key_or_all_it_holds()
    {
        var village = new TestVillage { id = 7, name = "Oak", fields = [1, 2], share = 0.125f };
        village.objectInfos.serverId = "|Village|7";
        Assert.Equal("|Village|7", village.ToString());
        // The expected text follows the order in which TestVillage declares its properties, so
        // adding or moving one there changes both strings. The share of 0.125 is written with two
        // decimals as 0.12.
        Assert.Equal("{(TestVillage) id=\"7\", name=\"Oak\", share=0.12, fields=[\"1\" \"2\"], capital=(...recursion)}", village.ToString(deepOutput: true));
        Assert.Equal(
            "{\"id\": \"7\", \"name\": \"Oak\", \"share\": 0.12, \"fields\": [\"1\", \"2\"], capital=(...recursion)}",
            village.ToString(deepOutput: true, asJson: true));
    }

    /// <summary>
    /// Fields has the name of a list property but holds a string, so the fill fails with a cast
    /// error.
    /// </summary>
    private sealed class BrokenDTO
    {
        public string Fields { get; } = "no list";
    }
}
