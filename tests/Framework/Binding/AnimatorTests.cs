/*
 * Checks how an animator stores property values as text, blends between them and picks the state
 * to show. Make builds a node with a Box and an animator whose states come from a short text; the
 * tests then set flags or ask for a state and read the Box's width. Flags count from one in that
 * text and from zero in the calls, so SetFlagTrue(0) satisfies "when 1", while a minus asks for a
 * flag that is off. Timed states move only as program.Run lets time pass.
 */
using System.Numerics;
using RADadedudev.Animator;
using RADadedudev.PointerExtension;
using SkiaSharp;
using Velmora.Engine;
using Velmora.Framework;

namespace Velmora.Tests.Framework.Binding;

public sealed class AnimatorTests : IDisposable
{
    private readonly Headless program = new();

    public void Dispose() => program.Dispose();

    [Fact]
    public void Values_are_stored_with_their_type()
    {
        foreach (var (value, type, text) in new (object, string, string)[]
        {
            (new Vector3(1.5f, -2, 0), "Vector3", "1.5 -2 0"), (7, "Int32", "7"), (0.25f, "Single", "0.25"), (true, "Boolean", "True"), ("Oakford", "String", "Oakford"),
            (new Vector2(1, 2), "Vector2", "1 2"), (new SKColor(10, 20, 30, 40), "Color32", "10 20 30 40"), (new Quaternion(0, 0, 0, 1), "Quaternion", "0 0 0 1"),
        })
        {
            // Writing value fills the type name and the text; the second assertion goes the other
            // way, from type and text alone.
            var written = new VXSerializable { value = value };
            Assert.Equal((type, text), (written.valueType, written.valueString));
            Assert.Equal(value, new VXSerializable { valueType = type, valueString = text }.value);
        }

        Assert.Equal("null", new VXSerializable { value = null }.valueType);
        // The short name is not among the built-in ones above, so the full type name goes with it,
        // and the enum is read from its number.
        Assert.Equal(2, new VXSerializable { valueType = "CurveEnd", valueFullTypeName = typeof(CurveEnd).FullName, valueString = "2" }.value);
        Assert.Equal("", new VXSerializable { valueType = "DateTime", valueFullTypeName = "System.DateTime", valueString = "2" }.value);
    }

    /// <summary>
    /// Int results are cut, not rounded: 0.55 of the way to 10 is 5.5 and gives 5. Vectors run past
    /// the target at share 1.5 (0 to 10 gives 15), colours stop at it, and the float pair already
    /// yields its target, 3, at one half.
    /// </summary>
    [Fact]
    public void Values_between_two_overshoot_unless_they_are_colours()
    {
        foreach (var (from, to, share, between) in new (object, object, float, object)[]
        {
            (0, 10, 0.55f, 5), (0.0, 2.0, 0.25f, 0.5), (new Vector2(0, 10), new Vector2(10, 0), 1.5f, new Vector2(15, -5)),
            (new SKColor(0, 0, 0), new SKColor(100, 200, 50), 1.5f, new SKColor(100, 200, 50)), (1f, 3f, 0.5f, 3f),
        })
            Assert.Equal(between, new PropertyChange { referenceObj = new() { value = from }, obj = new() { value = to } }.Lerp(share));

        // Angles take the short way round: from 350 to 10 is 20 degrees forward, so half way is
        // 360, which comes back as 0. A plain blend would give 180.
        var turn = new PropertyChange { keyName = "localEulerAngles", referenceObj = new() { value = new Vector3(0, 350, 0) }, obj = new() { value = new Vector3(0, 10, 0) } };
        Assert.Equal(new Vector3(0, 0, 0), (Vector3)turn.Lerp(0.5f)!);
    }

    [Fact]
    public void The_last_state_that_agrees_with_the_flags_is_shown()
    {
        var (animator, moved) = Make("rest: Box/Width 10; wide when 1: Box/Width 20; widest when 1 -2: Box/Width 30");
        Assert.Equal(10, moved.Width);
        // With the first flag on and the second off, both "wide" and "widest" agree, and the later
        // one wins. Toggling the second flag rules out "widest" and leaves "wide".
        animator.SetFlagTrue(0);
        Assert.Equal((2, 30), (animator.currentState, moved.Width));
        animator.SetFlagToggle(1);
        Assert.Equal(20, moved.Width);

        // Signed steps wrap around the three states: 1 + 2 lands on 0, and 0 - 1 lands on 2. Text
        // without a sign is taken as a state's name.
        animator.ChangeState("+2");
        Assert.Equal(0, animator.currentState);
        animator.ChangeState("-1");
        Assert.Equal(2, animator.currentState);
        animator.ChangeState("wide");
        Assert.Equal(20, moved.Width);
        Assert.Throws<FormatException>(() => animator.ChangeState("+x"));
    }

    [Fact]
    public void A_state_that_takes_its_time_moves_there_and_may_lead_on()
    {
        var (animator, moved) = Make("rest: Box/Width 0; grown 1 next when 1: Box/Width 100; back 1 when 2: Box/Width 40");
        animator.SetFlagTrue(0);
        program.Run(0.5);
        Assert.InRange(moved.Width, 40, 60);
        // After 1.9 seconds "grown" has reached 100 and led on to "back", although flag 2 was
        // never set; 0.9 of the way from 100 to 40 is 46.
        program.Run(1.4);
        Assert.InRange(moved.Width, 41, 70);
        // Hiding the node ends the move at its target instead of leaving the width half way.
        moved.Node.SetActive(false);
        Assert.Equal(40, moved.Width);
    }

    [Fact]
    public void A_looping_state_goes_on_until_another_is_wanted()
    {
        var (animator, moved) = Make("rest when -1: Box/Width 0; swings 1 back when 1: Box/Width 100");
        animator.SetFlagTrue(0);
        // One second up to 100 and half a second back down puts the width near 50.
        program.Run(1.5);
        Assert.InRange(moved.Width, 40, 60);
        Assert.True(animator.animationInProgress);
        animator.SetFlagFalse(0);
        Assert.Equal((0, false), (moved.Width, animator.animationInProgress));

        animator.SetFlagTrue(0);
        // A number beyond the two states is kept as the current state, and the running loop stops.
        animator.ChangeState(7);
        program.Run(0.1);
        Assert.Equal((7, false), (animator.currentState, animator.animationInProgress));
    }

    [Fact]
    public void Children_and_the_pointer_follow()
    {
        var (parent, _) = Make("rest: Box/Width 10; over when 2: Box/Width 20");
        var (child, moved) = Make("rest: Box/Width 10; over when 2: Box/Width 20", parent);
        // The trigger sets flag index 1, which is "when 2" in the text. It acts on the parent
        // alone; the child changes because it follows its parent's state.
        parent.Node.Add(new VXAnimatorPointerTrigger { operation = VXAnimatorPointerTrigger.Operation.Hover, flagToSet = 1 });
        program.Run(0.1);
        parent.Node.Get<PointerDatabinding>()!.OnPointerEnter(new PointerEvent());
        program.Run(0.3);
        Assert.Equal((1, 20), (child.currentState, moved.Width));
    }

    private static (VXAnimator Animator, Box Box) Make(string states, VXAnimator? parent = null)
    {
        var node = new Node("moved");
        var box = node.Add<Box>();
        var animator = new VXAnimator { states = AnimatorStates.Parse(states), parentAnimatorObject = parent };
        node.Add(animator);
        // The states and the parent must be set before the node enters the scene, because the
        // first fitting state is applied on entry; tests read its width without running a frame.
        node.EnterScene(Scenes.Lasting);
        return (animator, box);
    }
}
