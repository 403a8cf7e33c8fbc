/*
 * Turns the names in a view file into path strings and checks them by reflection against the types
 * they start from. WritePath and WriteMethod first ask the scope whether the first part names a
 * row; if so, the element type of its list is searched, otherwise Find tries the surrounding view
 * models. Both also return the type or method they found, or null where nothing is known and
 * nothing could be checked. SetSource uses these paths to fill a Repeat and returns the row name
 * that its inner paths need. A name that cannot be right throws a FormatException.
 */
using System.Reflection;
using RADadedudev;

namespace Velmora.Framework;

// How the names of a view file become stored paths. What cannot be right is found here, before anything runs.
internal sealed partial class ViewBuilder
{
    /// <summary>
    /// One attempt to follow a path from a type. Depth tells how far it got, so that Find can
    /// report the fault of the attempt that came furthest.
    /// </summary>
    private delegate (T? Found, string? Fault, int Depth) Follow<T>(Type type);

    private static (string Path, Type? Type) WritePath(PathOperand path, ViewScope scope)
    {
        // A row hides a view model's member or an enumeration of the same name, because it is
        // asked for first.
        if (scope.FindRow(path.Parts[0]) is { } row)
            return WriteRowPath(path, row, scope);

        // A name with a dot is a value of an enumeration, unless a member is meant.
        if (path is { Parts: [var type], Index: null } && path.Suffix is not ("" or "Count" or "Name"))
            return ($"{EnumConstant.Start}{type}.{path.Suffix}", null);

        // The type stays null if no view model is known here; the path is then written as it
        // stands.
        var found = Find<Type>(scope, start => PathTypes.Follow(start, path.Parts));
        return (string.Join('/', path.Parts) + SuffixOf(path), TypeOf(path, found));
    }

    private static (string Path, Type? Type) WriteRowPath(PathOperand path, RowName row, ViewScope scope)
    {
        // The written path names a row by its list alone. With two nested Repeats over the same
        // list it would lead to the inner row, so the outer one cannot be reached.
        if (scope.IsHidden(row))
            throw new FormatException($"\"{path}\" means a row of \"{row.List}\", but the rows of another \"{row.List}\" stand nearer");
        switch (path)
        {
            case { Parts.Count: 1, Suffix: "Index" }:
                return (RowPath.Write(row.List, RowValue.Index), null);
            case { Parts.Count: 1, Suffix: "IsLast" }:
                return (RowPath.Write(row.List, RowValue.IsLast), typeof(bool));
            case { Parts.Count: 1, Suffix: "", Index: null }:
                return (RowPath.Write(row.List, RowValue.Element), row.Element);
            // This case must come after the three above. It catches what is left for a bare row,
            // such as .Count or an index.
            case { Parts.Count: 1 }:
                throw new FormatException($"\"{path}\": a row has .Index and .IsLast");
        }

        Type? type = null;
        // Without an element type the members cannot be checked, and the path is written unchecked
        // with no type.
        if (row.Element is not null)
        {
            (type, var fault, _) = PathTypes.Follow(row.Element, path.Parts, 1);
            // Elements may be of a derived class, so a member that only one of those has is
            // accepted too. The search starts at part 1, because part 0 is the name of the row.
            if (fault is not null && !PathTypes.DerivedFrom(row.Element).Any(kind => PathTypes.Follow(kind, path.Parts, 1).Type is not null))
                throw new FormatException(fault.TrimEnd('.'));
        }

        return (RowPath.Write(row.List, RowValue.Element, string.Join('/', path.Parts.Skip(1)) + SuffixOf(path)), TypeOf(path, type));
    }

    private static (string Path, MethodInfo? Method) WriteMethod(Call call, ViewScope scope)
    {
        while (call.Method.IsInput)
        {
            var given = Expand(Input(call.Method.Parts[0], scope));
            if (given.Value is not PathOperand start)
                throw new FormatException($"\"{call.Method}\" goes on from a value that has no methods");
            (call, scope) = (call with { Method = new([.. start.Parts, .. call.Method.Parts.Skip(1)], "", null) }, given.Scope);
        }

        var parts = call.Method.Parts;
        var row = scope.FindRow(parts[0]);
        var method = row is null
            ? Find<MethodInfo>(scope, start => PathTypes.FollowToMethod(start, parts))
            : row.Element is null ? null
            : FindInRow(row.Element, parts);
        // Optional parameters may be left out: a method with (int id, int amount = 1) takes one or
        // two values, while none or three throw. A method that could not be looked up is not
        // counted.
        if (method is not null && method.GetParameters().Count(static parameter => !parameter.IsOptional) is var wanted
            && (call.Arguments.Count < wanted || call.Arguments.Count > method.GetParameters().Length))
        {
            throw new FormatException($"{call.Method}() takes {string.Join(", ", method.GetParameters().Select(static parameter => $"{parameter.ParameterType.Name} {parameter.Name}"))}"
                + $", not {call.Arguments.Count} value{(call.Arguments.Count == 1 ? "" : "s")}");
        }

        // The closing "()" marks the path as a call, as in "shop/Buy()". The arguments are only
        // counted here and are not part of the string.
        return (row is null ? string.Join('/', parts) + "()" : RowPath.Write(row.List, RowValue.Element, string.Join('/', parts.Skip(1)) + "()"), method);
    }

    private static MethodInfo? FindInRow(Type element, IReadOnlyList<string> parts)
    {
        var (method, fault, _) = PathTypes.FollowToMethod(element, parts, 1);
        // The element type itself goes first, then the first derived class that has the method. If
        // none has it, the fault of the element type is reported.
        return method
            ?? PathTypes.DerivedFrom(element).Select(kind => PathTypes.FollowToMethod(kind, parts, 1).Method).FirstOrDefault(static found => found is not null)
            ?? throw new FormatException(fault!.TrimEnd('.'));
    }

    // The nearest view model that has all of it. A file without view models speaks of whatever will be around it.
    private static T? Find<T>(ViewScope scope, Follow<T> follow) where T : class
    {
        string? fault = null;
        var deepest = -1;
        // Inside a row the members of Repeatable can be named as well. It comes last, so a view
        // model with the same member wins.
        foreach (var model in scope.IsInRow ? scope.Models().Append(typeof(Repeatable)) : scope.Models())
        {
            var (found, why, depth) = follow(model);
            if (found is not null)
                return found;
            // A fault replaces the noted one only if its attempt got further, so among equals the
            // nearest model is reported. The fault of Repeatable counts only when no model was
            // tried before it.
            if (depth > deepest && (deepest < 0 || model != typeof(Repeatable)))
                (fault, deepest) = (why, depth);
        }

        return fault is null || !scope.Models().Any() ? null : throw new FormatException(fault.TrimEnd('.'));
    }

    /// <summary>
    /// An index leaves just its marker in the path, and it is tested first, whatever the suffix.
    /// </summary>
    private static string SuffixOf(PathOperand path) => path switch
    {
        { Index: not null } => BindingPath.SuffixOf(BindableObject.ModifierType.ListElement),
        { Suffix: "" } => "",
        { Suffix: "Count" } => BindingPath.SuffixOf(BindableObject.ModifierType.ListCount),
        { Suffix: "Name" } => BindingPath.SuffixOf(BindableObject.ModifierType.EnumName),
        _ => throw new FormatException($"\"{path}\": a value has .Count and .Name"),
    };

    /// <summary>
    /// .Count and .Name have a fixed type whatever they follow. With an index the type is that of
    /// one element, and an unknown member stays unknown.
    /// </summary>
    private static Type? TypeOf(PathOperand path, Type? member) => path switch
    {
        { Suffix: "Count" } => typeof(int),
        { Suffix: "Name" } => typeof(string),
        { Index: not null } when member is not null => ElementTypes.Of(member),
        _ => member,
    };

    /// <summary>The list or number of a Repeat, its order and its filters; returns what the rows are.</summary>
    private RowName SetSource(Repeat repeat, ViewElement element, ViewAttribute source, ViewScope scope, PlacedModel? models, RowName name)
    {
        var slots = new BindingSlots(models);
        var given = Expand(new(ViewParser.Read(source.Value), scope, source.Line));
        if (repeat is RepeatNumber number)
        {
            // A fixed number goes straight into the field and needs no slot; a path to a number is
            // bound instead.
            if (given.Value is Constant { Text: { } amount })
                number.repeatAmount = (int)TextValues.Read(amount, typeof(int));
            else
                AddOperand(slots, given.Value, given.Scope);
            slots.WriteTo(repeat);
            return name with { List = repeat.ListName, Element = typeof(int) };
        }

        // An input that was left out arrives as a constant without text and is accepted as a list.
        if (given.Value is not (PathOperand or Constant { Text: null }))
            throw new FormatException("list=\"{path}\" leads to a list or map");
        var type = AddOperand(slots, given.Value, given.Scope);
        // The source is written before ListName is read, because the row and the paths of its
        // order and filters are built on that name. The slots are written once more below, when
        // the options have joined them.
        slots.WriteTo(repeat);
        var row = name with { List = repeat.ListName, Element = type is null || type == typeof(object) ? null : ElementTypes.Of(type) };
        var inner = scope.With(row);
        // The options are told apart by position, so a missing one leaves an empty slot if a later
        // one follows. With only keyFilter the slots are source, empty, empty, keyFilter; with
        // only filter they are source, empty, filter.
        AddOption(slots, element, "order", inner, last: element.Find("filter") is null && element.Find("keyFilter") is null);
        AddOption(slots, element, "filter", inner, last: element.Find("keyFilter") is null);
        AddOption(slots, element, "keyFilter", inner, last: true);
        repeat.ascending = element.Find("descending")?.Value != "true";
        slots.WriteTo(repeat);
        return row;
    }

    // A Repeat is no node of its own, so it cannot be hidden or placed.
    private static void SetOption(Repeat repeat, ViewAttribute attribute)
    {
        var member = FindOn(repeat, attribute.Name)
            ?? throw new FormatException($"a Repeat has no {attribute.Name}; there is {string.Join(", ", RepeatAttributes.Concat(ComponentMembers.WritableNames(repeat.GetType())))}");
        // The text is read as the type of the member, so these options take fixed values and no
        // bindings.
        member.SetValue(repeat, TextValues.Read(attribute.Value, member.memberType));
    }

    private void AddOption(BindingSlots slots, ViewElement element, string name, ViewScope scope, bool last)
    {
        if (element.Find(name) is not { } attribute)
        {
            if (!last)
                slots.AddConstant(null);
            return;
        }

        switch (ViewParser.Read(attribute.Value))
        {
            case Call call:
                // The row hands over its element, so the call is written without any.
                slots.AddPath(string.Join('/', call.Method.Parts) + "()", scope.Use);
                break;
            // Rows can be ordered by a member as well as by a method, while both filters accept a
            // method only.
            case PathOperand path when name == "order":
                AddOperand(slots, path, scope);
                break;
            default:
                throw new FormatException($"{name}=\"{{Method()}}\"{(name == "order" ? " or order=\"{row/member}\"" : "")} is wanted");
        }
    }
}
