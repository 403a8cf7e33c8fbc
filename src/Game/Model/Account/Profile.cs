/*
 * Prepares a player's profile for display after each answer: language codes become flags, and the
 * encoded texts become readable ones. The flags of the languages depend on the list in
 * BootstrapData, so they stay empty while that is missing.
 */
using DODezade.Enums;

namespace DODezade.Generated.GraphQL;

public partial class Profile
{
    /// <summary>The flags of the additional languages.</summary>
    [ObservableValue] public ObservableList<CountryFlagEnum> languagesEnum { get; } = [];

    /// <summary>The player's country, if he shows it.</summary>
    [ObservableValue] public CountryFlagEnum flag { get; private set => Set(ref field, value); }

    [ObservableValue] public string personalNoteDecoded { get; set => Set(ref field, value); } = "";

    [ObservableValue] public string locationDecoded { get; private set => Set(ref field, value); } = "";

    [ObservableValue] public string description1Decoded { get; private set => Set(ref field, value); } = "";

    [ObservableValue] public string description2Decoded { get; private set => Set(ref field, value); } = "";

    [ObservableValue] public bool isDescriptionAvailable { get; set => Set(ref field, value); }

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        // The same list is emptied and refilled, so notifications pause until it is complete.
        languagesEnum.StopNotifying();
        languagesEnum.Clear();
        // Codes that match no known language find null, which OfType drops.
        if (additionalLanguages is { Count: > 0 } codes && BootstrapData.Get().languages is { } known)
            languagesEnum.AddRange(codes.Select(code => known.Find(language => language.id == code)).OfType<Language>().Select(language => language.countryFlagEnum));
        languagesEnum.ResumeNotifying();
        // Unknown covers three cases: the player hides his country, none is given, or its text
        // matches no enum value.
        flag = showCountryFlag && Enum.TryParse<CountryFlagEnum>(countryFlag?.language, ignoreCase: true, out var country) ? country : CountryFlagEnum.Unknown;

        (description1Decoded, description2Decoded) = (descriptionPlain?.description1.DecodeBrowserHtmlString() ?? "", descriptionPlain?.description2.DecodeBrowserHtmlString() ?? "");
        // Judged by the decoded texts, so one non-empty description is enough.
        isDescriptionAvailable = description1Decoded.Length > 0 || description2Decoded.Length > 0;
        personalNoteDecoded = personalNote.DecodeBrowserHtmlString();
        locationDecoded = location.DecodeBrowserLine();
        // Comes after the decoding, which still reads the value as the server sent it.
        if (location == "")
            location = null;
    }
}
