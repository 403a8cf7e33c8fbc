using RADadedudev;

namespace Velmora.Framework;

/// <summary>One use of a view file: by itself, or as a part of another one.</summary>
internal sealed class ViewUse(ViewFile file, ViewUse? caller)
{
    public ViewFile File => file;

    /// <summary>What the user of the part gave for its inputs.</summary>
    public Dictionary<string, Given> Inputs { get; } = new(StringComparer.OrdinalIgnoreCase);

    /// <summary>The elements between the part's tags.</summary>
    public IReadOnlyList<ViewElement> Content { get; init; } = [];

    public ViewScope? ContentScope { get; init; }

    /// <summary>The elements of a place, or of the one without a name.</summary>
    public IEnumerable<ViewElement> ContentFor(string? place) =>
        Content.Where(element => string.Equals(element.Find("place")?.Value, place, StringComparison.OrdinalIgnoreCase));

    public bool IsInside(ViewUse other)
    {
        for (var use = caller; use is not null; use = use.Caller)
        {
            if (use == other)
                return true;
        }

        return false;
    }

    public bool Uses(ViewFile other) => file.Name == other.Name || caller?.Uses(other) == true;

    private ViewUse? Caller => caller;
}

/// <summary>A value with the place where it was written, as that decides what its names mean.</summary>
internal sealed record Given(Operand Value, ViewScope Scope, int Line);

/// <summary>What names mean at one place of a view file: the view models and rows around it, the nearest first.</summary>
internal sealed record ViewScope(ViewUse Use, ViewScope? Outer = null, Type? Model = null, RowName? Row = null)
{
    public ViewScope With(Type model) => new(Use, this, Model: model);

    public ViewScope With(RowName row) => new(Use, this, Row: row);

    public RowName? FindRow(string name)
    {
        for (var scope = this; scope is not null; scope = scope.Outer)
        {
            if (scope.Row?.Name == name)
                return scope.Row;
        }

        return null;
    }

    /// <summary>The rows between here and the given one carry the same list name, so that paths would find them first.</summary>
    public bool IsHidden(RowName row)
    {
        for (var scope = this; scope?.Row != row; scope = scope!.Outer)
        {
            if (scope!.Row?.List == row.List)
                return true;
        }

        return false;
    }

    public IEnumerable<Type> Models()
    {
        for (var scope = this; scope is not null; scope = scope.Outer)
        {
            if (scope.Model is not null)
                yield return scope.Model;
        }
    }

    /// <summary>Inside a row its own properties can be read too.</summary>
    public bool IsInRow => Row is not null || Outer?.IsInRow == true;
}

/// <summary>What a view calls the rows of a list, and what their elements are if that is known.</summary>
internal sealed record RowName(string Name, string List, Type? Element);

/// <summary>A view model on a node or above it, and the use of a file that brought it there.</summary>
internal sealed record PlacedModel(ViewModel Model, ViewUse Use, PlacedModel? Outer);
