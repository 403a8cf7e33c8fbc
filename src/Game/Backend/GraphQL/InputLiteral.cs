namespace Velmora.Game.Backend.GraphQL;

/// <summary>Writes an object that is an argument of a query.</summary>
public static class InputLiteral
{
    public static string Of(params ReadOnlySpan<(string Name, object? Value)> fields)
    {
        var literal = "{";
        foreach (var (name, value) in fields)
            literal += $"{name}:{WireText.Of(value)},";
        return literal + "}";
    }
}
