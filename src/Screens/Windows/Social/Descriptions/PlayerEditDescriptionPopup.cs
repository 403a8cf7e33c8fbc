/*
 * Loads the player's own profile into the two inherited texts and saves them back. Opening empties
 * everything and fetches the profile, whose answer goes through ResetToProfile and starts the
 * writing. Until then SaveChanges returns without sending anything. Saving can be started directly
 * or from the preview, which gets it as a callback.
 */
using Velmora.Screens.Social.Descriptions;

namespace DODezade.UIComponents.Windows;

/// <summary>What the player tells others about himself.</summary>
public sealed class PlayerEditDescriptionPopup : EditDescriptionBase
{
    private Profile? playerProfile;

    public void ResetToProfile(Profile profile)
    {
        ArgumentNullException.ThrowIfNull(profile);
        playerProfile = profile;
        // Empties the medals before the Fill methods append the new ones.
        Setup();
        (currentColumn1, currentColumn2) = (profile.description1Decoded, profile.description2Decoded);
        FillPlayerGameworldMedals(profile.medalsGameworld);
        FillPlayerRevaziMedals(profile.medalsLifetime);
        // The texts were set while the medal list was still empty, so the offer has to be worked
        // out again now that it is filled.
        UpdateAvailableMedals();
        BeginWriting();
        this.GoOnWriting();
    }

    [UICallable]
    public void PreviewChanges() => Opener.ShowPopup<PlayerPreviewDescriptionPopup>(
        DetailWindows.PlayerPreviewDescriptionPopup, preview => preview.Setup(() => SaveChanges().Done(), currentColumn1, currentColumn2));

    [UICallable]
    public async Promise SaveChanges()
    {
        // Remembered before the wait, because HideIfStill compares against it once the server has
        // answered.
        var begun = Begun;
        if (!hasBegunWriting)
            return;
        await StageServiceProvider.Get<IRestApiService>().ProfileApi.ProfileEdit(new(
            showCountryFlag: playerProfile!.showCountryFlag, description1: currentColumn1, description2: currentColumn2));
        HideIfStill(begun);
        Toasts.Success("changesSaved");
        playerProfile.Update((int)Profile.Query.All);
        Player.Get(forceRefresh: true, OwnPlayer.Get().id);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Setup();
        (currentColumn1, currentColumn2) = ("", "");
        Profile.PromiseGetFromOwnPlayerProfile(Profile.Query.All, forceFetch: true).Then(profile =>
        {
            // A second answer must not overwrite what has been typed since.
            if (!hasBegunWriting)
                ResetToProfile(profile);
        }).Done();
    }
}
