using System.Runtime.CompilerServices;

namespace RADadedudev;

/// <summary>The base of view models that are given their inputs by a binding instead of fetching them.</summary>
public abstract class InjectableViewModel : ViewModel
{
    /// <summary>After an input changed; setters of inputs call it.</summary>
    public virtual void OnInjectedValueChanged()
    {
    }

    /// <summary>Stores an object, also in place of another one that counts as equal: a view has to follow the one it is given.</summary>
    protected bool SetObject<T>(ref T? field, T? value, [CallerMemberName] string name = "") where T : class
    {
        if (ReferenceEquals(field, value))
            return false;

        field = value;
        NotifyObservers(name);
        return true;
    }
}
