namespace Velmora.Pictures;

/// <summary>
/// "fields/ground-3" is the land around the fields for the whole screen, "fields/above-3" and "below-3" what a higher one shows too; "fields/3-1-7-2" a wood of tribe 3 on field 7 in its third stage.
/// </summary>
public static class FieldPictures
{
    public static Recipe? Find(string name)
    {
        name = Name.Light(name, out var light);
        if (LandPart.Find(name, "fields/") is var (land, owners))
        {
            var owner = Tribe.Of(owners);
            return new(land.Size, scale => FieldGround.Draw(owner, light, land, scale)) { StandIns = [name.Replace($"-{owners}", $"-{FirstPictures.Tribe}", StringComparison.Ordinal)] };
        }
        if (Name.Numbers(name, "fields/") is not [var number, >= 1 and <= 4 and var type, >= 1 and <= FieldPlan.Count and var slot, <= 3 and var stage])
            return null;
        if (light == Lighting.Dark && !HasLights(type, stage))
            return null;
        var (make, tribe) = (Field.MakerOf(type), Tribe.Of(number));
        string[] lower = stage > 0 ? [$"fields/{number}-{type}-{slot}-{stage - 1}"] : [];
        return new(Field.SizeOf(slot), scale => make(tribe, slot, stage).Draw(light, scale)) { StandIns = [.. lower, $"fields/{FirstPictures.Tribe}-{type}-{slot}-{FirstPictures.FieldStage}"] };
    }

    /// <summary>Nobody lives on a new field or in a clay pit.</summary>
    private static bool HasLights(int type, int stage) => stage > 0 && type != 2;
}
