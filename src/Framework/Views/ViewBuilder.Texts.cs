/*
 * Builds the bindings for texts and for values that depend on a condition. MakeText leaves the
 * slots to AddText, while MakeTextChoice and MakeChoice get their operations from AddConditions.
 * Each fills its own BindingSlots and writes them to the binding at the end, and the order in
 * which slots are added must match the counts, names and operations set on the binding.
 */
using RADadedudev;

namespace Velmora.Framework;

// Texts put together from keys and values, and values that are chosen.
internal sealed partial class ViewBuilder
{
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
        // The value must be a Joined or a KeyText, which holds a Joined as its key; anything else
        // fails at the cast.
        var joined = value as Joined ?? ((KeyText)value).Key;
        (binding.pattern, binding.patternValues, binding.isKey) = (joined.Pattern, joined.Values.Count, value is KeyText);
        // Notes which pattern values are keys themselves and not paths. For a path, a plain key
        // and a path this gives [1].
        binding.keyValues = [.. Enumerable.Range(0, joined.Values.Count).Where(i => IsPlainKey(joined.Values[i]))];
        foreach (var part in joined.Values)
        {
            if (IsPlainKey(part))
                slots.AddConstant(((KeyText)part).Key.Pattern);
            else
                AddOperand(slots, part, scope);
        }

        if (value is not KeyText key)
            return;
        // The names stand in the same order as the slots added below. Those slots follow the
        // pattern values, and patternValues holds how many to skip.
        binding.placeholders = [.. key.Values.Select(static placeholder => placeholder.Name)];
        foreach (var (_, placeholder) in key.Values)
            AddOperand(slots, placeholder, scope);
    }

    /// <summary>
    /// Such a key needs no slots of its own, so its pattern can be stored as a constant.
    /// </summary>
    private static bool IsPlainKey(Operand value) => value is KeyText { Key.Values.Count: 0, Values.Count: 0 };

    private TextBinding MakeTextChoice(Choice choice, Given given, Place place)
    {
        var slots = new BindingSlots(place.Models);
        var binding = new TextBinding();
        AddConditions(slots, binding, choice.Conditions, given.Scope);
        // Both keys are stored as fields of the binding, which leaves the slots to the conditions
        // alone.
        if (choice is not { Then: KeyText then, Else: KeyText otherwise } || !IsPlainKey(then) || !IsPlainKey(otherwise))
            throw new FormatException("only plain keys can stand on both sides of the \":\"; for more, show one of two texts with visible=\"...\"");
        (binding.pattern, binding.otherwise, binding.isKey) = (then.Key.Pattern, otherwise.Key.Pattern, true);
        slots.WriteTo(binding);
        return binding;
    }

    private DatabindingWithLogic MakeChoice(Choice choice, Type type, Given given, Place place)
    {
        var slots = new BindingSlots(place.Models);
        // With two fixed values both are read now, and the conditions only pick one. The value for
        // false is at index 0 and the one for true at index 1, so their order must not change.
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

        // "name ? name : 'none'" is the same with both sides changed.
        if (choice is { Else: Constant, Conditions: [{ Operation: null } or { CompareTo: Constant { Text: null } }] })
            choice = new([choice.Conditions[0] with { IsNegated = !choice.Conditions[0].IsNegated }], choice.Else, choice.Then);
        // The fixed value must be in front by now: "a ? b : 0" has been turned into "not a ? 0 :
        // b". More than one condition is refused, as just one operation is kept below.
        if (choice.Then is not Constant || choice.Conditions.Count > 1)
            throw new FormatException("before the \":\" stands a fixed value, and one condition decides; for more, show one of two elements with visible=\"...\"");
        var binding = new ComponentPropertyBinding();
        // The slots have a fixed order: the fixed value, the asked value with what it is compared
        // to, then the other value.
        AddOperand(slots, choice.Then, given.Scope);
        AddConditions(slots, binding, choice.Conditions, given.Scope);
        AddOperand(slots, choice.Else, given.Scope);
        // AddConditions leaves its single operation in operations, but this binding keeps it in
        // operation2, so it is moved and the array emptied.
        binding.operation2 = binding.operations[0];
        binding.operations = [];
        slots.WriteTo(binding);
        return binding;
    }
}
