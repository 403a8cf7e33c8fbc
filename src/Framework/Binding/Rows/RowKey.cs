namespace Velmora.Framework;

/// <summary>
/// By what a row is found again: its element, by the element's own idea of equality. Plain numbers and flags go by their place
/// instead, and each missing element by a number of its own.
/// </summary>
internal readonly record struct RowKey(object? Element, object? Place, int Missing)
{
    public static RowKey Of(object? element, object place, ref int nextMissing) => element switch
    {
        null => new(null, null, ++nextMissing),
        _ when element.GetType().IsPrimitive => new(null, place, 0),
        _ => new(element, null, 0),
    };
}
