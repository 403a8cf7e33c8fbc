/*
 * Turns the name of a picture inside a text into a Picture to draw. Find tries three sources in a
 * fixed order: the table of exact names, the troop prefix, then the smileys, whose number is a
 * place in Emojis. The first two lead on to Picture.Find, while a smiley becomes a Face that draws
 * its emoji as text. A name that fits none of them gives null.
 */
using SkiaSharp;

namespace Velmora.Screens.Texts;

/// <summary>The names by which texts call the pictures between their words.</summary>
public static class TextPictures
{
    public const string Smileys = "BBCodes/Smileys/smileys";
    public const string Troops = "BBCodes/TroopIconAtlas";
    public const string Hero = "ic_hero";
    public const int LastUnit = 80;

    /// <summary>
    /// Exact names win over the prefix rule in Find. Without its entry here the hero would be
    /// looked up as units/ic_hero instead of units/hero.
    /// </summary>
    private static readonly Dictionary<string, string> Others = new()
    {
        ["Resources/Lumber/0"] = "signs/wood",
        ["Resources/Clay/0"] = "signs/clay",
        ["Resources/Iron/0"] = "signs/iron",
        ["Resources/Crop/0"] = "signs/crop",
        ["MessageTopics/Alliance/0"] = "symbols/banner",
        ["MessageTopics/Attack/0"] = "symbols/crossed-swords",
        ["MessageTopics/Important/0"] = "symbols/ringing-bell",
        ["MessageTopics/Information/0"] = "symbols/info",
        ["MessageTopics/Resources/0"] = "symbols/swap-bag",
        ["MessageTopics/Strategy/0"] = "symbols/treasure-map",
        [$"{Troops}/{Hero}"] = "units/hero",
    };

    /// <summary>What players type, and the face that appears; the place in the list is the number of the picture.</summary>
    internal static IReadOnlyList<(string Text, string Face)> Emojis { get; } =
    [
        ("*aha*", "💡"), ("*angry*", "😠"), ("*cool*", "😎"), ("*cry*", "😢"), ("*cute*", "🥰"), ("*depressed*", "😞"), ("*eek*", "😱"), ("*ehem*", "😏"),
        ("*emotional*", "🥺"), ("*hit*", "🤕"), ("*hmm*", "🤔"), ("*hmpf*", "😤"), ("*hrhr*", "😈"), ("*huh*", "😯"), ("*lazy*", "😴"), ("*love*", "😍"),
        ("*nocomment*", "🤐"), ("*noemotion*", "😐"), ("*notamused*", "😒"), ("*pout*", "😡"), ("*redface*", "😳"), ("*rolleyes*", "🙄"), ("*shy*", "😊"),
        ("*smile*", "🙂"), ("*tongue*", "😛"), ("*veryangry*", "🤬"), ("*veryhappy*", "😂"), (":D", "😃"), (":(", "🙁"), (":)", "🙂"), (";)", "😉"),
    ];

    public static Picture? Find(string name)
    {
        if (Others.TryGetValue(name, out var other))
            return Picture.Find(other);
        // Only the prefix is exchanged and the rest stays, slash included:
        // BBCodes/TroopIconAtlas/12 becomes units/12.
        if (name.StartsWith(Troops, StringComparison.Ordinal))
            return Picture.Find("units" + name[Troops.Length..]);
        // BBCodes/Smileys/smileys/3 gives the face of *cry*, counted from 0. Reordering Emojis
        // would therefore change the pictures of existing names. A rest that is no number, or a
        // number outside the list, gives null.
        return name.StartsWith(Smileys + "/", StringComparison.Ordinal) && int.TryParse(name.AsSpan(Smileys.Length + 1), out var index) && index >= 0 && index < Emojis.Count
            ? new Face(Emojis[index].Face)
            : null;
    }

    /// <summary>One letter of the emoji font.</summary>
    private sealed class Face(string emoji) : Picture
    {
        private const float Height = 24;

        public override SKSize Size => new(Height, Height);

        public override bool IsTinted => true;

        /// <summary>
        /// The letter takes four fifths of the target's height, so 19.2 in a target 24 high, and is
        /// centred both ways.
        /// </summary>
        public override void Paint(SKCanvas canvas, SKRect target, SKColor color) =>
            TextLayout.Of(emoji, new() { Size = target.Height * 0.8f }).Draw(canvas, target, color, HorizontalAlign.Center, VerticalAlign.Middle);
    }
}
