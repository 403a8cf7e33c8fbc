/*
 * Gives a hero's face, gender and colours, taking what was chosen for him and otherwise a value
 * hashed from his player's name. The instance Pick asks Chosen first, while the static Pick only
 * hashes. HashOf folds name, gender, colours and chosen features into eight hex digits, so a
 * change to one of them can be noticed without comparing faces.
 */
using System.Globalization;
using Velmora.LocalWorld.Land;
using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Answers;

/// <summary>A hero's face. Everybody has the one that comes with his name, as long as nobody chooses another.</summary>
internal sealed class HeroAppearanceView(Player player, bool isWoman)
{
    private const int Beards = 6;

    /// <summary>Another number gives everybody another face.</summary>
    private const uint Faces = 297;

    public ColorsView colors => new(player);
    public int jaw => Pick("jaw", 5);
    public int eyes => Pick("eyes", 5);
    public int nose => Pick("nose", 5);
    public int mouth => Pick("mouth", 5);
    public int ears => Chosen("ears") ?? 0;
    public int hair => isWoman ? 3 + Pick("hair", 2) * 3 : Pick("hair", 8);
    public int brows => Pick("brows", 3);
    /// <summary>
    /// A chosen beard wins. Otherwise remainders 1 and 2 of three give a form from 0 to 5, drawn
    /// under its own label so that it doesn't depend on the first draw.
    /// </summary>
    public int? beard => isWoman ? null : Chosen("beard") ?? (Pick(player, "beard", 3) > 0 ? Pick(player, "its form", Beards) : null);
    public int? scar => Chosen("scar");
    public int? tattoo => Chosen("tattoo");

    /// <summary>
    /// Without a chosen gender, remainder 0 of two makes a woman.
    /// </summary>
    public static string GenderOf(Player player) => player.Hero.Gender ?? (Pick(player, "gender", 2) == 0 ? "female" : "male");

    /// <summary>Changes with the face, so that clients draw it anew.</summary>
    public static string HashOf(Player player) => player.Hero.Face.Aggregate(
        Chance.Hash(Faces, player.Name + GenderOf(player) + string.Concat(player.Hero.Colours.Values)),
            (hash, part) => Chance.Hash((int)hash, part.Value, part.Key.Length)).ToString("x8", CultureInfo.InvariantCulture);

    /// <summary>
    /// Ignores choices that are stored, and gives 0 to choices - 1; choices must not be 0, as it
    /// divides.
    /// </summary>
    public static int Pick(Player player, string part, int choices) => (int)(Chance.Hash(Chance.Hash(Faces, player.Name), part) % (uint)choices);

    private int Pick(string part, int choices) => Chosen(part) ?? Pick(player, part, choices);

    /// <summary>
    /// Keys read like "female jaw", so the two faces are chosen separately. Null means that nothing
    /// was chosen, since 0 is a valid feature.
    /// </summary>
    private int? Chosen(string part) => player.Hero.Face.TryGetValue($"{(isWoman ? "female" : "male")} {part}", out var number) ? number : null;
}

internal sealed class ColorsView(Player player)
{
    private static readonly string[] Hair = ["red", "brown", "black", "blond", "grey"];
    private static readonly string[] Eyes = ["green", "brown", "blue", "grey"];
    private static readonly string[] Skin = ["light", "tanned", "dark"];
    /// <summary>
    /// Indexed by the tribe's number less one: tribe 1 is red and tribe 8 bronze.
    /// </summary>
    private static readonly string[] Tribes = ["red", "brown", "green", "grey", "grey", "white", "blue", "bronze"];

    /// <summary>
    /// The key carries no gender, so both faces share their colours. "hair colour" is only the
    /// label for the hash.
    /// </summary>
    public string hairColor => player.Hero.Colours.GetValueOrDefault("hairColor") ?? Hair[HeroAppearanceView.Pick(player, "hair colour", Hair.Length)];
    public string eyeColor => player.Hero.Colours.GetValueOrDefault("eyeColor") ?? Eyes[HeroAppearanceView.Pick(player, "eye colour", Eyes.Length)];
    public string skinColor => player.Hero.Colours.GetValueOrDefault("skinColor") ?? Skin[HeroAppearanceView.Pick(player, "skin", Skin.Length)];
    public string tribeColor => Tribes[player.Tribe - 1];
}

/// <summary>How the player's hero looks as a man and as a woman.</summary>
internal sealed class HeroAppearanceSetView(Player player)
{
    public HeroAppearanceView male => new(player, isWoman: false);
    public HeroAppearanceView female => new(player, isWoman: true);
}
