/*
 * Lets a player edit the two columns of the alliance's public description. Enabling clears the
 * columns and asks for the alliance; Fill puts in its texts and medals and begins the writing.
 * Only from then on does SaveChanges send anything, and after a success it updates the alliance
 * and closes the popup if the same editing is still going on.
 */
using Velmora.Screens.Social.Descriptions;

namespace DODezade.UIComponents.Windows.AllianceInfo;

/// <summary>What the player's alliance tells the world.</summary>
public sealed class AllianceDescriptionEditPopup : EditDescriptionBase
{
    private OwnAlliance? alliance;

    /// <summary>
    /// Follows the right assignToPosition, and is false when the permissions are missing.
    /// </summary>
    [ObservableValue] public bool mayRename { get; private set => Set(ref field, value); }

    [UICallable]
    public async Promise SaveChanges()
    {
        // Read before the wait, so that HideIfStill can compare it with what is current once the
        // request is done.
        var begun = Begun;
        if (!hasBegunWriting)
            return;
        await StageServiceProvider.Get<IRestApiService>().AllianceApi.AllianceUpdateAlliance(
            alliance!.id, new(description1: currentColumn1, description2: currentColumn2));
        alliance.Update((int)OwnAlliance.Query.All);
        Toasts.Success("changesSaved");
        HideIfStill(begun);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        // The columns are emptied below until the answer comes, so no earlier text is on show
        // meanwhile.
        Setup();
        (currentColumn1, currentColumn2) = ("", "");
        if (OwnPlayer.Get().alliance is { } own)
            OwnAlliance.PromiseGet(own.id).Then(Fill).Done();
    }

    private void Fill(OwnAlliance fresh)
    {
        // A later answer must not overwrite what the player has written since.
        if (hasBegunWriting)
            return;
        (alliance, mayRename) = (fresh, fresh.myPermissions?.assignToPosition == true);
        FillPlayerAllianceMedals(fresh.medals);
        (currentColumn1, currentColumn2) = (fresh.description1Decoded, fresh.description2Decoded);
        UpdateAvailableMedals();
        BeginWriting();
        this.GoOnWriting();
    }
}
