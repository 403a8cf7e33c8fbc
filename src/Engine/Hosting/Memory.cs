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
    private const int LeastMapped = -3;
    private const int MostSpare = -1;

    /// <summary>What nobody has shown for so long belongs to a view that was left.</summary>
    private const double SecondsUntilForgotten = 120;
    private const double SecondsUntilForgottenInPause = 10;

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

    /// <summary>
    /// From now on the room of a picture goes back to the system with the picture. To be called when the start is over: until then
    /// that costs more time than it saves room.
    /// </summary>
    internal static void GiveBackPictures()
    {
        if (!isKnown)
            return;
        SetOption(LeastMapped, 256 << 10);
        SetOption(MostSpare, 2 << 20);
    }

    /// <summary>Gives back what nobody needs any more, beside the game.</summary>
    /// <param name="mayPause">All of it, for which everything stands still for some hundredths of a second.</param>
    internal static void GiveBack(bool mayPause)
    {
        Baked.Forget(mayPause || Baked.IsFull ? SecondsUntilForgottenInPause : SecondsUntilForgotten);
        if (mayPause)
        {
            ForgetHidden();
            Layers.Clear();
            Findings.Forget();
        }
        ThreadPool.UnsafeQueueUserWorkItem(mayPause =>
        {
            GC.Collect(GC.MaxGeneration, mayPause ? GCCollectionMode.Aggressive : GCCollectionMode.Forced, mayPause, mayPause);
            // Pictures that nobody holds any more go only now.
            GC.WaitForPendingFinalizers();
            if (isKnown)
                Trim(0);
        }, mayPause, preferLocal: false);
    }

    /// <summary>What is hidden keeps nothing of its look.</summary>
    private static void ForgetHidden()
    {
        TextLayout.ForgetOlder();
        foreach (var scene in Scenes.Loaded.Append(Scenes.Lasting))
        {
            foreach (var root in scene.Roots)
                ForgetHidden(root);
        }
    }

    private static void ForgetHidden(Node node)
    {
        if (!node.Active)
        {
            foreach (var component in node.ComponentList)
                (component as Graphic)?.ForgetLook();
        }
        foreach (var child in node.ChildList)
            ForgetHidden(child);
    }

    [LibraryImport("libc", EntryPoint = "mallopt")]
    private static partial int SetOption(int option, int value);

    [LibraryImport("libc", EntryPoint = "malloc_trim")]
    private static partial int Trim(nuint kept);
}
