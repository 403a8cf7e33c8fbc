using System.Globalization;
using Velmora.Framework;

namespace RADadedudev.Animator;

/// <summary>What an animator shows while its flags call for it.</summary>
public sealed class AnimatorState
{
    public const int MostFlags = 6;

    public string name { get; init; } = "";

    public bool isAnimated { get; init; }

    /// <summary>Goes on to the next state when it is reached.</summary>
    public bool continueToNext { get; init; }

    public AnimationCurve curve { get; init; } = AnimationCurve.Linear;

    public List<PropertyChange> changes { get; init; } = [];

    /// <summary>1: the flag must be on, -1: off, 0: either.</summary>
    public int[] flagTriggers { get; init; } = new int[MostFlags];

    /// <summary>
    /// "name: Component/Property value, ..." After the name may stand, in this order, how many seconds it takes, "loop", "back" or
    /// "next", and "when" with the numbers of its flags; -1 for flag 1 that must be off, counted from 1.
    /// </summary>
    internal static AnimatorState Parse(string text)
    {
        var colon = text.IndexOf(':', StringComparison.Ordinal);
        if (colon < 0)
            throw new FormatException($"\"{text}\" needs a colon after the name of the state.");
        var words = text[..colon].Split(' ', StringSplitOptions.RemoveEmptyEntries);
        var when = Array.IndexOf(words, "when") is >= 0 and var at ? at : words.Length;
        var triggers = new int[MostFlags];
        foreach (var flag in words.Skip(when + 1).Select(static word => int.Parse(word, CultureInfo.InvariantCulture)))
            triggers[Math.Abs(flag) - 1] = Math.Sign(flag);
        var seconds = words.Take(when).Skip(1).Select(static word => float.TryParse(word, CultureInfo.InvariantCulture, out var number) ? number : 0).FirstOrDefault();
        return new()
        {
            name = words[0],
            isAnimated = seconds > 0,
            continueToNext = words.Contains("next"),
            curve = new((0, 0), (seconds, 1)) { After = words.Contains("loop") ? CurveEnd.Loops : words.Contains("back") ? CurveEnd.Returns : CurveEnd.Stays },
            changes = [.. text[(colon + 1)..].Split(',', StringSplitOptions.TrimEntries).Select(ParseChange)],
            flagTriggers = triggers,
        };
    }

    private static PropertyChange ParseChange(string text)
    {
        var (slash, blank) = (text.IndexOf('/', StringComparison.Ordinal), text.IndexOf(' ', StringComparison.Ordinal));
        return slash > 0 && blank > slash
            ? new() { componentName = text[..slash], keyName = text[(slash + 1)..blank], Text = text[(blank + 1)..] }
            : throw new FormatException($"\"{text}\" is not a component, its property and a value: Box/Width 100");
    }
}

/// <summary>All states of an animator, as one attribute of a view: they stand apart by semicolons.</summary>
public sealed class AnimatorStates(IEnumerable<AnimatorState> states) : List<AnimatorState>(states)
{
    public AnimatorStates() : this([])
    {
    }

    public static AnimatorStates Parse(string text)
    {
        ArgumentNullException.ThrowIfNull(text);
        return new(text.Split(';', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries).Select(AnimatorState.Parse));
    }
}
