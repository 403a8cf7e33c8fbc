using RADadedudev;

namespace Velmora.Framework;

/// <summary>The slots of a binding while they are put together from a view file's expression.</summary>
internal sealed class BindingSlots(PlacedModel? models)
{
    private readonly List<string?> paths = [];
    private readonly List<string?> constants = [];
    private readonly HashSet<ViewModel> ignored = [];
    private readonly HashSet<ViewModel> meant = [];

    public void AddConstant(string? text)
    {
        paths.Add(null);
        constants.Add(text);
    }

    /// <summary>A path as the view at this place means it, whatever the parts around it call their own values.</summary>
    public void AddPath(string path, ViewUse use)
    {
        paths.Add(path);
        constants.Add(null);
        if (RowPath.IsRowPath(path))
            return;
        var nearer = new List<ViewModel>();
        var placed = models;
        for (; placed is not null; placed = placed.Outer)
        {
            if (PathTemplates.Find(placed.Model.GetType(), BindingPath.Of(path)) is null)
                continue;
            if (!placed.Use.IsInside(use))
                break;
            nearer.Add(placed.Model);
        }

        // A row's own properties are meant where nobody else has them.
        ignored.UnionWith(nearer.Where(model => placed is not null || model is not Repeatable));
        if (placed is not null)
            meant.Add(placed.Model);
        if (ignored.Overlaps(meant))
            throw new FormatException($"\"{path}\" is a value of the part and of its user at once: give the part the finished value");
    }

    public void WriteTo(DatabindingSelectableObjectsBase binding)
    {
        binding.bindedFieldNames = paths.Exists(static path => path is not null) ? [.. paths] : [];
        binding.bindedFieldDefaultValue = constants.Exists(static constant => constant is not null) ? [.. constants] : [];
        binding.ignoredSources = ignored.Count > 0 ? [.. ignored] : null;
    }
}
