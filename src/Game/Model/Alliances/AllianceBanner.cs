using SkiaSharp;

namespace DODezade.Generated.GraphQL;

public partial class AllianceBanner
{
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
    }

    private static SKColor Read(string? code, SKColor before) => SKColor.TryParse(code, out var color) ? color : before;
}
