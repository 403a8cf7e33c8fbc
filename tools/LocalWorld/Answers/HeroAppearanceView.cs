/*
 * Derives a hero's face from his player's name, so nothing has to be stored and the same name
 * gives the same face each time. Features and colours go through the static Pick, which hashes the
 * name together with a label; only the tribe's colour comes from elsewhere. The man's and the
 * woman's face differ in hair and beard alone.
 */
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
    public int ears => 0;
    /// <summary>
    /// A woman gets 3 or 6, a man 0 to 7.
    /// </summary>
    public int hair => isWoman ? 3 + Pick("hair", 2) * 3 : Pick("hair", 8);
    public int brows => Pick("brows", 3);
    /// <summary>
    /// The form has a label of its own, as its number would otherwise depend on the draw that
    /// decided whether there is a beard.
    /// </summary>
    public int? beard => !isWoman && Pick("beard", 3) > 0 ? Pick("its form", Beards) : null;

    public static bool IsWoman(Player player) => Pick(player, "gender", 2) == 0;

    /// <summary>
    /// The remainder is taken unsigned, so the result runs from 0 to choices - 1. Renaming a label
    /// changes that feature for everybody.
    /// </summary>
    public static int Pick(Player player, string part, int choices) => (int)(Chance.Hash(Chance.Hash(Faces, player.Name), part) % (uint)choices);

    private int Pick(string part, int choices) => Pick(player, part, choices);
}

internal sealed class ColorsView(Player player)
{
    private static readonly string[] Hair = ["red", "brown", "black", "blond", "grey"];
    private static readonly string[] Eyes = ["green", "brown", "blue", "grey"];
    private static readonly string[] Skin = ["light", "tanned", "dark"];
    private static readonly string[] Tribes = ["red", "brown", "green", "grey", "grey", "white", "blue", "bronze"];

    public string hairColor => Hair[HeroAppearanceView.Pick(player, "hair colour", Hair.Length)];
    public string eyeColor => Eyes[HeroAppearanceView.Pick(player, "eye colour", Eyes.Length)];
    public string skinColor => Skin[HeroAppearanceView.Pick(player, "skin", Skin.Length)];
    public string tribeColor => Tribes[player.Tribe - 1];
}

/// <summary>How the player's hero looks as a man and as a woman.</summary>
internal sealed class HeroAppearanceSetView(Player player)
{
    public HeroAppearanceView male => new(player, isWoman: false);
    public HeroAppearanceView female => new(player, isWoman: true);
}
