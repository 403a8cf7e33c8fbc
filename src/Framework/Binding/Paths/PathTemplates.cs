using RADadedudev;
using Velmora.Engine;

namespace Velmora.Framework;

/// <summary>
/// Which member of which class each path means. Found once for a class and a path; bindings then take copies, and the
/// many view models that a path is tried on in vain cost one look into a table.
/// </summary>
internal static class PathTemplates
{
    private static readonly Dictionary<(Type, string), BindableObject?> Known = Findings.Table<(Type, string), BindableObject?>();

    /// <summary>The chain for a path that starts at an object of this class, still without objects; none when a member is missing.</summary>
    public static BindableObject? Find(Type type, BindingPath path)
    {
        if (!Known.TryGetValue((type, path.Text), out var template))
            Known[(type, path.Text)] = template = Walk(type, path, null);
        return template;
    }

    /// <summary>The same for a path that starts at the element of a row.</summary>
    public static BindableObject? FindInRow(Type elementType, BindingPath path)
    {
        var key = (elementType, RowPath.Write("", RowValue.Element, path.Text));
        if (!Known.TryGetValue(key, out var template))
            Known[key] = template = Walk(elementType, path, RowStep(RowValue.Element));
        return template;
    }

    public static BindableObject RowStep(RowValue value)
    {
        var members = CacheService.GetObjectInfo(typeof(Repeatable));
        return value switch
        {
            RowValue.Element => new(members[nameof(Repeatable.repeatObject)], BindableObject.ModifierType.RepeatObject, null),
            RowValue.Index => new(members[nameof(Repeatable.index)], BindableObject.ModifierType.RepeatIndex, null),
            _ => new(members[nameof(Repeatable.isLastElement)], BindableObject.ModifierType.None, null),
        };
    }

    private static BindableObject? Walk(Type type, BindingPath path, BindableObject? step)
    {
        for (var i = 0; i < path.Parts.Count; i++)
        {
            var part = path.Parts[i];
            if (!CacheService.GetObjectInfo(type).TryGetValue(part, out var member))
                return part.EndsWith("()", StringComparison.Ordinal) ? FindMethod(type, part[..^2], step) : null;

            var modifier = i < path.Parts.Count - 1 ? BindableObject.ModifierType.None : path.Modifier;
            if (modifier == BindableObject.ModifierType.ListElement && typeof(System.Collections.IDictionary).IsAssignableFrom(member.memberType))
                modifier = BindableObject.ModifierType.DictElement;
            step = new(member, modifier, step);
            type = member.memberType;
        }

        return step;
    }

    private static BindableObject? FindMethod(Type type, string name, BindableObject? above) =>
        CacheService.FindObjectMethod(type, name) is { } method ? new(method, above) : null;
}
