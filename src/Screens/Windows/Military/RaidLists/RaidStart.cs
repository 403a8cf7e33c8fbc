using DODezade.Interfaces;
using DODezade.Utilities;
using RestAPI.Client;
using RestAPI.Model;

namespace DODezade.UIComponents.Windows.RallyPoint.RaidListWindow;

/// <summary>Sends the raiders of lists, marks the targets that were refused, and says how many have left.</summary>
internal static class RaidStart
{
    public static async Promise Send(List<FarmListRequest> lists)
    {
        List<FarmListResponse> answered;
        try
        {
            answered = (await StageServiceProvider.Get<IRestApiService>().RaidListApi.FarmListSend(new(SendRaidsRequest.ActionEnum.FarmList, lists))).ResponseBody?.Lists ?? [];
        }
        catch (ApiException)
        {
            // One of them may have been deleted elsewhere; without it the others start.
            FarmList.CollectionGetFromOwnPlayerFarmLists(forceRefresh: true);
            throw;
        }

        var known = FarmList.CollectionGetFromOwnPlayerFarmLists();
        var started = answered.Sum(list => known.FirstOrDefault(other => other.id == list.Id)?.SetErrorState(list) ?? 0);

        FarmList.CollectionGetFromOwnPlayerFarmLists(forceRefresh: true);
        OwnVillage.Get(forceRefresh: true, OwnPlayer.Get().currentVillageId, OwnVillage.Query.TroopOverview);
        Tell(started, answered);
    }

    // Where nobody has left, a cheerful message would be a lie.
    private static void Tell(int started, List<FarmListResponse> answered)
    {
        string[] errors = [.. answered.Select(static list => list.Error.DecodeBrowserHtmlString()).Where(static error => error.Length > 0).Distinct()];
        foreach (var error in errors)
            Toasts.Show(error, ToastMessageType.Error);
        if (started > 0)
            Toasts.Show(Translate.DoTranslate("raidList.executed_raids", "INT", started.ToString(System.Globalization.CultureInfo.InvariantCulture)), ToastMessageType.Success);
        else if (answered.Exists(static list => list.Targets is { Count: > 0 }))
            Toasts.Show(WhyNoneLeft([.. answered.SelectMany(static list => list.Targets ?? []).Select(static target => target.Error.DecodeBrowserHtmlString()).Distinct()]), ToastMessageType.Warning);
        else if (errors.Length == 0)
            Toasts.Warning("raids_allOff");
    }
    // Several reasons have a popup of their own, which the marked list opens.
    private static string WhyNoneLeft(string[] reasons) =>
        reasons is [{ Length: > 0 } reason] ? $"{Translate.DoTranslate("raids_noneLeft")} {reason}" : Translate.DoTranslate("raids_noneLeft");
}
