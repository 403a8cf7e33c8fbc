/*
 * Turns a parsed expression into a value that is written at once or a binding component that is
 * added to the node. Expand first replaces a lone input by what the part's user wrote, together
 * with the scope it was written in. SetMember then writes constants through SetConstant and picks
 * a binding for the rest, while methods go through AddMethod, visibility through AddVisibility and
 * the inputs of a view model through AddFeeder. The order in which slots are added matters,
 * because bindings read them one after another, and they are written to the binding before the
 * node gets it.
 */
using DODezade.UIComponents;
using RADadedudev;
using RADadedudev.PointerExtension;
using Velmora.Engine;

namespace Velmora.Framework;

// How expressions become the stored settings of binding components.
internal sealed partial class ViewBuilder
{
    private static readonly MemberInfoWrapper EnforcedValue = ComponentMembers.FindWritable(typeof(InputFieldHelper), nameof(InputFieldHelper.valueToEnforce))!;

    /// <summary>A lone {@input} is what the part's user wrote, with the meaning that it had there.</summary>
    private static Given Expand(Given given)
    {
        // A loop, because a part may hand its own input on to a part inside it. Each round moves
        // to the scope of whoever wrote the value, and the name is looked up there.
        while (given.Value is PathOperand { IsInput: true, Parts: [var name], Suffix: "", Index: null })
            given = Input(name, given.Scope);
        return given.Value is PathOperand path && IsMissing(path, given.Scope) ? given with { Value = new Constant(null) } : given;
    }

    /// <summary>
    /// The first character only marks the name as an input and is not part of the key. A left-out
    /// input has to be in the dictionary as a constant without text; a name that is not there at
    /// all throws.
    /// </summary>
    private static Given Input(string name, ViewScope scope) => scope.Use.Inputs.GetValueOrDefault(name[1..])
        ?? throw new FormatException($"{name} is no input; there is {(scope.Use.Inputs.Count > 0 ? string.Join(", ", scope.Use.Inputs.Keys) : "none: name them in inputs=\"...\"")}");

    /// <summary>It begins with an input that the part's user has left out.</summary>
    private static bool IsMissing(Operand operand, ViewScope scope) =>
        operand is PathOperand { IsInput: true } path && Expand(Input(path.Parts[0], scope)).Value is Constant { Text: null };

    /// <summary>
    /// The axis is empty or a slash with a letter, as "/x", and then the value is a float whatever
    /// the member's type. Constants and choices that can be settled now are written without a
    /// binding; only what can change later gets one.
    /// </summary>
    private void SetMember(Component component, MemberInfoWrapper member, string axis, Given given, Place place)
    {
        var type = axis.Length > 0 ? typeof(float) : member.memberType;
        if (given.Value is Constant constant)
        {
            SetConstant(component, member, axis, constant.Text, given, place);
            return;
        }

        if (given.Value is Choice { Conditions: [{ Operation: null } only] } settled && Expand(given with { Value = only.Value }).Value is Constant answer)
        {
            // Every text except "false" counts as yes, and a negation turns the answer round:
            // "true" gives Then, and negated gives Else.
            var holds = answer.Text is not (null or "false") != only.IsNegated;
            SetMember(component, member, axis, Expand(given with { Value = holds ? settled.Then : settled.Else }), place);
            return;
        }

        // The special cases have to stand before the general ones. Choices between texts come
        // before other choices, and flags before plain paths, because a path for a flag is read as
        // a condition and not copied as a value.
        DatabindingWithLogic binding = given.Value switch
        {
            KeyText or Joined => MakeText(given, place),
            Choice { Then: KeyText or Joined } choice => MakeTextChoice(choice, given, place),
            Choice choice => MakeChoice(choice, type, given, place),
            Rolling rolling => WithPath(new ComponentPropertyBinding { interpolateOverTime = true, duration = rolling.Seconds, roundDigits = 0 }, rolling.Path, given, place),
            BothWays both when type == typeof(bool) =>
                WithConditions(new ComponentPropertyBinding { twoWayBinding = FindEvent(component, member) }, given with { Value = both.Path }, place),
            BothWays both => WithPath(new ComponentPropertyBinding { twoWayBinding = FindEvent(component, member), resetToLastValueIfEmpty = true }, both.Path, given, place),
            _ when type == typeof(bool) => WithConditions(new ComponentPropertyBinding(), given, place),
            PathOperand path => WithPath(new ComponentPropertyBinding(), path, given, place),
            Call => throw new FormatException($"{member.name} shows a value, and a method has none"),
            _ => throw new FormatException($"{member.name} is no flag, so that the answer of a condition does not fit; write \"condition ? this : that\""),
        };
        // Names class, member and axis, in the form "Box/SizeDelta/x".
        var target = $"{component.GetType().Name}/{member.name}{axis}";
        if (binding is TextBinding text)
            (text.selectedComponentValue, text.selectedComponent) = (target, component);
        else if (binding is ComponentPropertyBinding property)
            (property.selectedComponentValue, property.selectedComponent) = (target, component);
        place.Node.Add(binding);
        // A text that is bound both ways also feeds the helper's valueToEnforce from the same
        // path. The inner call gets the bare path, no longer a BothWays, so it does not come back
        // here.
        if (given.Value is BothWays { Path: var shown } && member.memberType == typeof(string))
            SetMember(place.Node.GetOrAdd<InputFieldHelper>(), EnforcedValue, "", given with { Value = shown }, place);
    }

    private void SetConstant(Component component, MemberInfoWrapper member, string axis, string? text, Given given, Place place)
    {
        // Nothing was said, so the member keeps the value it has.
        if (text is null)
            return;
        // One axis is written through BoundProperty, which leaves the others to the member. A
        // reference to a node or component waits in whenComplete, since the named node may stand
        // further down in the file; it brings its own Try because the one around this call has
        // ended by then.
        if (axis.Length > 0)
            BoundProperty.Find(place.Node, component, $"{component.GetType().Name}/{member.name}{axis}", null)!.Write(TextValues.Read(text, typeof(float)));
        else if (typeof(EngineObject).IsAssignableFrom(member.memberType))
            whenComplete.Add(() => Try(given.Scope, given.Line, () => member.SetValue(component, FindNamed(text, member.memberType, place))));
        else
            member.SetValue(component, TextValues.Read(text, member.memberType));
    }

    // Nodes are named in the file: target="picture".
    private static object FindNamed(string name, Type type, Place place)
    {
        // The nearest one is meant: a part that is used several times has its names each time.
        Node? node = null;
        // Goes outwards from the node and at each step looks at the node's own name, then below
        // it. The first hit ends the search, even if it lacks the wanted component, and that
        // throws.
        for (var around = place.Node; around is not null && node is null; around = around.Parent)
            node = around.Name == name ? around : around.Find(name);
        return (type == typeof(Node) ? (object?)node : node?.Components.FirstOrDefault(type.IsInstanceOfType))
            ?? throw new FormatException($"there is no {type.Name} called \"{name}\" in this view");
    }

    /// <summary>
    /// Two-way binding needs an event named after the member, as TextChanged for Text; without it
    /// the build fails here.
    /// </summary>
    private static string FindEvent(Component component, MemberInfoWrapper member)
    {
        var name = member.name + "Changed";
        return ComponentMembers.FindEvent(component.GetType(), name) is not null
            ? name
            : throw new FormatException($"{component.GetType().Name} does not tell when {member.name} is changed: it has no event {name}");
    }

    private T WithPath<T>(T binding, PathOperand path, Given given, Place place) where T : DatabindingWithLogic
    {
        var slots = new BindingSlots(place.Models);
        AddOperand(slots, path, given.Scope);
        slots.WriteTo(binding);
        return binding;
    }

    private T WithConditions<T>(T binding, Given given, Place place) where T : DatabindingWithLogic
    {
        var slots = new BindingSlots(place.Models);
        AddConditions(slots, binding, ConditionsOf(given.Value), given.Scope);
        slots.WriteTo(binding);
        return binding;
    }

    /// <summary>Adds the slot of a value, and behind an element that of its index. Returns what the value is, if that is known.</summary>
    private Type? AddOperand(BindingSlots slots, Operand operand, ViewScope scope)
    {
        switch (operand)
        {
            case Constant constant:
                slots.AddConstant(constant.Text);
                return constant.Text is null ? null : typeof(string);
            case PathOperand { IsInput: true } path:
                // Expanded first, so that what follows works with the user's value and the user's
                // scope.
                var given = Expand(Input(path.Parts[0], scope));
                if (given.Value is not PathOperand start || start.Suffix.Length > 0 || start.Index is not null)
                {
                    // A left-out input gives an empty slot, even if the path goes on behind it.
                    // Any other value is taken whole if the input stands alone, but a member of a
                    // fixed text cannot be read.
                    return given.Value is Constant { Text: null } || path is { Parts.Count: 1, Suffix: "", Index: null }
                        ? AddOperand(slots, given.Value, given.Scope)
                        : throw new FormatException($"\"{path}\" goes on from a value that has no members");
                }

                return AddOperand(slots, path with { Parts = [.. start.Parts, .. path.Parts.Skip(1)] }, given.Scope);
            case PathOperand path:
                var (text, type) = WritePath(path, scope);
                slots.AddPath(text, scope.Use);
                // The index takes the slot directly behind its element, and may itself be a path.
                if (path.Index is not null)
                    AddOperand(slots, path.Index, scope);
                return type;
            default:
                throw new FormatException("a path or a fixed value is wanted here");
        }
    }

    private void AddVisibility(Given given, Place place)
    {
        // A fixed answer needs no binding: the node is switched on or off once. A left-out input
        // counts as false and hides the node.
        if (given.Value is Constant constant)
        {
            place.Node.SetActive((bool)TextValues.Read(constant.Text ?? "false", typeof(bool)));
            return;
        }

        // What is a visibility itself takes the condition as its own.
        if (place.Node.GetAll<Visibility>().FirstOrDefault(static own => own.GetType() != typeof(Visibility)) is { } own)
        {
            WithConditions(own, given, place);
            return;
        }

        // A part and its user may both have something to say; then both must agree.
        place.Node.Add(WithConditions(new Visibility { boolOperator = Visibility.OPERATOR_AND }, given, place));
    }

    private void AddEvent(PointerDatabinding.BindingTarget target, Given given, Place place)
    {
        // With the input left out no component is added, so the node does not take part in pointer
        // events for a call that does not exist.
        if (given.Value is not Constant { Text: null })
            AddMethod(new PointerDatabinding { targetType = target }, given, place);
    }

    private void AddRightClick(Given given, Place place)
    {
        if (given.Value is not Constant { Text: null })
            AddMethod(new PointerDatabinding { inputButton = MouseInfo.MouseButton.Right }, given, place);
    }

    /// <summary>
    /// The first slot is the path of the method and the arguments follow in their order, so the
    /// path has to be added before the loop.
    /// </summary>
    private void AddMethod(Databinding binding, Given given, Place place)
    {
        if (given.Value is not Call call)
            throw new FormatException("a method is wanted here: {Method(value, value)}");
        // The object that should have the method was an input left out by the user, so there is
        // nothing to call.
        if (IsMissing(call.Method, given.Scope))
            return;
        var slots = new BindingSlots(place.Models);
        var (path, method) = WriteMethod(call, given.Scope);
        slots.AddPath(path, given.Scope.Use);
        for (var i = 0; i < call.Arguments.Count; i++)
        {
            // A word that names a value of the parameter's enum is stored as a constant; without
            // this it would be looked up as a path. The loop relies on the method having a
            // parameter for each argument.
            if (EnumNameIn(call.Arguments[i], method?.GetParameters()[i].ParameterType) is { } name)
                slots.AddConstant(name);
            else
                AddOperand(slots, call.Arguments[i], given.Scope);
        }

        slots.WriteTo(binding);
        place.Node.Add(binding);
    }

    /// <summary>
    /// The converted value is thrown away: only the exception matters, so that an unfit constant
    /// fails while the view is built. The text itself goes into the slot.
    /// </summary>
    private static string? Checked(string? text, Type type)
    {
        if (text is not null)
            TextValues.Read(text, type);
        return text;
    }

    /// <summary>
    /// Gives each input of the receiver its place in the order of InputsOf. There is a receiver to
    /// find, because fed is filled only for an InjectableViewModel on this node.
    /// </summary>
    private void AddFeeder(Place place, Dictionary<string, Given> fed)
    {
        var receiver = (InjectableViewModel)OnNode(place).First(static component => component is InjectableViewModel);
        var slots = new BindingSlots(place.Models);
        foreach (var input in DatabindingReceiverFeeder.InputsOf(receiver.GetType()))
        {
            // An input that was not given still takes an empty slot, or those behind it would move
            // up and receive each other's values.
            if (!fed.TryGetValue(input.name, out var given))
                slots.AddConstant(null);
            else if (given.Value is Constant constant)
                Try(given.Scope, given.Line, () => slots.AddConstant(Checked(constant.Text, input.info.memberType)));
            else if (given.Value is PathOperand)
                Try(given.Scope, given.Line, () => AddOperand(slots, given.Value, given.Scope));
            else
            {
                // Conditions, texts and the like do not fit into one slot. The place stays empty,
                // and SetMember gives the member a binding of its own.
                slots.AddConstant(null);
                Try(given.Scope, given.Line, () => SetMember(receiver, input.info, "", given, place));
            }
        }

        var feeder = new DatabindingReceiverFeeder { receiver = receiver };
        slots.WriteTo(feeder);
        place.Node.Add(feeder);
    }
}
