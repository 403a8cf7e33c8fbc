/*
 * Turns lines of the units table into records and builds a figure from each on demand. All is
 * filled once, when the type is first used, by Read, which takes six fixed words and then any
 * number of options. Build makes a new Figure each time, lets BuildMan dress and arm it, and adds
 * a horse's head for riders. Colours stay strings until Build turns them into materials.
 */
using System.Globalization;

namespace Velmora.Pictures;

/// <summary>What one kind of soldier looks like, as told by a line of the table of units.</summary>
internal sealed record Soldier(int Tribe, int Number, Headgear Headgear, Armour Armour, Weapon Weapon, Shield Shield)
{
    /// <summary>
    /// Indexed directly by tribe, counted from 1 to 8; a higher number throws when the colour is
    /// looked up.
    /// </summary>
    private static readonly string[] Cloths = ["", "#c4302b", "#2f5f8a", "#3f8a3c", "#5a6a3a", "#6a4a86", "#1f8f97", "#d07a1e", "#a3242c"];

    private Beard Beard { get; init; }

    private bool HasCape { get; init; }

    /// <summary>
    /// The colour of the horse, and at the same time the sign that there is one: null means on
    /// foot.
    /// </summary>
    private string? Horse { get; init; }

    private string Skin { get; init; } = "#e0a67c";

    private string Hair { get; init; } = "#4a2f1c";

    /// <summary>
    /// Null means the colour of the tribe.
    /// </summary>
    private string? Cloth { get; init; }

    public bool IsRiding => Horse is not null;

    public string TribeColour => Cloths[Tribe];

    /// <summary>
    /// Runs Read while the static fields are still being set, and RedBridle, further down, comes
    /// later. Read must therefore not use it; Build may.
    /// </summary>
    public static readonly IReadOnlyList<Soldier> All = [.. Texts.Lines("units").Where(static line => line.Length > 0 && line[0] != '#').Select(Read)];

    /// <summary>The bust, with the middle of the hips at 0.</summary>
    public Figure Build()
    {
        var cloth = Cloth ?? Cloths[Tribe];
        var figure = new Figure(Tribe, 3) { Skin = Wear.Smooth(Skin, 0.12f), Hair = Wear.Rough(Hair, 0.1f), Cloth = Wear.Rough(cloth) };
        // A rider sits further back and higher to leave room for the horse. The placement has to
        // end before the horse's head is placed, or the head would be shifted as well.
        using (figure.At(0, Horse is null ? 0 : 0.12f, Horse is null ? 0 : 0.14f))
            BuildMan(figure);
        if (Horse is null)
            return figure;
        using var _ = figure.At(0.20f, -0.62f, -0.02f, 14);
        figure.HorseHead(Horse, HasCape ? RedBridle : Wear.DarkLeather);
        return figure;
    }

    private void BuildMan(Figure figure)
    {
        // Long weapons stand beside the man, short ones are raised.
        var (hand, way) = Weapon switch
        {
            Weapon.Bow => (V(-0.60f, -0.34f, 0.40f), Vector3.UnitZ),
            Weapon.None or Weapon.Spear or Weapon.Pike or Weapon.Javelin or Weapon.Lance or Weapon.Staff or Weapon.Scroll or Weapon.Fork => (V(-0.56f, -0.26f, 0.28f), V(-0.10f, -0.05f, 1)),
            _ => (V(-0.60f, -0.20f, 0.52f), V(-0.16f, -0.05f, 1)),
        };
        // The shield hand stays in the same place whatever is carried, and the shield is set 0.10
        // in front of it.
        var other = V(0.46f, -0.30f, 0.16f);
        figure.Body(Armour, HasCape);
        figure.Arm(V(-0.37f, 0, 0.50f), hand, figure.SleeveOf(Armour));
        figure.Arm(V(0.37f, 0, 0.50f), other, figure.SleeveOf(Armour));
        using (figure.Hold(hand, way))
            figure.Carry(Weapon);
        using (figure.At(other + V(0.02f, -0.10f, 0.01f), 12))
            figure.Bear(Shield);
        // Head and headgear share one placement, so that the headgear fits the head.
        using var _ = figure.At(0, -0.02f, 1, 0, 0.272f);
        figure.Head(Beard);
        figure.Wears(Headgear);
    }

    private static Soldier Read(string line)
    {
        // The first six words are tribe, number, headgear, armour, weapon and shield. Later words
        // may come in any order: "riding" keeps a horse colour already given, and "horse="
        // replaces the default. Whatever is no known option is read as a beard, so a misspelt
        // option fails there and is reported with its whole line.
        var words = line.Split(' ');
        try
        {
            var soldier = new Soldier(
                int.Parse(words[0], CultureInfo.InvariantCulture), int.Parse(words[1], CultureInfo.InvariantCulture),
                Word<Headgear>(words[2]), Word<Armour>(words[3]), Word<Weapon>(words[4]), Word<Shield>(words[5]));
            return words.Skip(6).Aggregate(soldier, static (soldier, word) => word.Split('=') switch
            {
                ["riding"] => soldier with { Horse = soldier.Horse ?? "#8a5a34" },
                ["cape"] => soldier with { HasCape = true },
                ["horse", var colour] => soldier with { Horse = colour },
                ["skin", var colour] => soldier with { Skin = colour },
                ["hair", var colour] => soldier with { Hair = colour },
                ["cloth", var colour] => soldier with { Cloth = colour },
                _ => soldier with { Beard = Word<Beard>(word) },
            });
        }
        catch (Exception exception) when (exception is FormatException or ArgumentException or IndexOutOfRangeException)
        {
            throw new FormatException($"units.txt, \"{line}\": {exception.Message}");
        }
    }

    /// <summary>
    /// Hyphens are dropped and case is ignored, so "curved-sword" becomes CurvedSword. An unknown
    /// name throws ArgumentException, which Read turns into a message with the line.
    /// </summary>
    private static T Word<T>(string word) where T : struct, Enum => Enum.Parse<T>(word.Replace("-", "", StringComparison.Ordinal), ignoreCase: true);

    private static readonly Material RedBridle = Wear.Smooth("#c43a2c");
}
