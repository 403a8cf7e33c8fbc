namespace Velmora.Pictures;

/// <summary>
/// "village/ground-3" is the land of tribe 3 for the whole screen, "village/above-3" and "below-3" what a higher one shows too, "village/wall-3-1-back" and "-front" the two halves of its
/// wall in its second stage.
/// </summary>
public static class VillagePictures
{
    private static readonly SKSize Screen = new(VillageLayout.Width, VillageLayout.Height);

    public static Recipe? Find(string name)
    {
        var day = name = Name.Light(name, out var light);
        string[] atNight = light.IsNight ? [day] : [];
        var night = light.IsNight ? Name.Night : "";
        if (LandPart.Find(name, "village/") is var (land, number))
        {
            var owner = Tribe.Of(number);
            var first = name.Replace($"-{number}", $"-{FirstPictures.Tribe}{night}", StringComparison.Ordinal);
            return new(land.Size, scale => VillageGround.Draw(owner, light, land, scale)) { StandIns = [.. atNight, first] };
        }

        var isFront = name.EndsWith("-front", StringComparison.Ordinal);
        if (!isFront && !name.EndsWith("-back", StringComparison.Ordinal))
            return null;
        var side = name[name.LastIndexOf('-')..];
        if (Name.Numbers(name[..^side.Length], "village/wall-") is not [var builders, >= 0 and <= 3 and var stage])
            return null;
        var tribe = Tribe.Of(builders);
        string[] lower = stage > 0 ? [$"village/wall-{builders}-{stage - 1}{side}{night}"] : [];
        return new(Screen, scale => VillageWall.Draw(tribe, stage, isFront, light, scale)) { StandIns = [.. atNight, .. lower, $"village/wall-{FirstPictures.Tribe}-{FirstPictures.WallStage}{side}{night}"] };
    }
}
