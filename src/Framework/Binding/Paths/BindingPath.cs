using System.Collections.Concurrent;
using RADadedudev;
using Velmora.Engine;

namespace Velmora.Framework;

/// <summary>A binding path taken apart once, however many rows and windows use it.</summary>
public sealed class BindingPath
{
    private const string ElementSuffix = "[x]";
    private const string CountSuffix = ".Count";
    private const string NameSuffix = " (name)";

    private static readonly ConcurrentDictionary<string, BindingPath> Known = Findings.SharedTable<string, BindingPath>();

    private BindingPath(string text)
    {
        Text = text;
        Modifier = text switch
        {
            _ when text.EndsWith(ElementSuffix, StringComparison.Ordinal) => BindableObject.ModifierType.ListElement,
            _ when text.EndsWith(CountSuffix, StringComparison.Ordinal) => BindableObject.ModifierType.ListCount,
            _ when text.EndsWith(NameSuffix, StringComparison.Ordinal) => BindableObject.ModifierType.EnumName,
            _ => BindableObject.ModifierType.None,
        };
        Parts = text[..^SuffixOf(Modifier).Length].Split('/');
    }

    public string Text { get; }

    /// <summary>The members from the first to the last, without the suffix.</summary>
    public IReadOnlyList<string> Parts { get; }

    public BindableObject.ModifierType Modifier { get; }

    public static BindingPath Of(string text) => Known.GetOrAdd(text, static text => new(text));

    public static string SuffixOf(BindableObject.ModifierType modifier) => modifier switch
    {
        BindableObject.ModifierType.ListElement or BindableObject.ModifierType.DictElement => ElementSuffix,
        BindableObject.ModifierType.ListCount => CountSuffix,
        BindableObject.ModifierType.EnumName => NameSuffix,
        _ => "",
    };

    public override string ToString() => Text;
}
