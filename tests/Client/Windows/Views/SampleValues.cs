/*
 * Fills empty members with sample values so that bound views have content. Fill walks the members
 * of an object and asks Make for values; Make builds nested objects and calls Fill on observable
 * ones, one level less deep each time. Existing content stays, except that bools follow the flag
 * on each call.
 */
using System.Collections;
using Velmora.Framework;

namespace Velmora.Tests.Client.Views;

/// <summary>Puts something into every observable member of an object, so that whatever shows it has something to show.</summary>
internal static class SampleValues
{
    /// <summary>
    /// Ends types that contain themselves: at most three objects are nested below the target.
    /// </summary>
    private const int Depth = 3;

    public static void Fill(object target, bool flag, int depth = Depth)
    {
        foreach (var member in CacheService.GetObjectInfo(target.GetType()).Values)
        {
            try
            {
                var current = member.GetValue(target);
                // The element goes into the existing list, which bypasses the member's setter, so
                // observers are told by hand.
                if (current is IList { Count: 0 } list && Make(ElementTypes.Of(list.GetType()), flag, depth) is { } element)
                {
                    list.Add(element);
                    (target as IVXObservable)?.NotifyObservers(member.name);
                }
                else if (current is null or "" or bool && Make(member.memberType, flag, depth) is { } value)
                    member.SetValue(target, value);
            }
            catch (Exception exception) when (exception is InvalidOperationException or NullReferenceException or InvalidCastException)
            {
                // Computed members, and setters that need the running game, keep what they have.
            }
        }
    }

    private static object? Make(Type type, bool flag, int depth)
    {
        // An int? is treated as int and so gets 0 instead of staying null.
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (type == typeof(string))
            return "text";
        if (type == typeof(bool))
            return flag;
        if (type.IsValueType)
            return Activator.CreateInstance(type);
        // Stands after the simple types, so strings, bools and numbers are still made at depth 0.
        // Null tells the caller to leave the member alone.
        if (depth == 0 || type.IsAbstract || typeof(Delegate).IsAssignableFrom(type) || type.GetConstructor([]) is null || typeof(Velmora.Engine.EngineObject).IsAssignableFrom(type))
            return null;
        var made = Activator.CreateInstance(type)!;
        if (made is IList list && Make(ElementTypes.Of(type), flag, depth - 1) is { } element)
            list.Add(element);
        else if (made is IVXObservable)
            Fill(made, flag, depth - 1);
        return made;
    }
}
