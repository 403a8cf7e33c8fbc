/*
 * Tints the colour chosen by the base class's number, channel by channel, and writes it to the
 * bound property. A configured table comes before the dictionary, and that before the array.
 * Changing the table or a tint after initialization runs the update again.
 */
using SkiaSharp;
using Velmora.Engine;

namespace RADadedudev;

/// <summary>Writes a colour of a table, multiplied and added to.</summary>
public sealed class ComponentColorBinding : ComponentObjectBinding
{
    /// <summary>The table; a number beyond its end begins again at its start.</summary>
    [Stored] public ColorCfg? colorsFromConfig { get; set => Change(ref field, value); }

    [Stored] public IntColorDictionary? availableColorsDict { get; set; }

    [Stored] public SKColor[] availableColors { get; set; } = [];

    [Stored] public SKColorF multiplyColor { get; set => Change(ref field, value); } = new(1, 1, 1, 1);

    [Stored] public SKColorF addColor { get; set => Change(ref field, value); } = new(0, 0, 0, 0);

    protected override void UpdateTargetWithIndex(int index)
    {
        // A number without a colour counts as white, so the tint still applies.
        var color = (SKColorF)(Find(index) ?? SKColors.White);
        binding!.Write((SKColor)new SKColorF(
            (color.Red * multiplyColor.Red) + addColor.Red,
            (color.Green * multiplyColor.Green) + addColor.Green,
            (color.Blue * multiplyColor.Blue) + addColor.Blue,
            (color.Alpha * multiplyColor.Alpha) + addColor.Alpha));
    }

    private SKColor? Find(int index)
    {
        if (colorsFromConfig is { colorsDict: var table })
        {
            // With keys 0 to 2, number 4 gives 4 % 3 = 1; a miss doesn't fall back to the other
            // sources.
            return table.TryGetValue(index, out var color) || (index >= 0 && table.Count > 0 && table.TryGetValue(index % table.Count, out color))
                ? color
                : null;
        }

        // As uint a negative number exceeds any array length, so one comparison checks both
        // bounds.
        return availableColorsDict?.TryGetValue(index, out var found) == true ? found
            : (uint)index < (uint)availableColors.Length ? availableColors[index]
            : null;
    }

    private void Change<T>(ref T member, T value)
    {
        // Stored first, because the update reads the property again.
        member = value;
        if (isInitialized)
            CallUpdateTarget();
    }
}
