/*
 * Checks tweens and sequences on a clock turned by hand. Each test builds its motion with Move or
 * Tween.To, steps it with Frame, and compares the moved value and the callbacks noted in `told`.
 * Clock and tweens are shared by the program, so Dispose clears the tweens and gives the machine's
 * time back.
 */
using System.Numerics;
using Velmora.Engine;

namespace Velmora.Tests.Engine.Motion;

public sealed class TweenTests : IDisposable
{
    private readonly ManualTime time = new(DateTimeOffset.UnixEpoch);
    private readonly List<string> told = [];
    private float value;

    public TweenTests() => Clock.Use(time);

    public void Dispose()
    {
        Tweens.Clear();
        Clock.Use(new MachineTime());
    }

    private void Frame(double seconds)
    {
        // Clock.Advance takes over the manual time, and the tweens then go by the clock; in
        // another order they would lag a frame behind.
        time.Advance(seconds);
        Clock.Advance();
        Tweens.Update();
    }

    private Tween Move(float end, float seconds = 0.1f) => Tween.To(() => value, x => value = x, end, seconds).With(Ease.Linear);

    [Fact]
    public void A_value_goes_from_where_it_stands_to_its_end_and_tells_it_once()
    {
        value = 10;
        Move(20).Then(() => told.Add("done"));
        // The start is read when the tween first moves, not when it is made: halfway from 12 to 20
        // is 16, while from 10 it would be 15.
        value = 12;
        Frame(0.05);
        Assert.Equal(16, value, 0.01);
        // Runs past the end, 0.15 of 0.1 seconds, so the value must stop at 20. The frame after it
        // shows that the end is not told again.
        Frame(0.1);
        Frame(0.1);
        Assert.Equal(20, value);
        Assert.Equal(["done"], told);
    }

    [Fact]
    public void Completing_jumps_to_the_end_and_killing_stops_without_a_word()
    {
        Move(5).Then(() => told.Add("completed")).Complete();
        Assert.Equal(5, value);
        Move(9).Then(() => told.Add("killed")).Kill();
        Frame(0.1);
        Assert.Equal(5, value);
        Assert.Equal(["completed"], told);
    }

    [Fact]
    public void It_ends_with_its_owner()
    {
        var owner = new Node();
        Move(8).For(owner).Then(() => told.Add("done"));
        owner.DestroyNow();
        Frame(0.1);
        Assert.Equal(0, value);
        Assert.Empty(told);
    }

    [Fact]
    public void A_sequence_plays_its_parts_at_their_times_and_there_and_back_as_often_as_asked()
    {
        var angle = Vector3.Zero;
        // One pass lasts 0.15 seconds: the value moves from 0 to 0.1, the angle from 0.05 to 0.15,
        // and the call comes at the end. Going there and back takes 0.3.
        new Sequence()
            .Insert(0, Move(10))
            .Insert(0.05f, Tween.To(() => angle, x => angle = x, new Vector3(0, 0, 720), 0.1f).With(Ease.Linear))
            .Call(() => told.Add("end"))
            .Repeat(2, back: true)
            .Then(() => told.Add("over"));

        Frame(0.05);
        Assert.Equal((5f, 0f), (value, angle.Z));
        Frame(0.05);
        Assert.Equal((10, 360), (MathF.Round(value), MathF.Round(angle.Z)));
        // At 0.2 the sequence is 0.05 into its way back, which is the same place as 0.1 on the way
        // out, so both values are as before. The call was passed once.
        Frame(0.1);
        Assert.Equal(["end"], told);
        Assert.Equal((10, 360), (MathF.Round(value), MathF.Round(angle.Z)));
        Frame(0.1);
        // A small step more, so that rounding in the summed times cannot leave the sequence just
        // short of its end.
        Frame(0.01);
        Assert.Equal((0f, 0f), (value, angle.Z));
        Assert.Equal(["end", "over"], told);
    }

    [Fact]
    public void Completing_a_sequence_brings_all_final_states()
    {
        var other = 0f;
        // The second part has not begun when Complete is called, and it is set to go back as well.
        // It must still end at 4, its far end, and the call must be made.
        var sequence = new Sequence().Insert(0, Move(3)).Insert(0.1f, Tween.To(() => other, x => other = x, 4, 1).Repeat(0, back: true)).Call(() => told.Add("end"));
        Frame(0.01);
        sequence.Complete();
        Assert.Equal((3f, 4f), (value, other));
        Assert.Equal(["end"], told);
    }
}
