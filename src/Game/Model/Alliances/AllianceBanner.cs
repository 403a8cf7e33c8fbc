/*
 * Turns the colour codes of an alliance banner into colours and composes from them the name under
 * which its picture is asked for. Each callback reads the six colours first and builds the name
 * last, because the name is made from the colours just read.
 */
using SkiaSharp;

namespace DODezade.Generated.GraphQL;

public partial class AllianceBanner
{
    /// <summary>The name of the painted banner.</summary>
    [ObservableValue] public string picture { get; private set => Set(ref field, value); } = "";

    [ObservableValue] public SKColor stageBaseColor { get; set => Set(ref field, value); }

    [ObservableValue] public SKColor stageBorderColor { get; set => Set(ref field, value); }

    [ObservableValue] public SKColor stagePrimaryColor { get; set => Set(ref field, value); }

    [ObservableValue] public SKColor stageSecondaryColor { get; set => Set(ref field, value); }

    [ObservableValue] public SKColor stageBackSymbolColor { get; set => Set(ref field, value); }

    [ObservableValue] public SKColor stageFrontSymbolColor { get; set => Set(ref field, value); }

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        stageBaseColor = Read(baseColor, stageBaseColor);
        stageBorderColor = Read(borderColor, stageBorderColor);
        stagePrimaryColor = Read(primaryColor, stagePrimaryColor);
        stageSecondaryColor = Read(secondaryColor, stageSecondaryColor);
        stageBackSymbolColor = Read(backSymbolColor, stageBackSymbolColor);
        stageFrontSymbolColor = Read(frontSymbolColor, stageFrontSymbolColor);
        // Four shape values joined by hyphens, then six colours, each after a comma. Changing the
        // order or the separators changes the name of every picture.
        picture = FormattableString.Invariant($"banners/{baseForm}-{pattern}-{backSymbol}-{frontSymbol},{Code(stageBaseColor)},{Code(stageBorderColor)},")
            + $"{Code(stagePrimaryColor)},{Code(stageSecondaryColor)},{Code(stageBackSymbolColor)},{Code(stageFrontSymbolColor)}";
    }

    /// <summary>
    /// Two hex digits for each channel: red 255, green 0, blue 10 gives #ff000a. Alpha is dropped.
    /// </summary>
    private static string Code(SKColor color) => $"#{color.Red:x2}{color.Green:x2}{color.Blue:x2}";

    /// <summary>
    /// A missing or unreadable code keeps the colour from before.
    /// </summary>
    private static SKColor Read(string? code, SKColor before) => SKColor.TryParse(code, out var color) ? color : before;
}
