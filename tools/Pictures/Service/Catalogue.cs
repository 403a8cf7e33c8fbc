namespace Velmora.Pictures;

/// <summary>All pictures that can be asked for by name.</summary>
public static class Catalogue
{
    private static readonly Func<string, Recipe?>[] Sections = [BuildingPictures.Find, VillagePictures.Find, FieldPictures.Find, MapPictures.Find, UnitPictures.Find, ThingPictures.Find, HeroPictures.Find, MapSigns.Find, Effects.Find, Banner.Find, Medal.Find];

    /// <summary>How the picture of this name is made; null if there is none.</summary>
    public static Recipe? Find(string name)
    {
        foreach (var section in Sections)
        {
            if (section(name) is { } recipe)
                return name.EndsWith(Name.Lights, StringComparison.Ordinal) ? Lights.Alone(recipe) : recipe;
        }
        return null;
    }
}
