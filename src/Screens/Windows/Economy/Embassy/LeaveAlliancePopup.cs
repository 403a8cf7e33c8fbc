/*
 * Asks for confirmation and sends the request to leave the alliance. OnEnabled fills the password
 * from OwnWorlds and loads the alliance; LeaveAlliance then closes the popup or sets apiError,
 * from which errorText is made. Changing the password clears that error again.
 */
using DODezade.UIComponents.Windows;
using RestAPI.Client;
using RestAPI.Model;
using Velmora.Game.Session;

namespace DODezade.Scripts.UIComponents.Windows.EmbassyWindow;

/// <summary>Asks for the password before the player leaves his alliance.</summary>
public class LeaveAlliancePopup : DetailWindowController
{
    /// <summary>
    /// Only this error code is shown in the popup; other failures go on to the caller.
    /// </summary>
    private const int WrongPassword = 400;

    /// <summary>What stands in the field; it is forgotten when the popup closes.</summary>
    [ObservableValue]
    public string password
    {
        get;
        set
        {
            if (Set(ref field, value))
                apiError = false;
        }
    } = "";

    [ObservableValue] public OwnAlliance? alliance { get; private set => Set(ref field, value); }

    [ObservableValue] public bool needsPassword => !OwnWorlds.IsPlayed;

    /// <summary>
    /// errorText has no setter of its own, so it is announced from here.
    /// </summary>
    [ObservableValue] public bool apiError { get; private set { if (Set(ref field, value)) NotifyObservers(nameof(errorText)); } }

    [ObservableValue] public string errorText => apiError ? Translate.DoTranslate("embassy_leaveRefused") : "";

    [UICallable]
    public async Promise LeaveAlliance(string password)
    {
        var begun = Begun;
        try
        {
            // The parameter hides the property of the same name, so what is sent is the argument.
            await StageServiceProvider.Get<IRestApiService>().AllianceApi.QuitAllianceConfirm(new(password, QuitAllianceStepTwoRequestBody.ActionEnum.Alliance));
        }
        catch (ApiException failure) when (failure.ErrorCode == WrongPassword)
        {
            apiError = true;
            return;
        }

        OwnPlayer.Get(forceRefresh: true);
        Toasts.Success("embassy_LeftAlliance");
        HideIfStill(begun);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        (password, apiError) = (OwnWorlds.Password, false);
        // Without an alliance, or with the id 0, this becomes null and clears what an earlier
        // opening left.
        alliance = OwnPlayer.GetNoFetch().alliance is { id: > 0 } own ? OwnAlliance.Get(own.id) : null;
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        // The controller outlives the closing, so the password must not stay in it.
        password = "";
    }
}
