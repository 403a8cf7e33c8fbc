using System.Collections.Concurrent;
using Velmora.Engine;

namespace Velmora.Framework;

public enum RowValue
{
    Element,
    Index,
    Row,
    IsLast,
}

/// <summary>
/// A path that starts at a row of a repeated list: "Repeated Object: list[i]/member", "Repeated Index: i in list[i]",
/// "Repeated list repeatable" or "Repeated list is last element".
/// </summary>
public sealed record RowPath(string List, RowValue Value, BindingPath? Members)
{
    private const string Start = "Repeated ";
    private const string ObjectStart = "Repeated Object: ";
    private const string IndexStart = "Repeated Index: i in ";
    private const string RowEnd = " repeatable";
    private const string LastEnd = " is last element";
    private const string ElementOf = "[i]";

    private static readonly ConcurrentDictionary<string, RowPath?> Known = Findings.SharedTable<string, RowPath?>();

    public static bool IsRowPath(string text) => text.StartsWith(Start, StringComparison.Ordinal);

    public static RowPath? Of(string text) => IsRowPath(text) ? Known.GetOrAdd(text, Read) : null;

    /// <summary>The path text for a value of a row; <paramref name="members"/> leads on into its element.</summary>
    public static string Write(string list, RowValue value, string members = "") => value switch
    {
        RowValue.Element => ObjectStart + list + ElementOf + (members.Length > 0 ? "/" + members : ""),
        RowValue.Index => IndexStart + list + ElementOf,
        RowValue.Row => Start + list + RowEnd,
        _ => Start + list + LastEnd,
    };

    private static RowPath? Read(string text)
    {
        if (text.StartsWith(ObjectStart, StringComparison.Ordinal))
        {
            var end = text.LastIndexOf(ElementOf, StringComparison.Ordinal);
            if (end < 0)
                return null;
            var members = text[(end + ElementOf.Length)..].TrimStart('/');
            return new(text[ObjectStart.Length..end], RowValue.Element, members.Length > 0 ? BindingPath.Of(members) : null);
        }

        if (text.StartsWith(IndexStart, StringComparison.Ordinal) && text.EndsWith(ElementOf, StringComparison.Ordinal))
            return new(text[IndexStart.Length..^ElementOf.Length], RowValue.Index, null);
        if (text.EndsWith(RowEnd, StringComparison.Ordinal))
            return new(text[Start.Length..^RowEnd.Length], RowValue.Row, null);
        return text.EndsWith(LastEnd, StringComparison.Ordinal) ? new(text[Start.Length..^LastEnd.Length], RowValue.IsLast, null) : null;
    }
}
