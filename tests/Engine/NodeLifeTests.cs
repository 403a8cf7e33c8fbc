/*
 * Checks the life of nodes and their behaviours: waking, starting, frames, sleeping, destroying
 * and copying. Teller notes each step of its life in the shared list `Told`, Doer adds a deed in
 * the middle of such a step, and Thrower fails in every frame. Nothing wakes before its node is in
 * a scene, and Stage.Update and Stage.EndFrame are called by hand to move time on. The stage is
 * shared, so Dispose clears it after each test.
 */
using Velmora.Engine;

namespace Velmora.Tests.Engine;

public sealed class NodeLifeTests : IDisposable
{
    /// <summary>
    /// Static, because behaviours are made by Add or by copying and cannot be handed a list. The
    /// constructor empties it, as xUnit makes a new instance for each test.
    /// </summary>
    private static readonly List<string> Told = [];
    private readonly Scene scene = new("Test");

    public NodeLifeTests() => Told.Clear();

    public void Dispose() => Stage.Clear();

    private class Teller : Behaviour
    {
        [Stored] public string Label = "a";
        [Stored] public Node? Friend;
        [Stored] public List<Teller?> Others = [];
        /// <summary>
        /// Not marked as stored, unlike the fields above, so a copy begins again at 0.
        /// </summary>
        public int Frames;

        protected override void OnCreated() => Told.Add(Label + " created");

        protected override void OnEnabled() => Told.Add(Label + " enabled");

        protected override void OnStarted() => Told.Add(Label + " started");

        protected override void OnFrame() => Frames++;

        protected override void OnDisabled() => Told.Add(Label + " disabled");

        protected override void OnDestroyed() => Told.Add(Label + " destroyed");
    }

    /// <summary>Does something when it is enabled or disabled for the first time.</summary>
    private sealed class Doer : Teller
    {
        public Action? Does { get; set; }

        protected override void OnEnabled()
        {
            base.OnEnabled();
            Do();
        }

        protected override void OnDisabled()
        {
            base.OnDisabled();
            Do();
        }

        private void Do()
        {
            // The deed is taken out before it runs. It may switch this very node on or off, which
            // leads back into Do, and must not be done twice.
            var does = Does;
            Does = null;
            does?.Invoke();
        }
    }

    private sealed class Thrower : Behaviour
    {
        protected override void OnFrame() => throw new InvalidOperationException("no");
    }

    [Fact]
    public void A_copy_of_a_blueprint_is_awake_before_the_call_returns_and_starts_before_its_first_frame()
    {
        var blueprint = new Node("window");
        blueprint.Add<Teller>();
        Assert.Empty(Told);

        var copy = new Blueprint(blueprint).Make(scene);
        Assert.Equal(["a created", "a enabled"], Told);

        // Switching off and on before the first update shows that `started` waits for that update
        // and comes once, while `enabled` comes each time.
        copy.SetActive(false);
        copy.SetActive(true);
        Stage.Update();
        copy.DestroyNow();
        Assert.Equal(["a disabled", "a enabled", "a started", "a disabled", "a destroyed"], Told.Skip(2));
        // The variable still refers to the node, but a destroyed node compares equal to null.
        Assert.True(copy == null);
        Assert.False(blueprint.Active);
    }

    [Fact]
    public void A_copy_keeps_what_is_stored_and_points_into_itself()
    {
        var original = new Node("row");
        var child = new Node("icon", original);
        var outside = new Node("elsewhere");
        var teller = original.Add<Teller>();
        var inner = child.Add<Teller>();
        teller.Label = "kept";
        teller.Friend = child;
        // One neighbour inside the copied tree, one outside and one null: the first must become
        // its counterpart in the copy, the second stays the same object. The list itself must be a
        // new one, or both would share later changes.
        teller.Others = [inner, outside.Add<Teller>(), null];
        teller.Frames = 7;
        teller.Enabled = false;

        var copy = original.Copy().Get<Teller>()!;

        Assert.Equal("kept", copy.Label);
        Assert.False(copy.Enabled);
        Assert.Equal(0, copy.Frames);
        Assert.Same(copy.Node.Children[0], copy.Friend);
        Assert.NotSame(teller.Others, copy.Others);
        Assert.Same(copy.Node.Children[0].Get<Teller>(), copy.Others[0]);
        Assert.Same(teller.Others[1], copy.Others[1]);
    }

    [Fact]
    public void One_throwing_component_stops_nobody_else()
    {
        var lines = new List<LogEntry>();
        Log.Written += lines.Add;
        var node = new Node("a");
        node.EnterScene(scene);
        // Added before the Teller, so that the exception comes before the other's turn in the
        // frame.
        node.Add<Thrower>();
        var other = node.Add<Teller>();

        Stage.Update();

        // The event outlives the test. Removing works with a new delegate, as delegates with the
        // same target and method are equal.
        Log.Written -= lines.Add;
        Assert.Equal(1, other.Frames);
        Assert.Contains("Thrower on a", Assert.Single(lines).Where);
    }

    [Fact]
    public void What_a_parent_switches_off_sleeps_below_and_its_routines_end()
    {
        var parent = new Node("parent");
        parent.EnterScene(scene);
        var teller = new Node("child", parent).Add<Teller>();
        var steps = 0;
        var routine = teller.StartRoutine(Steps());
        Stage.Update();
        // Each step ends at a yield, so the routine has had two turns by the end of the first
        // update.
        Assert.Equal(2, steps);

        parent.SetActive(false);
        Stage.Update();

        Assert.True(routine.IsEnded);
        // Neither count has moved in the second update. The child counts as inactive because of
        // its parent, while its own switch stays on.
        Assert.Equal((2, 1), (steps, teller.Frames));
        Assert.False(teller.Node.Active);
        Assert.True(teller.Node.ActiveSelf);

        System.Collections.IEnumerator Steps()
        {
            while (true)
            {
                steps++;
                yield return null;
            }
        }
    }

    [Fact]
    public void Destroying_waits_for_the_end_of_the_frame()
    {
        var node = new Node("a");
        node.EnterScene(scene);
        var teller = node.Add<Teller>();

        node.Destroy();
        // An update alone must leave the node alive, so that others may still use it in the same
        // frame; EndFrame takes it away.
        Stage.Update();
        Assert.True(teller != null);
        Stage.EndFrame();

        Assert.True(teller == null);
        Assert.Empty(scene.Roots);
    }

    /// <summary>The third of five nodes does something to each of them in its turn.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Whatever_goes_comes_or_moves_while_a_tree_wakes_or_falls_asleep_nobody_is_left_out(bool wakes)
    {
        var elsewhere = new Node("elsewhere");
        elsewhere.EnterScene(scene);
        // Each deed is done to each of the five children, 50 trees in either direction. Children 0
        // and 1 stand before the one that acts, 3 and 4 after it, and with target 2 it changes its
        // own node, even destroying itself.
        Action<Node>[] deeds =
        [
            static node => node.DestroyNow(),
            static node => node.Components[0].DestroyNow(),
            static node => node.Components[1].DestroyNow(),
            static node => node.SiblingIndex = 0,
            static node => node.SiblingIndex = 4,
            static node => node.Parent!.Children.ToList().ForEach(static child => child.SiblingIndex = 0),
            static node => node.SetActive(!node.ActiveSelf),
            static node => node.Add<Teller>(),
            static node => new Node("new", node.Parent).Add<Teller>(),
            node => node.SetParent(elsewhere),
        ];
        for (var deed = 0; deed < deeds.Length; deed++)
        {
            for (var target = 0; target < 5; target++)
            {
                var tree = new Node("tree");
                var children = Enumerable.Range(0, 5).Select(number => new Node($"{number}", tree)).ToList();
                // The components are added from left to right, so the Doer stands between two
                // Tellers, and its deed meets one component before it and one after it on its own
                // node.
                children.ForEach(static child => (child.Add<Teller>().Label, child.Add<Doer>().Label, child.Add<Teller>().Label) = ("first", "second", "third"));
                // To fall asleep, the tree must be awake first. This comes before the deed is set,
                // because waking would already use it up.
                if (!wakes)
                    tree.EnterScene(scene);
                Told.Clear();
                var (does, concerned) = (deeds[deed], children[target]);
                children[2].Get<Doer>()!.Does = () => does(concerned);
                if (wakes)
                    tree.EnterScene(scene);
                else
                    tree.SetActive(false);

                // Whatever happened, each component must run exactly when its own node is switched
                // on and its parent is active. If child 4 moves elsewhere while the tree falls
                // asleep, its components must run on, though those of its former siblings stop.
                // The inactive ones are included, or one that wrongly sleeps could be missed.
                Assert.All(tree.GetInChildren<Teller>(includeInactive: true).Concat(elsewhere.GetInChildren<Teller>(includeInactive: true)), teller =>
                    Assert.True(teller.IsRunning == (teller.Node.ActiveSelf && teller.Node.Parent!.Active), $"{teller} after deed {deed} to {target}"));
            }
        }
    }
}
