namespace RADadedudev;

/// <summary>The base of view models that are given their inputs by a binding instead of fetching them.</summary>
public abstract class InjectableViewModel : ViewModel
{
    /// <summary>After an input changed; setters of inputs call it.</summary>
    public virtual void OnInjectedValueChanged()
    {
    }
}
