namespace RADadedudev;

/// <summary>An object whose properties are observed by name. Observers take nothing and read the property themselves.</summary>
public interface IVXObservable
{
    void ObservePropertyByName(string name, Action callback);

    void StopObserving(string name, Action callback);

    void NotifyObservers(string name);

    void NotifyAllPropertyObservers();
}
