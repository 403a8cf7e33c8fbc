/*
 * Writes an object for logs as its logged key or, when deep, as its members; objects nested in
 * these go through ToString() again and so follow the static deepOutput, not the argument of the
 * outer call.
 */
using System.Collections;
using System.Globalization;

namespace RADadedudev;

// The object as text, for logs.
public partial class ServerObject
{
    private static readonly List<Type> alreadyPrintedTypes = [];

    /// <summary>Above 1, <see cref="ToString()"/> writes all members instead of the object's key.</summary>
    public static int deepOutput { get; set; }

    public override string ToString() => ToString(deepOutput > 1);

    public string ToString(bool deepOutput, bool asJson = false)
    {
        if (!deepOutput)
            return objectInfos.loggedId;

        alreadyPrintedTypes.Add(GetType());
        try
        {
            // Select is lazy: members are read while string.Join runs, still inside the try, so
            // this type is listed and a member declared with it ends as (...recursion).
            var members = CacheService.GetObjectInfo(GetType()).Select(member => alreadyPrintedTypes.Contains(member.Value.memberType)
                ? $"{member.Key}=(...recursion)"
                : (asJson ? $"\"{member.Key}\": " : $"{member.Key}=") + TextOf(member.Value.GetValue(this), asJson));
            return $"{{{(asJson ? "" : $"({GetType().Name}) ")}{string.Join(", ", members)}}}";
        }
        finally
        {
            alreadyPrintedTypes.Remove(GetType());
        }
    }

    /// <summary>
    /// Order matters: a string is also IEnumerable, and a map must match before the list case to
    /// give its values without keys. 2.346 becomes 2.35.
    /// </summary>
    private static string TextOf(object? value, bool asJson) => value switch
    {
        null => "null",
        string text => $"\"{text}\"",
        IDictionary map => $"[{string.Concat(map.Values.Cast<object?>().Select(element => TextOf(element, asJson) + (asJson ? ", " : " ")))}]",
        IEnumerable list => $"[{string.Join(asJson ? ", " : " ", list.Cast<object?>().Select(element => TextOf(element, asJson)))}]",
        float or double => Math.Round(Convert.ToDouble(value, CultureInfo.InvariantCulture), 2).ToString(CultureInfo.InvariantCulture),
        _ => $"\"{value}\"",
    };
}
