/*
 * Checks promises as return type of async methods, in chains, in groups and when nobody handles
 * their rejection. Settling runs what waits inside the same call, so the tests can look at the
 * results on the next line. Only a rejection that nobody handles is reported later, through
 * Later.Run.
 */
using Velmora.Engine;

namespace Velmora.Tests.Engine;

public sealed class PromiseTests : IDisposable
{
    public void Dispose() => Stage.Clear();

    [Fact]
    public void An_async_method_goes_on_inside_the_call_that_settles()
    {
        var first = new Promise<int>();
        var second = new Promise();
        var steps = new List<string>();
        // Runs at once as far as the first await, which is why `begun` is noted before anything is
        // settled.
        var whole = Work();
        Assert.Equal(["begun"], steps);

        first.Resolve(5);
        Assert.Equal(["begun", "got 5"], steps);
        // The await throws the rejection inside the method, so its ordinary catch and finally run
        // before Reject returns.
        second.Reject(new InvalidOperationException("refused"));

        Assert.Equal(["begun", "got 5", "refused", "tidied"], steps);
        Assert.Equal(12, whole.Value);

        async Promise<int> Work()
        {
            steps.Add("begun");
            try
            {
                steps.Add($"got {await first}");
                await second;
            }
            catch (InvalidOperationException exception)
            {
                steps.Add(exception.Message);
            }
            finally
            {
                steps.Add("tidied");
            }
            return 12;
        }
    }

    [Fact]
    public void A_rejection_travels_down_the_chain_to_the_first_who_cares()
    {
        var promise = new Promise<int>();
        Exception? caught = null;
        var after = false;
        // Select and Then are passed over by the rejection. Catch deals with it, and the chain
        // goes on from there as a success, so the last Then runs.
        promise.Select(value => value + 1).Then(_ => Assert.Fail()).Catch(error => caught = error).Then(() => after = true).Done();

        promise.Reject(new TimeoutException());
        // A settled promise stays as it is: the late value is ignored and the error remains.
        promise.Resolve(1);

        Assert.IsType<TimeoutException>(caught);
        Assert.True(after);
        Assert.True(promise.Error is TimeoutException);
    }

    [Fact]
    public void Nobody_looking_after_a_rejection_is_told_once()
    {
        // Runs off what earlier tests may have left waiting, before the handler is added, so that
        // it is not counted here.
        Later.Run();
        var told = new List<Exception>();
        PromiseCore.Unhandled += told.Add;
        Promise.Rejected(new TimeoutException("alone"));
        Promise.Rejected(new TimeoutException("cared for")).Catch(_ => { });
        // Made last but told first: Done hands its rejection on ahead of the one that waits for
        // Later.Run. The second run below shows that nothing is told twice.
        Promise.Rejected(new TimeoutException("done")).Then(() => { }).Done();
        Later.Run();
        Later.Run();
        PromiseCore.Unhandled -= told.Add;

        Assert.Equal(["done", "alone"], told.Select(error => error.Message));
    }

    [Fact]
    public void All_waits_for_the_last_and_fails_with_the_first()
    {
        var promises = new[] { new Promise<int>(), new Promise<int>() };
        var all = Promise<int>.All(promises);
        // Settled in reverse, yet the values come in the order of the promises.
        promises[1].Resolve(2);
        Assert.True(all.IsPending);
        promises[0].Resolve(1);
        Assert.Equal([1, 2], all.Value);
        Assert.True(Promise.All().IsResolved);
        // Fails although the first promise is still pending, while a group of none is resolved
        // from the start.
        Assert.IsType<TimeoutException>(Promise.All(new Promise(), Promise.Rejected(new TimeoutException())).Error);
    }
}
