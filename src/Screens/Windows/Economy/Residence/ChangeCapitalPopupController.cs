using DODezade.Utilities;
using RestAPI.Client;
using RestAPI.Model;
using Velmora.Game.Session;

namespace DODezade.UIComponents.Windows;

/// <summary>Asks for the account's password before the current village becomes the capital.</summary>
public class ChangeCapitalPopupController : DetailWindowController
{
    private const int WrongPassword = 400;

    /// <summary>The one that the player was in when he was asked.</summary>
    private int village;

    public Action<CapitalChangeRequestState>? OnRequest { get; set; }

    [ObservableValue] public bool hasError { get; private set { if (Set(ref field, value)) NotifyObservers(nameof(errorText)); } }

    [ObservableValue] public string errorText => hasError ? Translate.DoTranslate("palace_wrongPassword") : "";

    /// <summary>What stands in the field; it is forgotten when the popup closes.</summary>
    [ObservableValue] public string password { get; set { if (Set(ref field, value)) hasError = false; } } = "";

    [ObservableValue] public bool needsPassword => !OwnWorlds.IsPlayed;

    [UICallable]
    public async Promise ChangeCapital()
    {
        var begun = Begun;
        OnRequest?.Invoke(CapitalChangeRequestState.RequestMade);
        try
        {
            await StageServiceProvider.Get<IRestApiService>().VillageApi.VillageMakeCapital(village, new(MakeCapitalRequest.ActionEnum.MakeMainVillage, password));
        }
        catch (Exception failure)
        {
            OnRequest?.Invoke(CapitalChangeRequestState.RequestFailed);
            hasError = failure is ApiException { ErrorCode: WrongPassword };
            if (!hasError)
                throw;
            return;
        }

        HideIfStill(begun);
        LogsHelper.DebugLog("Capital Changed!", nameof(ChangeCapitalPopupController));
        Toasts.Success("palace_capitalSet");
        // The old capital loses its crown, and what only a capital can have.
        foreach (var own in OwnVillage.CollectionGetFromOwnPlayerVillages())
            own.Update((int)OwnVillage.Query.All);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        (password, hasError, village) = (OwnWorlds.Password, false, OwnPlayer.Get().currentVillageId);
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        password = "";
    }
}
