using System.Text.Json.Nodes;
using DODezade.UIComponents.Windows;
using RestAPI.Client;
using RestAPI.Model;

namespace DODezade.Scripts.UIComponents.Windows.EmbassyWindow;

/// <summary>Founds an alliance; what the server says against its name or tag stands at the field.</summary>
public class FoundAlliancePopup : AllianceNameEditBaseController
{
    [UICallable]
    public async Promise FoundAlliance(string newTag, string newName)
    {
        try
        {
            await StageServiceProvider.Get<IRestApiService>().AllianceApi.AllianceFoundAlliance(new(FoundAllianceRequestBody.ActionEnum.Alliance, newTag, newName));
        }
        catch (Exception failure)
        {
            if (failure is ApiException { ErrorContent: StandardError { Details: JsonObject details } })
            {
                (nameError, allianceNameHasError) = (details["name"]?.ToString() ?? "", details.ContainsKey("name"));
                (tagError, allianceTagHasError) = (details["tag"]?.ToString() ?? "", details.ContainsKey("tag"));
            }
            else
                Toasts.Error("allgemein.unknownErrorHeader");
            UpdateNameAndTagAreValid();
            return;
        }

        OwnPlayer.Get(forceRefresh: true);
        Toasts.Success("embassy_AllianceFounded");
        Hide();
    }
}
