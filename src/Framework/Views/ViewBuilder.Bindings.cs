using RADadedudev;
using RADadedudev.PointerExtension;
using Velmora.Engine;

namespace Velmora.Framework;

// How expressions become the stored settings of binding components.
internal sealed partial class ViewBuilder
{
    private static readonly Dictionary<Databinding.Operation, Databinding.Operation> Opposites = new()
    {
        [Databinding.Operation.True] = Databinding.Operation.False,
        [Databinding.Operation.False] = Databinding.Operation.True,
        [Databinding.Operation.Null] = Databinding.Operation.NotNull,
        [Databinding.Operation.NotNull] = Databinding.Operation.Null,
        [Databinding.Operation.Equal] = Databinding.Operation.NotEqual,
        [Databinding.Operation.NotEqual] = Databinding.Operation.Equal,
        [Databinding.Operation.LessThan] = Databinding.Operation.GreaterOrEqual,
        [Databinding.Operation.GreaterOrEqual] = Databinding.Operation.LessThan,
        [Databinding.Operation.GreaterThan] = Databinding.Operation.LessOrEqual,
        [Databinding.Operation.LessOrEqual] = Databinding.Operation.GreaterThan,
        [Databinding.Operation.Bit] = Databinding.Operation.NotBit,
        [Databinding.Operation.NotBit] = Databinding.Operation.Bit,
    };

    /// <summary>A lone {@input} is what the part's user wrote, with the meaning that it had there.</summary>
    private static Given Expand(Given given)
    {
        while (given.Value is PathOperand { IsInput: true, Parts: [var name], Suffix: "", Index: null })
            given = Input(name, given.Scope);
        return given;
    }

    private static Given Input(string name, ViewScope scope) => scope.Use.Inputs.GetValueOrDefault(name[1..])
        ?? throw new FormatException($"{name} is no input; there is {(scope.Use.Inputs.Count > 0 ? string.Join(", ", scope.Use.Inputs.Keys) : "none: name them in inputs=\"...\"")}");

    private void SetMember(Component component, MemberInfoWrapper member, string axis, Given given, Place place)
    {
        var type = axis.Length > 0 ? typeof(float) : member.memberType;
        if (given.Value is Constant constant)
        {
            SetConstant(component, member, axis, constant.Text, given, place);
            return;
        }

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
        var target = $"{component.GetType().Name}/{member.name}{axis}";
        if (binding is TextBinding text)
            (text.selectedComponentValue, text.selectedComponent) = (target, component);
        else if (binding is ComponentPropertyBinding property)
            (property.selectedComponentValue, property.selectedComponent) = (target, component);
        place.Node.Add(binding);
    }

    private void SetConstant(Component component, MemberInfoWrapper member, string axis, string? text, Given given, Place place)
    {
        if (text is null)
            return;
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
        var node = place.Node.Root.Name == name ? place.Node.Root : place.Node.Root.Find(name);
        return (type == typeof(Node) ? (object?)node : node?.Components.FirstOrDefault(type.IsInstanceOfType))
            ?? throw new FormatException($"there is no {type.Name} called \"{name}\" in this view");
    }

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

    private static IReadOnlyList<Condition> ConditionsOf(Operand value) => value switch
    {
        Question question => question.Conditions,
        PathOperand => [new(value, false, null, null, DatabindingWithLogic.LogicConnector.None)],
        _ => throw new FormatException("a condition is wanted here"),
    };

    private void AddConditions(BindingSlots slots, DatabindingWithLogic binding, IReadOnlyList<Condition> conditions, ViewScope scope)
    {
        // A part may ask for what its user wrote as a question.
        if (conditions is [{ Operation: null, Value: PathOperand { IsInput: true } } only]
            && Expand(new(only.Value, scope, 0)) is { Value: Question asked } given && (!only.IsNegated || asked.Conditions.Count == 1))
        {
            conditions = only.IsNegated ? [asked.Conditions[0] with { IsNegated = !asked.Conditions[0].IsNegated }] : asked.Conditions;
            scope = given.Scope;
        }

        var operations = new List<Databinding.Operation>();
        foreach (var condition in conditions)
        {
            var (operation, type) = AddQuestion(slots, condition, scope);
            if (condition.IsNegated && !Opposites.TryGetValue(operation, out operation))
                throw new FormatException($"\"not\" does not go with \"{condition.Operation}\"");
            operations.Add(operation);
            if (DatabindingHelper.OperationRequiresParameter(operation))
                AddCompared(slots, condition.CompareTo!, type, scope);
        }

        binding.operations = [.. operations];
        binding.additionLogics = conditions.Count > 1 ? [.. conditions.Select(static condition => condition.Next)] : [];
    }

    // Without an operation a flag must be true, anything else must be there.
    private (Databinding.Operation Operation, Type? Type) AddQuestion(BindingSlots slots, Condition condition, ViewScope scope)
    {
        if (condition.Operation is null && Expand(new(condition.Value, scope, 0)).Value is Constant fixedAnswer)
        {
            slots.AddConstant(fixedAnswer.Text is "false" ? null : fixedAnswer.Text);
            return (Databinding.Operation.NotNull, null);
        }

        var type = AddOperand(slots, condition.Value, scope);
        if (condition.CompareTo is Constant { Text: null })
            return (condition.Operation == Databinding.Operation.NotEqual ? Databinding.Operation.NotNull : Databinding.Operation.Null, type);
        if (condition.Operation is { } operation)
            return (operation, type);
        var isFlag = type is null || (Nullable.GetUnderlyingType(type) ?? type) == typeof(bool);
        return isFlag || Nullable.GetUnderlyingType(type!) is not null || !type!.IsValueType
            ? (isFlag ? Databinding.Operation.True : Databinding.Operation.NotNull, type)
            : throw new FormatException($"\"{condition.Value}\" is a {type.Name}, neither true nor false: compare it with something");
    }

    private void AddCompared(BindingSlots slots, Operand value, Type? type, ViewScope scope)
    {
        // A flag compares with a flag, not with its name.
        if (value is Constant { Text: "true" or "false" } flag)
            slots.AddConstant(flag.Text == "true" ? "1" : "0");
        else if (EnumNameIn(value, type) is { } name)
            slots.AddConstant(Enum.Format(EnumConstant.EnumIn(type)!, Enum.Parse(EnumConstant.EnumIn(type)!, name), "D"));
        else
            AddOperand(slots, value, scope);
    }

    /// <summary>"Wet" or "Weather.Wet", where a value of that enumeration is wanted.</summary>
    private static string? EnumNameIn(Operand value, Type? type) =>
        value is PathOperand { Parts: [var name] } path && EnumConstant.EnumIn(type) is { } enumeration
            ? Array.Find(Enum.GetNames(enumeration), known => known == (path.Suffix.Length > 0 ? path.Suffix : name))
            : null;

    /// <summary>Adds the slot of a value, and behind an element that of its index. Returns what the value is, if that is known.</summary>
    private Type? AddOperand(BindingSlots slots, Operand operand, ViewScope scope)
    {
        switch (operand)
        {
            case Constant constant:
                slots.AddConstant(constant.Text);
                return constant.Text is null ? null : typeof(string);
            case PathOperand { IsInput: true } path:
                var given = Expand(Input(path.Parts[0], scope));
                if (given.Value is not PathOperand start || start.Suffix.Length > 0 || start.Index is not null)
                {
                    return given.Value is Constant { Text: null } || path is { Parts.Count: 1, Suffix: "", Index: null }
                        ? AddOperand(slots, given.Value, given.Scope)
                        : throw new FormatException($"\"{path}\" goes on from a value that has no members");
                }

                return AddOperand(slots, path with { Parts = [.. start.Parts, .. path.Parts.Skip(1)] }, given.Scope);
            case PathOperand path:
                var (text, type) = WritePath(path, scope);
                slots.AddPath(text, scope.Use);
                if (path.Index is not null)
                    AddOperand(slots, path.Index, scope);
                return type;
            default:
                throw new FormatException("a path or a fixed value is wanted here");
        }
    }

    private TextBinding MakeText(Given given, Place place)
    {
        var slots = new BindingSlots(place.Models);
        var binding = new TextBinding();
        AddText(slots, binding, given.Value, given.Scope);
        slots.WriteTo(binding);
        return binding;
    }

    private void AddText(BindingSlots slots, TextBinding binding, Operand value, ViewScope scope)
    {
        var joined = value as Joined ?? ((KeyText)value).Key;
        (binding.pattern, binding.patternValues, binding.isKey) = (joined.Pattern, joined.Values.Count, value is KeyText);
        foreach (var part in joined.Values)
            AddOperand(slots, part, scope);
        if (value is not KeyText key)
            return;
        binding.placeholders = [.. key.Values.Select(static placeholder => placeholder.Name)];
        foreach (var (_, placeholder) in key.Values)
            AddOperand(slots, placeholder, scope);
    }

    private TextBinding MakeTextChoice(Choice choice, Given given, Place place)
    {
        var slots = new BindingSlots(place.Models);
        var binding = new TextBinding();
        AddConditions(slots, binding, choice.Conditions, given.Scope);
        if (choice is not { Then: KeyText { Key.Values.Count: 0, Values.Count: 0 } then, Else: KeyText { Key.Values.Count: 0, Values.Count: 0 } otherwise })
            throw new FormatException("only plain keys can stand on both sides of the \":\"; for more, show one of two texts with visible=\"...\"");
        (binding.pattern, binding.otherwise, binding.isKey) = (then.Key.Pattern, otherwise.Key.Pattern, true);
        slots.WriteTo(binding);
        return binding;
    }

    private DatabindingWithLogic MakeChoice(Choice choice, Type type, Given given, Place place)
    {
        var slots = new BindingSlots(place.Models);
        if (choice is { Then: Constant then, Else: Constant otherwise })
        {
            var chosen = new ComponentScriptableObjectBinding
            {
                useBooleanComparison = true,
                availableSOs = [TextValues.Read(otherwise.Text ?? "", type), TextValues.Read(then.Text ?? "", type)],
            };
            AddConditions(slots, chosen, choice.Conditions, given.Scope);
            slots.WriteTo(chosen);
            return chosen;
        }

        if (choice.Then is not Constant || choice.Conditions.Count > 1)
            throw new FormatException("before the \":\" stands a fixed value, and one condition decides; for more, show one of two elements with visible=\"...\"");
        var binding = new ComponentPropertyBinding();
        AddOperand(slots, choice.Then, given.Scope);
        AddConditions(slots, binding, choice.Conditions, given.Scope);
        AddOperand(slots, choice.Else, given.Scope);
        binding.operation2 = binding.operations[0];
        binding.operations = [];
        slots.WriteTo(binding);
        return binding;
    }

    private void AddVisibility(Given given, Place place)
    {
        if (given.Value is Constant constant)
        {
            place.Node.SetActive((bool)TextValues.Read(constant.Text ?? "false", typeof(bool)));
            return;
        }

        // A part and its user may both have something to say; then both must agree.
        place.Node.Add(WithConditions(new Visibility { boolOperator = Visibility.OPERATOR_AND }, given, place));
    }

    private void AddEvent(PointerDatabinding.BindingTarget target, Given given, Place place)
    {
        if (given.Value is not Constant { Text: null })
            AddMethod(new PointerDatabinding { targetType = target }, given, place);
    }

    private void AddMethod(Databinding binding, Given given, Place place)
    {
        if (given.Value is not Call call)
            throw new FormatException("a method is wanted here: {Method(value, value)}");
        var slots = new BindingSlots(place.Models);
        var (path, method) = WriteMethod(call, given.Scope);
        slots.AddPath(path, given.Scope.Use);
        for (var i = 0; i < call.Arguments.Count; i++)
        {
            if (EnumNameIn(call.Arguments[i], method?.GetParameters()[i].ParameterType) is { } name)
                slots.AddConstant(name);
            else
                AddOperand(slots, call.Arguments[i], given.Scope);
        }

        slots.WriteTo(binding);
        place.Node.Add(binding);
    }

    private static string? Checked(string? text, Type type)
    {
        if (text is not null)
            TextValues.Read(text, type);
        return text;
    }

    private void AddFeeder(Place place, Dictionary<string, Given> fed)
    {
        var receiver = (InjectableViewModel)OnNode(place).First(static component => component is InjectableViewModel);
        var slots = new BindingSlots(place.Models);
        foreach (var input in DatabindingReceiverFeeder.InputsOf(receiver.GetType()))
        {
            if (!fed.TryGetValue(input.name, out var given))
                slots.AddConstant(null);
            else if (given.Value is Constant constant)
                Try(given.Scope, given.Line, () => slots.AddConstant(Checked(constant.Text, input.info.memberType)));
            else if (given.Value is PathOperand)
                Try(given.Scope, given.Line, () => AddOperand(slots, given.Value, given.Scope));
            else
            {
                slots.AddConstant(null);
                Try(given.Scope, given.Line, () => SetMember(receiver, input.info, "", given, place));
            }
        }

        var feeder = new DatabindingReceiverFeeder { receiver = receiver };
        slots.WriteTo(feeder);
        place.Node.Add(feeder);
    }
}
