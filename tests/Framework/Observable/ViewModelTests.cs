/*
 * Checks how view models are found by class or among their parents, and how their observing is
 * bound to their own life. Tests add Window or one of the other small classes to nodes, let them
 * observe the shared village, and read from told who was called. The village counts as filled from
 * the start, so many registrations call back at once; that is why told is cleared before the part
 * that matters.
 */
using DODezade.Utilities;
using RADadedudev;

namespace Velmora.Tests.Framework.Observable;

public sealed class ViewModelTests : TestFrames
{
    private readonly List<string> told = [];
    private readonly TestVillage village = new() { isFilled = true };

    private void Tell() => told.Add("told");

    private void TellObject(ServerObject changed) => told.Add("object");

    [Fact]
    public void View_models_are_found_by_their_class_and_those_above_it()
    {
        var first = NewNode("first").Add<Window>();
        var second = NewNode("second").Add<SpecialWindow>();
        // Both match, as SpecialWindow derives from Window. The plain lookup returns the one added
        // last, the lookup for active ones the first that is active.
        Assert.Same(second, ViewModel.GetInstanceOf<Window>());
        Assert.Same(first, ViewModel.GetInstanceOf<Window>(onlyActive: true));
        first.Node.SetActive(false);
        Assert.Same(second, ViewModel.GetInstanceOf<Window>(onlyActive: true));
        // The first window is inactive by now but stays in the list, which keeps the order of
        // creation.
        Assert.Equal([first, second], ViewModel.GetInstancesOf<Window>());

        second.Node.DestroyNow();
        Assert.Null(ViewModel.GetInstanceOf<SpecialWindow>());
        Assert.Same(first, ViewModel.GetInstanceOf<Window>());
    }

    [Fact]
    public void A_full_list_of_instances_neither_grows_nor_shrinks()
    {
        // One more than the list of instances holds: the last of the 152 is left out, and it does
        // not move up when the first row is destroyed.
        var rows = Enumerable.Range(0, 152).Select(_ => NewNode("row").Add<Window>()).ToList();
        Assert.Equal(rows[..151], ViewModel.GetInstancesOf<Window>());
        rows[0].Node.DestroyNow();
        Assert.Equal(rows[1..151], ViewModel.GetInstancesOf<Window>());
    }

    [Fact]
    public void Of_several_parents_of_a_class_the_outermost_counts()
    {
        var outer = NewNode("outer").Add<Window>();
        var middle = NewNode("middle", outer.Node);
        var inner = NewNode("inner", middle).Add<SpecialWindow>();
        var row = NewNode("row", inner.Node).Add<Row>();
        Assert.Same(outer, row.GetParentViewModel<Window>());
        Assert.Same(inner, row.GetParentViewModel<SpecialWindow>());
        Assert.Null(outer.GetParentViewModel<Row>());

        // Destroys only the component. Its node and the nodes below live on, so the search from
        // row now ends at inner, which is a Window too.
        outer.DestroyNow();
        Assert.Same(inner, row.GetParentViewModel<Window>());
    }

    [Fact]
    public void With_a_view_model_ends_all_that_it_observes()
    {
        var window = NewNode("window").Add<Window>();
        window.ObserveWhole(village, Tell, instantlyCallWhenFilled: false);
        window.ObserveWhole(village, TellObject);
        window.ObserveObjectProperty(village, "name", Tell);
        window.ObserveProperty("title", Tell);
        window.OnDestroyEventArg += gone => told.Add(gone.GetType().Name);
        // Taken while the window lives, so that the list can still be changed after its end.
        var titles = window.titles;
        window.ObservePropertyByName("titles", Tell);
        told.Clear();

        window.Node.DestroyNow();
        Assert.Equal(["Window"], told);

        // Each of these four changes would reach one of the callbacks registered above if its
        // registration had outlived the window.
        village.name = "Oak";
        village.NotifyObservers();
        window.title = "new";
        titles.Add("new");
        Assert.Single(told);

        // A destroyed window must neither call back at once, although the village is filled, nor
        // leave an observer behind on it.
        window.ObserveWhole(village, Tell);
        window.ObserveWhole(village, TellObject);
        window.ObserveObjectProperty(village, "name", Tell);
        Assert.Equal((1, 0), (told.Count, village.GetAmountOfObservers()));
    }

    [Fact]
    public void A_callback_that_follows_one_object_leaves_the_one_before()
    {
        var window = NewNode("window").Add<Window>();
        var next = new TestVillage();
        window.ObserveWholeOnly(village, Tell);
        // The same callback moves to the new object. With ObserveWhole it would go on hearing of
        // the village as well.
        window.ObserveWholeOnly(next, Tell);
        told.Clear();
        village.NotifyObservers();
        Assert.Empty(told);
        next.NotifyObservers();
        Assert.Single(told);
    }

    [Fact]
    public void Own_observers_go_without_those_of_the_view()
    {
        var window = NewNode("window").Add<Window>();
        window.ObserveProperty("title", Tell);
        window.ObservePropertyByName("title", () => told.Add("view"));
        // Removes what ObserveProperty registered and leaves what came through
        // ObservePropertyByName. The property therefore still counts as observed, but not by Tell.
        window.ClearPropertyObservers();
        window.title = "new";
        Assert.Equal(["view"], told);
        Assert.True(window.IsObservingProperty("title"));
        Assert.False(window.IsObservingProperty("title", Tell));
    }

    [Fact]
    public void A_hidden_view_model_of_the_game_hears_nothing_and_hears_each_thing_once_when_shown_again()
    {
        var node = new Velmora.Engine.Node("hidden");
        var window = node.Add<GameWindow>();
        window.ObserveWhole(village, Tell, instantlyCallWhenFilled: false);
        // A repeated registration counts once. The change to "Oak" gives one "told" for the whole
        // object, one for its name, and one "object".
        window.ObserveWhole(village, Tell, instantlyCallWhenFilled: false);
        window.ObserveWhole(village, TellObject);
        window.ObserveProperty(village, "name", Tell);
        window.ObserveProperty(village, "name", Tell);
        told.Clear();

        node.EnterScene(Scene);
        village.name = "Oak";
        Frame();
        // Both sides are compared as sorted, so the order of the calls is not fixed here.
        Assert.Equal(["told", "told", "object"], told.Order().Reverse());

        told.Clear();
        node.SetActive(false);
        village.name = "Ash";
        Frame();
        // Both registrations of Tell rest while the node is inactive, but TellObject, which takes
        // the changed object, is still called.
        Assert.Equal(["object"], told);

        told.Clear();
        // Showing the node takes up the resting registrations again without a call for the missed
        // "Ash": the three entries all belong to "Elm".
        node.SetActive(true);
        village.name = "Elm";
        Frame();
        Assert.Equal(["object", "told", "told"], told.Order());

        told.Clear();
        // Given only the object, this ends the observers of the whole and those of its properties
        // together.
        window.StopObserving(village);
        village.name = "Fir";
        Frame();
        Assert.Empty(told);
    }

    [Fact]
    public void Observing_again_what_is_observed_only_calls_back()
    {
        var window = NewNode("window").Add<GameWindow>();
        window.ObserveWhole(village, Tell);
        window.ObserveWhole(village, Tell);
        // Each call answers at once as the village is filled, yet only one registration exists, so
        // the next notification adds one and not two.
        Assert.Equal(2, told.Count);
        village.NotifyObservers();
        Assert.Equal(3, told.Count);
    }

    [Fact]
    public void A_linker_puts_the_living_view_model_in_the_place_of_its_stand_in()
    {
        // One inactive window is created before the shown one and one after it, so neither the
        // first nor the last in the list would be the right pick.
        var hidden = NewNode("hidden").Add<Window>();
        hidden.Node.SetActive(false);
        var shown = NewNode("shown").Add<Window>();
        var later = NewNode("later").Add<Window>();
        later.Node.SetActive(false);

        var node = new Velmora.Engine.Node("linker");
        var linker = node.Add<ViewModelLinker>();
        // Has to be set before the node enters the scene, because the link is expected right after
        // that, without a frame in between.
        var standIn = linker.disableThisAndTakeGlobalOne = node.Add<Window>();
        node.EnterScene(Scene);

        Assert.Same(shown, linker.linkedViewModel);
        Assert.True(standIn.IsDestroyed);
    }

    private class Window : ViewModel
    {
        [ObservableValue] public string title { get; set => Set(ref field, value); } = "";

        /// <summary>
        /// There is no setter, so observers of titles can hear only of changes inside the list.
        /// </summary>
        [ObservableValue] public ObservableList<string> titles { get; } = [];
    }

    private sealed class SpecialWindow : Window;

    private sealed class Row : InjectableViewModel;

    private sealed class GameWindow : VDMViewModel;
}
