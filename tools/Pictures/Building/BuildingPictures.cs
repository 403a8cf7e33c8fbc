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

    public static Recipe? Find(string name)
    {
        name = Name.Light(name, out var light);
        if (name == "buildings/site")
            return Make(1, Buildings.Site, 0, light);
        if (Name.Numbers(name, "buildings/") is not [var number, .. var rest] || rest is [>= Stages] or [_, _, ..])
            return null;
        return Make(Math.Max(1, number / 1000), number % 1000, rest is [var stage] ? stage : 1, light) with
        {
            StandIn = number == 0 ? null : "buildings/0" + (light.IsNight ? "-night" : ""),
        };
    }

    private static Recipe Make(int tribe, int type, int stage, Lighting light) =>
        new(new(Size, Size), scale => Buildings.Draw(tribe, type, stage, (int)MathF.Round(Size * scale), light)[0]) { Pivot = new(0.5f, 1 - Ground) };
}
