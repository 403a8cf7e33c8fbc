using System.Runtime.CompilerServices;

namespace Velmora.Screens.Shell;

/// <summary>A row of a long list. What it shows may still be on its way: an empty object stands in its place.</summary>
public abstract class LateRowController : InjectableViewModel
{
    /// <summary>For the setter of what it shows.</summary>
    protected void Take<T>(ref T? field, T? value, bool hasCome, [CallerMemberName] string name = "") where T : ServerObject
    {
        StopObserving(field);
        SetObject(ref field, hasCome ? value : null, name);
        // Lists keep the objects that they know, and fill them anew.
        ObserveWhole(field, Show, deepObserve: false, instantlyCallWhenFilled: false);
        Show();
    }

    protected abstract void Show();
}
