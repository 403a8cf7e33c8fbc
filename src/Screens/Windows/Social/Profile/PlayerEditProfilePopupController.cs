/*
 * Lets the player change his gender, location and languages. Each time the popup is enabled it
 * forgets the old profile and asks for it anew; the first answer goes through ResetToProfile,
 * which copies it into the values that can be edited. Save does nothing before that, and
 * afterwards sends all values together and asks for the profile and the player again.
 */
using RestAPI.Model;

namespace DODezade.UIComponents.Windows;

/// <summary>What the player tells others about himself.</summary>
public class PlayerEditProfilePopupController : DetailWindowController
{
    /// <summary>Numbered like <see cref="Gender"/>.</summary>
    public enum EditProfileGender
    {
        Male = 0,
        Female = 1,
        Other = 2,
        NotSpecified = 3,
    }

    /// <summary>As the server knows it; until it has come nothing can be written or saved.</summary>
    [ObservableValue] public Profile? playerProfile { get; private set => Set(ref field, value); }

    [ObservableValue] public string currentLocation { get; set => Set(ref field, value); } = "";

    [ObservableValue] public ObservableList<CountryFlagEnum> languages { get; private set => Set(ref field, value); } = [];

    [ObservableValue] public EditProfileGender currentGender { get; private set => Set(ref field, value); } = EditProfileGender.NotSpecified;

    /// <summary>The same as a number, for a row of choices.</summary>
    [ObservableValue]
    public int chosenGender
    {
        get => (int)currentGender;
        set => SetGender((EditProfileGender)value);
    }

    /// <summary>
    /// Joins all that can be edited, so that a change of gender or languages alters this text as
    /// much as a new location does. Male with UK and DE gives the location, "Male", "UK" and "DE"
    /// on four lines.
    /// </summary>
    protected override string Written => string.Join('\n', [currentLocation, currentGender, .. languages]);

    public void ResetToProfile(Profile profile)
    {
        ArgumentNullException.ThrowIfNull(profile);
        playerProfile = profile;
        currentLocation = profile.locationDecoded;
        languages = [.. profile.languagesEnum];
        // The cast goes by number, which is why the two enums have to stay numbered alike. A
        // profile without a gender becomes NotSpecified.
        SetGender((EditProfileGender?)(int?)profile.gender ?? EditProfileGender.NotSpecified);
        // Comes last, when the values from the server are all in place.
        BeginWriting();
    }

    [UICallable]
    public void SetGender(EditProfileGender value)
    {
        currentGender = value;
        // chosenGender stores nothing itself, so its observers have to be told here, also when the
        // gender was set by a button or from the profile.
        NotifyObservers(nameof(chosenGender));
    }

    /// <summary>
    /// The languages change only when that window hides, and then as a whole new list.
    /// </summary>
    [UICallable]
    public void EditLanguages() => Opener.ShowPopup<PlayerEditLanguagesController>(
        DetailWindows.PlayerEditLanguagesPopup, popup => popup.Setup(languages, chosen => languages = chosen));

    [UICallable]
    public async Promise Save()
    {
        var begun = Begun;
        if (playerProfile is not { } edited)
            return;
        // The flag setting can't be changed in this popup and goes back as it came with the
        // profile.
        await StageServiceProvider.Get<IRestApiService>().ProfileApi.ProfileEdit(new(
            gender: currentGender switch
            {
                EditProfileGender.Male => ProfileEdit.GenderEnum.Male,
                EditProfileGender.Female => ProfileEdit.GenderEnum.Female,
                EditProfileGender.Other => ProfileEdit.GenderEnum.Diverse,
                EditProfileGender.NotSpecified => ProfileEdit.GenderEnum.NotSpecified,
                _ => ProfileEdit.GenderEnum.Null,
            },
            location: currentLocation,
            showCountryFlag: edited.showCountryFlag,
            additionalLanguages: [.. LanguageIds()]));

        HideIfStill(begun);
        Toasts.Success("changesSaved");
        edited.Update((int)Profile.Query.All);
        Player.Get(forceRefresh: true, OwnPlayer.Get().id);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        // Has to be null for the new answer to be taken over; it also keeps Save from sending the
        // values of the last opening.
        playerProfile = null;
        this.AskUntilAnswered(static () => Profile.PromiseGetFromOwnPlayerProfile(Profile.Query.All, forceFetch: true)).Then(profile =>
        {
            // An answer that comes twice leaves alone what is being written.
            if (playerProfile is null)
                ResetToProfile(profile);
        }).Done();
    }

    /// <summary>
    /// The server takes ids, so each chosen flag is looked up among its languages by name, whatever
    /// the case. One that has no language or no id there is left out of the request.
    /// </summary>
    private IEnumerable<string> LanguageIds() =>
        from chosen in languages
        let language = BootstrapData.Get().languages?.Find(language => string.Equals(language.flag, chosen.ToString(), StringComparison.OrdinalIgnoreCase))
        where language?.id is not null
        select language.id;
}
