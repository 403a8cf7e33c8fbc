using RADadedudev;

namespace Velmora.Framework;

/// <summary>Something that has a value: a constant or a path.</summary>
internal abstract record Operand;

/// <summary>A number, a text in quotes, true or false; null for "null".</summary>
internal sealed record Constant(string? Text) : Operand;

/// <summary>Members from the first to the last, with what follows the last one.</summary>
internal sealed record PathOperand(IReadOnlyList<string> Parts, string Suffix, Operand? Index) : Operand
{
    /// <summary>The path leads to a value that the part's user gave.</summary>
    public bool IsInput => Parts[0][0] == '@';

    public override string ToString() => string.Join('/', Parts) + (Index is null ? Suffix.Length > 0 ? "." + Suffix : "" : "[...]");
}

/// <summary>A method with what it is given.</summary>
internal sealed record Call(PathOperand Method, IReadOnlyList<Operand> Arguments) : Operand;

/// <summary>The text of a key, with values for its placeholders.</summary>
internal sealed record KeyText(Joined Key, IReadOnlyList<(string Name, Operand Value)> Values) : Operand;

/// <summary>Texts and values side by side; {0}, {1} stand for the values.</summary>
internal sealed record Joined(string Pattern, IReadOnlyList<Operand> Values) : Operand;

/// <summary>One question; without an operation it asks whether the value is there or true.</summary>
internal sealed record Condition(Operand Value, bool IsNegated, Databinding.Operation? Operation, Operand? CompareTo, DatabindingWithLogic.LogicConnector Next);

/// <summary>One of two values, by conditions.</summary>
internal sealed record Choice(IReadOnlyList<Condition> Conditions, Operand Then, Operand Else) : Operand;

/// <summary>The answer of conditions.</summary>
internal sealed record Question(IReadOnlyList<Condition> Conditions) : Operand;

/// <summary>A value that the player can change.</summary>
internal sealed record BothWays(PathOperand Path) : Operand;

/// <summary>A number that moves to its new value.</summary>
internal sealed record Rolling(PathOperand Path, float Seconds) : Operand;
