using DODezade.Enums;

namespace DODezade.Generated.GraphQL;

public partial class Profile
{
    /// <summary>The flags of the additional languages.</summary>
    [ObservableValue] public ObservableList<CountryFlagEnum> languagesEnum { get; } = [];

    [ObservableValue] public string personalNoteDecoded { get; set => Set(ref field, value); } = "";

    [ObservableValue] public bool isDescriptionAvailable { get; set => Set(ref field, value); }

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        languagesEnum.StopNotifying();
        languagesEnum.Clear();
        if (additionalLanguages is { Count: > 0 } codes && BootstrapData.Get().languages is { } known)
            languagesEnum.AddRange(codes.Select(code => known.Find(language => language.id == code)).OfType<Language>().Select(language => language.countryFlagEnum));
        languagesEnum.ResumeNotifying();

        isDescriptionAvailable = !string.IsNullOrEmpty(descriptionPlain?.description1) || !string.IsNullOrEmpty(descriptionPlain?.description2);
        personalNoteDecoded = personalNote.DecodeBrowserHtmlString();
        if (location == "")
            location = null;
    }
}
