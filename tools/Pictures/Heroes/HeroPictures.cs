/*
 * Turns a picture's name into a recipe that draws a hero, either as a bust or on foot. Find parses
 * the keys into a look at once, while the drawing waits in a delegate until a scale is given. Both
 * ways of drawing then build the model for the pixel size, set up a view in proportion to it and
 * take the shot under the same studio light.
 */
namespace Velmora.Pictures;

/// <summary>
/// "heroes/female,base-light,jaw2-light,front-hair3-red" is the portrait that all keys of a hero's layers make up together,
/// "heroes/standing,..." the same hero on foot with all that he wears.
/// </summary>
public static class HeroPictures
{
    private const string Folder = "heroes/";
    private const string Standing = "standing,";

    private static readonly SKSize Portrait = new(160, 184);
    private static readonly SKSize Figure = new(284, 260);

    private static readonly Lighting Studio = new()
    {
        Sun = V(1, 0.90f, 0.74f) * 1.72f,
        Sky = V(0.66f, 0.72f, 1) * 0.92f,
        Bounce = V(0.50f, 0.40f, 0.26f) * 0.75f,
    };

    private static readonly Quality PortraitQuality = new() { Samples = 2, SkyRays = 56, SkyMap = 384, SunRays = 24, SunMap = 1024, SunSize = 0.20f, CastsShadow = false, Ink = 0.25f, Edge = 0 };
    private static readonly Quality FigureQuality = new() { SunMap = 1024, SunRays = 14, SunSize = 0.08f, Ink = 0.45f, Edge = 0.25f };

    public static Recipe? Find(string name)
    {
        if (!name.StartsWith(Folder, StringComparison.Ordinal))
            return null;
        // The comma belongs to the prefix: "heroes/standing" without it is read as the keys of a
        // bust.
        var isStanding = name.StartsWith(Folder + Standing, StringComparison.Ordinal);
        // The same look is the same picture, in whatever order its keys come.
        var look = HeroLook.Parse(name[(isStanding ? Folder.Length + Standing.Length : Folder.Length)..]);
        // A bust drops boots, weapon and left hand, so looks that differ just in these give the
        // same portrait.
        return isStanding ? new(Figure, scale => DrawFigure(look, scale)) : BustOf(look with { Boots = 0, Weapon = 0, LeftHand = 0 });
    }

    private static Recipe BustOf(HeroLook look) => new(Portrait, scale => DrawPortrait(look, scale));

    private static SKBitmap DrawPortrait(HeroLook look, float scale)
    {
        var (width, height) = ((int)MathF.Round(Portrait.Width * scale), (int)MathF.Round(Portrait.Height * scale));
        // Coarseness falls as the picture grows: 160 wide gives 420 / 160 = 2.6, held at 1.7, and
        // from 420 pixels on it is 1.
        var hero = new Hero(look, coarseness: Clamp(420f / width, 1, 1.7f)).Bust();
        var view = Viewpoint.Portrait(width, height, width / 3.35f, width / 2f, height * 0.435f, -20, 5);
        return new Shot(hero, view) { Quality = PortraitQuality.For(width) }.Draw(Studio);
    }

    private static SKBitmap DrawFigure(HeroLook look, float scale)
    {
        var (width, height) = ((int)MathF.Round(Figure.Width * scale), (int)MathF.Round(Figure.Height * scale));
        var hero = new Hero(look, V(0, -0.03f, 1.965f), 0.235f, Clamp(900f / height, 1, 1.7f)).Stand();
        var view = Viewpoint.Portrait(width, height, height / 2.6f, width * 0.48f, height * 0.94f, -20, 8);
        return new Shot(hero, view) { Quality = FigureQuality.For(width) }.Draw(Studio);
    }
}
