using System.ComponentModel;

namespace Velmora.Framework;

/// <summary>What the observable collections share.</summary>
internal static class CollectionEvents
{
    /// <summary>The one event record: nobody reads more of it than that something changed.</summary>
    public static readonly PropertyChangedEventArgs Values = new("Values");

    public static T Cast<T>(object? value) => value switch
    {
        T typed => typed,
        null when default(T) is null => default!,
        _ => throw new InvalidCastException($"{value?.GetType().Name ?? "nothing"} is no {typeof(T).Name}."),
    };
}
