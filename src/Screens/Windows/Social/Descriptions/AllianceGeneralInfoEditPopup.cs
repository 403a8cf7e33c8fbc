/*
 * Lets a player edit the two internal texts of the alliance and insert codes into them from a
 * picker. Enabling empties both fields and requests the alliance, and Fill decodes its texts into
 * them before the writing begins. SaveChanges sends both fields together, updates the alliance and
 * closes the popup if it still belongs to the same editing.
 */
using Velmora.Screens.Social.Descriptions;

namespace DODezade.UIComponents.Windows.AllianceInfo;

/// <summary>What only members of the player's alliance read.</summary>
public sealed class AllianceGeneralInfoEditPopup : GenericPopupWithInsertInEditButton
{
    [ObservableValue] public OwnAlliance? alliance { get; private set => Set(ref field, value); }

    [ObservableValue] public string currentInfo1 { get; set => Set(ref field, value); } = "";

    [ObservableValue] public string currentInfo2 { get; set => Set(ref field, value); } = "";

    protected override string Written => currentInfo1 + "\n" + currentInfo2;

    /// <summary>
    /// The picker gets the insert method as callback, so a chosen code lands in the active input
    /// field of this popup.
    /// </summary>
    [UICallable]
    public void OpenBbCodes() => Opener.ShowPopup<AllianceInfoBbCodesPicker>(DetailWindows.AllianceInfoBbCodesPicker, picker => picker.Setup(InsertInActiveInputField));

    [UICallable]
    public async Promise SaveChanges()
    {
        // Kept from before the request, because the popup may be used for a new editing while this
        // one waits.
        var begun = Begun;
        // Before Fill the fields are empty, and saving them would wipe the texts of the alliance.
        if (!hasBegunWriting)
            return;
        // A failure throws here, so the popup stays open with the text in it.
        await StageServiceProvider.Get<IRestApiService>().AllianceApi.AllianceUpdateAlliance(
            alliance!.id, new(internalInfo1: currentInfo1, internalInfo2: currentInfo2));
        alliance.Update((int)OwnAlliance.Query.All);
        Toasts.Success("changesSaved");
        HideIfStill(begun);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        (currentInfo1, currentInfo2) = ("", "");
        if (OwnPlayer.Get().alliance is { } own)
            OwnAlliance.PromiseGet(own.id).Then(Fill).Done();
    }

    private void Fill(OwnAlliance fresh)
    {
        // Text that is being written takes precedence over an answer that arrives late.
        if (hasBegunWriting)
            return;
        (alliance, currentInfo1, currentInfo2) = (fresh, fresh.internalInfo1Decoded, fresh.internalInfo2Decoded);
        // Begins only after the fields are filled, since saving is possible from here on.
        BeginWriting();
        this.GoOnWriting();
    }
}
