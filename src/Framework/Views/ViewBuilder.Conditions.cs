/*
 * Writes parsed conditions into a binding as slots, operations and connectors. AddConditions takes
 * them in order: AddQuestion puts the asked value into a slot and picks the operation, a negation
 * swaps that operation for its opposite, and AddCompared adds a second slot if the operation takes
 * a parameter. Slots and operations are appended in the same order, so a slot too many or too few
 * puts the later conditions out of step. A condition that makes no sense throws a FormatException.
 */
using RADadedudev;

namespace Velmora.Framework;

// Questions: whether something is visible, can be used, or which of two values is shown.
internal sealed partial class ViewBuilder
{
    /// <summary>
    /// The binding gets no separate mark for "not", so a negated operation is stored as its
    /// opposite: not (a &lt; 5) becomes a &gt;= 5. Both directions of a pair must be listed; an
    /// operation without an entry makes AddConditions throw when it is negated.
    /// </summary>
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

    /// <summary>
    /// A bare path becomes one condition without an operation; AddQuestion later picks the
    /// operation from the type of the value.
    /// </summary>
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
            // Two negations cancel out: "not" before an input that was given as "not a" asks for
            // a. Only a lone condition is turned round like this, since flipping one of several
            // would change what they say together.
            conditions = only.IsNegated ? [asked.Conditions[0] with { IsNegated = !asked.Conditions[0].IsNegated }] : asked.Conditions;
            // The names in the given question belong to whoever wrote it, so they are looked up in
            // that scope from here on.
            scope = given.Scope;
        }

        var operations = new List<Databinding.Operation>();
        foreach (var condition in conditions)
        {
            var (operation, type) = AddQuestion(slots, condition, scope);
            if (condition.IsNegated && !Opposites.TryGetValue(operation, out operation))
                throw new FormatException($"\"not\" does not go with \"{condition.Operation}\"");
            operations.Add(operation);
            // Operations such as True or Null need the asked value alone and get no second slot.
            if (!DatabindingHelper.OperationRequiresParameter(operation))
                continue;
            // A name of an enumeration is only known beside a value.
            if (IsMissing(condition.Value, scope))
                slots.AddConstant(condition.CompareTo!.ToString());
            else
                AddCompared(slots, condition.CompareTo!, type, scope);
        }

        binding.operations = [.. operations];
        // Each connector comes from the condition before it and joins it to the next. A single
        // condition has nothing to join, so the array stays empty.
        binding.additionLogics = conditions.Count > 1 ? [.. conditions.Select(static condition => condition.Next)] : [];
    }

    // Without an operation a flag must be true, anything else must be there.
    private (Databinding.Operation Operation, Type? Type) AddQuestion(BindingSlots slots, Condition condition, ViewScope scope)
    {
        if (condition.Operation is null && Expand(new(condition.Value, scope, 0)).Value is Constant fixedAnswer)
        {
            // An empty slot would count as a path that leads nowhere.
            var holds = fixedAnswer.Text is not (null or "false");
            // The answer is already known while building. A given "Hello" is stored with NotNull,
            // which holds; nothing or "false" is stored as the text "false" with Null, which fails
            // because the slot is filled. A negation still works, as it swaps the two operations.
            slots.AddConstant(holds ? fixedAnswer.Text : "false");
            return (holds ? Databinding.Operation.NotNull : Databinding.Operation.Null, null);
        }

        var type = AddOperand(slots, condition.Value, scope);
        // A comparison with nothing needs no second slot: NotEqual turns into NotNull, any other
        // operation into Null.
        if (condition.CompareTo is Constant { Text: null })
            return (condition.Operation == Databinding.Operation.NotEqual ? Databinding.Operation.NotNull : Databinding.Operation.Null, type);
        if (condition.Operation is { } operation)
            return (operation, type);
        // An unknown type is taken for a flag. So bool, bool? and unknown ask for True, string and
        // int? ask for NotNull, and a plain int throws because it can be neither false nor
        // missing.
        var isFlag = type is null || (Nullable.GetUnderlyingType(type) ?? type) == typeof(bool);
        return isFlag || Nullable.GetUnderlyingType(type!) is not null || !type!.IsValueType
            ? (isFlag ? Databinding.Operation.True : Databinding.Operation.NotNull, type)
            : throw new FormatException($"\"{condition.Value}\" is a {type.Name}, neither true nor false: compare it with something");
    }

    /// <summary>
    /// The type is that of the asked value, and it decides how the other side is read. A name of
    /// its enumeration is stored as its number, so a member with the value 2 becomes "2"; a name
    /// that the enumeration lacks goes on as an ordinary path.
    /// </summary>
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
}
