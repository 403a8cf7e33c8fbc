/*
 * Plays two clips on an animator in a running Headless program and checks the value they move and
 * the events they raise.
 */
using Velmora.Engine;

namespace Velmora.Tests.Engine.Motion;

public sealed class AnimatorTests
{
    [Fact]
    public void A_trigger_plays_its_clip_once_and_tells_how_much_was_played()
    {
        using var program = new Headless();
        var node = new Node("clouds");
        var animator = node.Add<Animator>();
        var (gathered, told) = (0f, new List<string>());
        // The second clip counts backwards, so the value returns to 0. Halfway through the first,
        // 0.25 of 0.5 seconds, it stands at 0.5.
        animator.Add("startClouding", 0.5f, share => gathered = share).Add("startClearing", 0.5f, share => gathered = 1 - share);
        animator.StateEntered += told.Add;
        animator.StateUpdated += (state, share) =>
        {
            if (share >= 1)
                told.Add(state + " over");
        };
        node.EnterScene(new Scene("test"));

        animator.SetTrigger("startClouding");
        program.Run(seconds: 0.25);
        Assert.Equal(0.5f, gathered, 0.01f);
        program.Run(seconds: 1);
        Assert.Equal(1, gathered);
        Assert.Null(animator.Playing);

        animator.SetTrigger("startClearing");
        program.Run(seconds: 0.1);
        // Comes while a clip is playing: the unknown name must neither break it off nor appear
        // among the states told.
        animator.SetTrigger("no such trigger");
        program.Run(seconds: 1);
        Assert.Equal(0, gathered);
        Assert.Equal(["startClouding", "startClouding over", "startClearing", "startClearing over"], told);
        node.DestroyNow();
    }
}
