using RADadedudev;

namespace Velmora.Framework;

/// <summary>The path form "(Enum)Type.Value".</summary>
internal static class EnumConstant
{
    public const string Start = "(Enum)";

    /// <summary>The enumeration that a member yields: by itself, as what may be missing, or as the elements of a list.</summary>
    public static Type? EnumIn(Type? type) => type switch
    {
        null => null,
        { IsEnum: true } => type,
        { IsGenericType: true } when type.GenericTypeArguments[0].IsEnum => type.GenericTypeArguments[0],
        _ => null,
    };

    public static BindableObject? Find(Type type, string? path)
    {
        var start = $"{Start}{type.Name}.";
        return path?.StartsWith(start, StringComparison.Ordinal) == true && Enum.TryParse(type, path[start.Length..], out var value)
            ? new(path, value)
            : null;
    }
}
