namespace RADadedudev;

// Who observes how much: a closed screen that still does shows here.
public partial class ViewModel
{
    /// <summary>Adds to the entry of each class; an object counts under every class that it is listed by.</summary>
    public static void AnalyzeObserverStats(Dictionary<string, int> counter)
    {
        foreach (var known in instances.Values)
        {
            foreach (var model in known)
                model?.GetObserverStats(counter);
        }
    }

    public void GetObserverStats(Dictionary<string, int> counter)
    {
        ArgumentNullException.ThrowIfNull(counter);
        var name = GetType().Name;
        counter[name] = counter.GetValueOrDefault(name) + (propertyObservers?.Count ?? 0) + Observations.Count(static observation => observation.Property is null);
    }
}
