using Velmora.Engine;
using Velmora.Framework;

namespace RADadedudev;

// Finding view models by their class, anywhere or among those above.
public partial class ViewModel
{
    private const int MostInstances = 150;

    private static readonly Dictionary<Type, List<ViewModel?>> instances = [];

    static ViewModel() => ProcessState.OnReset(instances.Clear);

    private readonly Dictionary<Type, ViewModel> parentViewModels = [];
    private int lists;

    /// <summary>The one that woke last, or the first whose node is active; classes below count too.</summary>
    public static T? GetInstanceOf<T>(bool onlyActive = false) where T : ViewModel
    {
        if (!instances.TryGetValue(typeof(T), out var known) || known.Count == 0)
            return null;

        var found = onlyActive ? known.Find(static model => model is { IsDestroyed: false, Node.Active: true }) : known[^1];
        return IsMissing(found) ? null : (T)found;
    }

    /// <summary>All that live, in the order in which they woke.</summary>
    public static List<T> GetInstancesOf<T>() where T : ViewModel => GetInstancesOf(typeof(T)).ConvertAll(static model => (T)model);

    public static List<ViewModel> GetInstancesOf(Type type) =>
        instances.TryGetValue(type, out var known) ? [.. known.OfType<ViewModel>().Where(static model => !model.IsDestroyed)] : [];

    /// <summary>The view model of this class, or one class above, on this node or those above it. Of several the outermost counts.</summary>
    public T? GetParentViewModel<T>(bool useCache = true) where T : ViewModel
    {
        if (useCache && parentViewModels.TryGetValue(typeof(T), out var known) && !known.IsDestroyed)
            return (T)known;

        parentViewModels.Remove(typeof(T));
        for (var node = IsDestroyed ? null : Node; node is not null; node = node.Parent)
        {
            foreach (var model in node.GetAll<T>())
            {
                if (model.GetType() == typeof(T) || model.GetType().BaseType == typeof(T))
                    parentViewModels[typeof(T)] = model;
            }
        }

        return parentViewModels.TryGetValue(typeof(T), out var found) ? (T)found : null;
    }

    /// <summary>Full lists also keep the places of those that have ended. Between two players nobody needs them.</summary>
    public static void ForgetDestroyed()
    {
        foreach (var known in instances.Values)
            known.RemoveAll(static model => model is null or { IsDestroyed: true });
    }

    /// <summary>Every class up to this one has its list. A full list stays as it is, so that long lists of rows cost nothing.</summary>
    private void Register()
    {
        for (var type = GetType(); type != typeof(Behaviour); type = type.BaseType!)
        {
            if (!instances.TryGetValue(type, out var known))
                instances.Add(type, known = []);
            if (known.Count > MostInstances)
                return;
            known.Add(this);
            lists++;
        }
    }

    private void Unregister()
    {
        for (var type = GetType(); lists > 0; type = type.BaseType!, lists--)
        {
            if (!instances.TryGetValue(type, out var known) || known.IndexOf(this) is not (>= 0 and var place))
                continue;
            // Its place is kept, but not what it holds: a row leads to its whole list.
            if (known.Count > MostInstances)
                known[place] = null;
            else
                known.RemoveAt(place);
        }
    }
}
