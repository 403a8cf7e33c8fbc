/*
 * Copies the parts, colours and gender that a command mentions into the player's hero and leaves
 * the rest as it was.
 */
using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Commands;

/// <summary>Takes down how a player wants his hero to look, as a man and as a woman.</summary>
internal static class Faces
{
    private static readonly string[] Parts = ["jaw", "eyes", "nose", "mouth", "ears", "hair", "brows", "beard", "scar", "tattoo"];
    private static readonly string[] Colours = ["hairColor", "eyeColor", "skinColor"];

    public static void Change(Call looks, Player player, string gender = "")
    {
        foreach (var sex in new[] { "male", "female" })
        {
            if (looks.Part(sex) is not { IsThere: true } face)
                continue;
            // Parts are kept per sex, under keys such as "male jaw".
            foreach (var part in Parts.Where(face.Says))
                player.Hero.Face[$"{sex} {part}"] = face.Int(part);
            // Colours have no sex in their key: if both faces name one, the female face, read
            // last, wins.
            foreach (var colour in Colours.Where(colour => face.Part("colors").Text(colour).Length > 0))
                player.Hero.Colours[colour] = face.Part("colors").Text(colour);
        }
        if (gender is "male" or "female")
            player.Hero.Gender = gender;
    }
}
