/*
 * Sends the request to found an alliance and puts a refusal at the field it concerns. Only
 * failures whose details name "name" or "tag" are handled here; others go on to the caller, and
 * the popup stays open.
 */
using System.Text.Json.Nodes;
using DODezade.UIComponents.Windows;
using DODezade.Utilities;
using RestAPI.Client;
using RestAPI.Model;

namespace DODezade.Scripts.UIComponents.Windows.EmbassyWindow;

/// <summary>Founds an alliance; what the server says against its name or tag stands at the field.</summary>
public class FoundAlliancePopup : AllianceNameEditBaseController
{
    [UICallable]
    public async Promise FoundAlliance(string newTag, string newName)
    {
        var begun = Begun;
        try
        {
            await StageServiceProvider.Get<IRestApiService>().AllianceApi.AllianceFoundAlliance(new(FoundAllianceRequestBody.ActionEnum.Alliance, newTag, newName));
        }
        catch (ApiException failure) when (failure.ErrorContent is StandardError { Details: JsonObject details } && (details.ContainsKey("name") || details.ContainsKey("tag")))
        {
            (nameError, allianceNameHasError) = (Said(details["name"]), details.ContainsKey("name"));
            (tagError, allianceTagHasError) = (Said(details["tag"]), details.ContainsKey("tag"));
            // The error setters do not recompute nameAndTagAreValid, so it is done here.
            UpdateNameAndTagAreValid();
            return;
        }

        // Fetches the player again, so that whatever observes his alliance learns of the new one.
        OwnPlayer.Get(forceRefresh: true);
        Toasts.Success("embassy_AllianceFounded");
        HideIfStill(begun);
    }

    private static string Said(JsonNode? detail) => detail?.ToString().DecodeBrowserHtmlString() ?? "";
}
