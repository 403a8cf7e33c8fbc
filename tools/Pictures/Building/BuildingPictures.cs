namespace Velmora.Pictures;

/// <summary>
/// "buildings/1015" is the main building of tribe 1, by the numbers of the game; "buildings/1015-2" the same in its third stage,
/// "buildings/1015-2-night" at night.
/// </summary>
public static class BuildingPictures
{
    /// <summary>As wide as in the village view. The middle of the plot is half across and this far down.</summary>
    public const float Size = 147.2f;
    public const float Ground = 0.755f;

    private const int Stages = 4;
    private const int NumbersPerTribe = 1000;

    public static Recipe? Find(string name)
    {
        name = Name.Light(name, out var light);
        if (name == "buildings/site")
            return Make(1, Buildings.Site, 0, light);
        if (Name.Numbers(name, "buildings/") is not [var number, .. var rest] || rest is [>= Stages] or [_, _, ..])
            return null;
        var (tribe, type, stage) = (number / NumbersPerTribe, number % NumbersPerTribe, rest is [var given] ? given : 1);
        var night = light.IsNight ? Name.Night : "";
        // By day and in its last stage it is still the same house; that of another people at least tells what it is, and an empty
        // plot that something is there.
        string[] others = [light.IsNight ? name : "", stage > 0 ? $"buildings/{number}-{stage - 1}{night}" : "", $"buildings/{FirstPictures.Tribe * NumbersPerTribe + type}-{FirstPictures.StageOf(type)}{night}", $"buildings/{FirstPictures.Tribe * NumbersPerTribe}-0{night}"];
        return Make(Math.Max(1, tribe), type, stage, light) with { StandIns = [.. others.Where(other => other.Length > 0)] };
    }

    private static Recipe Make(int number, int type, int stage, Lighting light)
    {
        var tribe = Tribe.Of(number);
        var parts = new Lazy<PartLine[]>(() => Buildings.PartsOf(type, stage));
        return new(new(Size, Size), scale => Buildings.Draw(tribe, type, parts.Value, stage, (int)MathF.Round(Size * scale), light)) { Pivot = new(0.5f, 1 - Ground) };
    }
}
