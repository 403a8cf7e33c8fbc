using System.ComponentModel;
using RADadedudev;
using Velmora.Engine;

namespace Velmora.Framework;

/// <summary>
/// Who observes which property of one object. Model objects and view models share it, as they cannot share a base class.
/// A property that holds a collection is told of again whenever the collection changes inside.
/// </summary>
internal sealed class PropertyObservers(IVXObservable owner)
{
    private readonly Dictionary<string, Property> properties = [];
    private ScheduledNotifications? scheduled;

    /// <summary>Of all objects together. What an object observes of itself is let go with it and doesn't count.</summary>
    public static int Registered { get; private set; }

    public IReadOnlyCollection<string> Names => properties.Keys;

    public int Count => properties.Values.Sum(static property => property.Callbacks.Count);

    public IEnumerable<KeyValuePair<string, int>> Counts => properties.Select(static property => KeyValuePair.Create(property.Key, property.Value.Callbacks.Count));

    public bool Has(string name) => properties.ContainsKey(name);

    public bool Has(string name, Action callback) =>
        properties.TryGetValue(name, out var property) && property.Callbacks.Contains(callback);

    public void Add(string name, Action callback)
    {
        if (!properties.TryGetValue(name, out var property))
            properties.Add(name, property = new(owner, name));
        if (!property.Callbacks.Add(callback))
            return;

        if (!IsOwn(callback))
            Registered++;
        if (property.Callbacks.Count == 1)
            property.Follow();
    }

    /// <summary>Without observers left the name is forgotten, unless it is to be kept.</summary>
    public void Remove(string name, Action callback, bool keepName)
    {
        if (!properties.TryGetValue(name, out var property) || !property.Callbacks.Remove(callback))
            return;

        if (!IsOwn(callback))
            Registered--;
        if (property.Callbacks.Count > 0)
            return;
        property.Unfollow();
        if (!keepName)
            properties.Remove(name);
    }

    /// <summary>Removes all observers of a property; its name stays.</summary>
    public void Clear(string name)
    {
        if (!properties.TryGetValue(name, out var property))
            return;

        foreach (var callback in property.Callbacks)
        {
            if (!IsOwn(callback))
                Registered--;
        }

        property.Callbacks.Clear();
        property.Unfollow();
    }

    public void Clear()
    {
        foreach (var name in properties.Keys)
            Clear(name);
        properties.Clear();
    }

    public void Notify(string name)
    {
        if (!properties.TryGetValue(name, out var property) || property.Callbacks.Count == 0)
            return;

        property.Follow();
        foreach (var callback in property.Callbacks)
        {
            try
            {
                callback();
            }
            catch (Exception exception)
            {
                Log.Exception(exception, $"Exception while updating {name} in {owner} and calling {callback.Target}/{callback.Method.Name}");
            }
        }
    }

    public void Schedule(string name)
    {
        if (properties.TryGetValue(name, out var property))
            (scheduled ??= new(owner)).Add(property.Callbacks);
    }

    public double RunScheduled(double timeBudgetInMs) => scheduled?.Run(timeBudgetInMs) ?? Math.Max(timeBudgetInMs, 0);

    private bool IsOwn(Action callback) => ReferenceEquals(callback.Target, owner);

    /// <summary>One observed property, and the collection in it that is listened to.</summary>
    private sealed class Property(IVXObservable owner, string name)
    {
        private readonly MemberInfoWrapper? member = CacheService.GetObjectInfo(owner.GetType()).GetValueOrDefault(name) is { MayHoldCollection: true } found ? found : null;
        private INotifyPropertyChanged? followed;

        public CallbackList Callbacks { get; } = new();

        /// <summary>Listens to the collection that the property holds now, and no longer to the one before.</summary>
        public void Follow()
        {
            if (member is null)
                return;

            var current = Read(member);
            if (ReferenceEquals(current, followed))
                return;

            Unfollow();
            followed = current;
            if (followed is not null)
                followed.PropertyChanged += OnCollectionChanged;
        }

        public void Unfollow()
        {
            if (followed is not null)
                followed.PropertyChanged -= OnCollectionChanged;
            followed = null;
        }

        private INotifyPropertyChanged? Read(MemberInfoWrapper readable)
        {
            try
            {
                return readable.GetValue(owner) as INotifyPropertyChanged;
            }
            catch (Exception exception)
            {
                Log.Exception(exception, $"{owner}/{name}");
                return null;
            }
        }

        private void OnCollectionChanged(object? sender, PropertyChangedEventArgs change) => owner.NotifyObservers(name);
    }
}
