namespace Velmora.Pictures;

/// <summary>
/// "village/ground-3" is the land of tribe 3 for the whole screen, "village/wall-3-1-back" and "-front" the two halves of its
/// wall in its second stage.
/// </summary>
public static class VillagePictures
{
    private static readonly SKSize Screen = new(VillageLayout.Width, VillageLayout.Height);

    public static Recipe? Find(string name)
    {
        name = Name.Light(name, out var light);
        if (Name.Numbers(name, "village/ground-") is [var tribe])
            return new(Screen, scale => VillageGround.Draw(tribe, light, scale));

        var isFront = name.EndsWith("-front", StringComparison.Ordinal);
        if (!isFront && !name.EndsWith("-back", StringComparison.Ordinal))
            return null;
        if (Name.Numbers(name[..name.LastIndexOf('-')], "village/wall-") is not [var builders, >= 0 and <= 3 and var stage])
            return null;
        return new(Screen, scale => VillageWall.Draw(builders, stage, isFront, light, scale));
    }
}
