/*
 * Builds its whole text anew whenever X, Y or People is set, so the line is complete only after
 * all three have been given.
 */
using System.Globalization;
using Velmora.Screens.Kit;

namespace Velmora.Screens.Main;

/// <summary>Where a village lies and how many live there: "(−12|48) · 812 people".</summary>
public sealed class VillageLine : Text
{
    public VillageLine() => (Role, MaxLines, MinSize) = (TextRole.Second, 1, 14);

    [Stored] public int X { get; set => Write(ref field, value); }

    [Stored] public int Y { get; set => Write(ref field, value); }

    [Stored] public int People { get; set => Write(ref field, value); }

    private void Write(ref int member, int value)
    {
        // Stored first, because the text below reads the properties again and would otherwise show
        // the old value.
        member = value;
        Text = Translate.DoTranslate("main_villagePlace", new Dictionary<string, string?>
        {
            ["place"] = $"({Amount.Write(X)}|{Amount.Write(Y)})",
            ["people"] = People.ToString("N0", CultureInfo.CurrentCulture),
        });
    }
}
