/*
 * Asks for the password, names the buildings that would be lost, and sends the request to make the
 * village the capital. On opening, the village is fixed and the losses are worked out in the
 * background. ChangeCapital tells the caller through OnRequest before it sends and again if it
 * fails. A success closes the popup and refreshes the player's villages.
 */
using DODezade.Utilities;
using RestAPI.Client;
using RestAPI.Model;
using Velmora.Game.Session;

namespace DODezade.UIComponents.Windows;

/// <summary>Asks for the account's password before the current village becomes the capital.</summary>
public class ChangeCapitalPopupController : DetailWindowController
{
    /// <summary>
    /// The error code that is shown as a wrong password; other failures are passed on.
    /// </summary>
    private const int WrongPassword = 400;

    /// <summary>The one that the player was in when he was asked.</summary>
    private int village;

    /// <summary>
    /// Set by whoever opens the popup. It hears RequestMade first and RequestFailed after a
    /// failure; a success isn't reported.
    /// </summary>
    public Action<CapitalChangeRequestState>? OnRequest { get; set; }

    [ObservableValue] public bool hasError { get; private set { if (Set(ref field, value)) NotifyObservers(nameof(errorText)); } }

    /// <summary>
    /// Has no store of its own, so the setter of hasError has to announce it. Typing another
    /// password clears the error and with it this text.
    /// </summary>
    [ObservableValue] public string errorText => hasError ? Translate.DoTranslate("palace_wrongPassword") : "";

    /// <summary>What stands in the field; it is forgotten when the popup closes.</summary>
    [ObservableValue] public string password { get; set { if (Set(ref field, value)) hasError = false; } } = "";

    /// <summary>Houses that the old capital or the new one can't keep, by their names.</summary>
    [ObservableValue] public string losses { get; private set => Set(ref field, value); } = "";

    [ObservableValue] public bool needsPassword => !OwnWorlds.IsPlayed;

    [UICallable]
    public async Promise ChangeCapital()
    {
        var begun = Begun;
        // Reported before the wait, so that the caller can block a second request while this one
        // runs.
        OnRequest?.Invoke(CapitalChangeRequestState.RequestMade);
        try
        {
            await StageServiceProvider.Get<IRestApiService>().VillageApi.VillageMakeCapital(village, new(MakeCapitalRequest.ActionEnum.MakeMainVillage, password));
        }
        catch (Exception failure)
        {
            // Comes before the rethrow, since the caller has to be freed after any failure, not
            // just a wrong password.
            OnRequest?.Invoke(CapitalChangeRequestState.RequestFailed);
            hasError = failure is ApiException { ErrorCode: WrongPassword };
            if (!hasError)
                throw;
            return;
        }

        // Closes only the opening that sent the request; the message and the refresh below follow
        // in any case.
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
        (password, hasError, village, losses) = (OwnWorlds.Password, false, OwnPlayer.Get().currentVillageId, "");
        // Not waited for, so the popup can be used before the losses are known. The village has to
        // be set by then, because NameLosses compares with it.
        NameLosses(village).Done();
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        password = "";
    }

    private async Promise NameLosses(int next)
    {
        var own = await OwnVillage.PromiseCollectionGetFromOwnPlayerVillages();
        // The answer may come after the popup was opened for another village, and is then dropped.
        // The new capital is checked for what a capital can't have, each other village for what
        // only a capital can. Villages that lose nothing give null and leave no line.
        if (next == village)
            losses = string.Join('\n', own.Select(other => LossesOf(other, other.id == next ? BuildingRestriction.NOT_CAPITAL : BuildingRestriction.ONLY_CAPITAL)).OfType<string>());
    }

    private static string? LossesOf(OwnVillage village, BuildingRestriction restriction)
    {
        // Only what has been built counts, and each type once: two of the same type at levels 10
        // and 12 are named a single time. A type without a definition or restrictions is taken as
        // one that stays.
        var lost = (village.buildings ?? []).Where(static building => building.level > 0).Select(static building => building.buildingTypeId).Distinct()
            .Where(type => BootstrapData.Get().buildings?.Find(definition => definition.type == type)?.restrictions?.Contains(restriction) == true)
            .Select(static type => Translate.DoTranslate($"allgemein.gid{type}")).ToList();
        return lost.Count == 0 ? null : Translate.DoTranslate("palace_capitalLoses", new Dictionary<string, string?> { ["village"] = village.nameDecoded, ["buildings"] = string.Join(", ", lost) });
    }
}
