namespace DODezade.Utilities;

/// <summary>Calls that are worth another try when the connection is poor.</summary>
public static class PromiseHelper
{
    /// <summary>Tries at most once more than the count, and only after failures that the condition accepts.</summary>
    public static async Promise RetryNTimes(Func<Promise> promiseToTry, Func<Exception, bool> retryCondition, int retryCount, float delayBetweenRetries)
    {
        while (true)
        {
            try
            {
                await promiseToTry();
                return;
            }
            catch (Exception error) when (retryCount-- > 0 && retryCondition(error))
            {
            }
            await Delay(delayBetweenRetries);
        }
    }

    public static async Promise<T> RetryNTimes<T>(Func<Promise<T>> promiseToTry, Func<Exception, bool> retryCondition, int retryCount, float delayBetweenRetries)
    {
        T result = default!;
        await RetryNTimes(() => promiseToTry().Then(value => { result = value; }), retryCondition, retryCount, delayBetweenRetries);
        return result;
    }

    /// <summary>In real seconds; without a delay it is resolved already.</summary>
    public static Promise Delay(float delay)
    {
        var promise = new Promise();
        if (delay > 0)
            RepeatedCallHelper.CallDelayed(promise.Resolve, delay, null);
        else
            promise.Resolve();
        return promise;
    }
}
