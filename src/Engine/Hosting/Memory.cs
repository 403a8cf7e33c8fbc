using System.Runtime.InteropServices;
using System.Threading;

namespace Velmora.Engine;

/// <summary>
/// Pictures are large and come and go. Left alone, the C library of Linux keeps their room for good, and .NET that of those that were
/// drawn.
/// </summary>
public static partial class Memory
{
    private const int MostArenas = -8;

    /// <summary>What nobody has shown for so long belongs to a view that was left.</summary>
    private const double SecondsUntilForgotten = 120;

    private static bool isKnown;

    /// <summary>To be called before anything else.</summary>
    public static void KeepSmall()
    {
        if (!OperatingSystem.IsLinux())
            return;
        try
        {
            SetOption(MostArenas, 2);
            isKnown = true;
        }
        catch (EntryPointNotFoundException)
        {
            // Another C library, which has its own ways.
        }
    }

    /// <summary>Gives back what nobody needs any more, beside the game.</summary>
    internal static void GiveBack()
    {
        Baked.Forget(SecondsUntilForgotten);
        ThreadPool.UnsafeQueueUserWorkItem(static _ =>
        {
            GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false);
            if (isKnown)
                Trim(0);
        }, null);
    }

    [LibraryImport("libc", EntryPoint = "mallopt")]
    private static partial int SetOption(int option, int value);

    [LibraryImport("libc", EntryPoint = "malloc_trim")]
    private static partial int Trim(nuint kept);
}
