using System.Threading;

namespace Velmora.LocalWorld.Saving;

/// <summary>
/// Virus scanners, backups and search services hold a file for some seconds, and other programs can't read or replace it meanwhile.
/// Whoever meets one tries again until his patience ends.
/// </summary>
internal sealed class Patience(double seconds)
{
    private static readonly TimeSpan Pause = TimeSpan.FromSeconds(0.3);

    private readonly long since = TimeProvider.System.GetTimestamp();

    public bool IsOver => TimeProvider.System.GetElapsedTime(since).TotalSeconds >= seconds;

    public static void Wait()
    {
#pragma warning disable RS0030 // Another program's time, which no clock turned by hand moves on.
        Thread.Sleep(Pause);
#pragma warning restore RS0030
    }

    /// <summary>Does something with a file. What still fails in the end is thrown.</summary>
    public T Try<T>(Func<T> act)
    {
        while (true)
        {
            try
            {
                return act();
            }
            catch (Exception failure) when (Disk.IsRefused(failure) && !IsOver)
            {
                Wait();
            }
        }
    }

    public void Try(Action act) => Try(() =>
    {
        act();
        return 0;
    });
}
