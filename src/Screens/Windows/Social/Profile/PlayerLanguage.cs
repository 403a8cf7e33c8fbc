namespace DODezade.UIComponents.Windows;

/// <summary>A language that a player can say he speaks, as it is spoken in one country.</summary>
public sealed class PlayerLanguage : ObservableModel
{
    [ObservableValue] public CountryFlagEnum flag { get; init; }

    [ObservableValue] public string code { get; init; } = "";

    [ObservableValue] public string? name { get; init; }

    [ObservableValue] public string? country { get; init; }

    /// <summary>Both in English: who looks for German may not know that it is Deutsch.</summary>
    public string inEnglish { get; init; } = "";
}

/// <summary>One entry of the text asset "ProfileLanguages".</summary>
public sealed record ProfileLanguageStruct(string? flag, string? langNative, string? langEnglish, string? countryNative, string? countryEnglish, string? direction);
