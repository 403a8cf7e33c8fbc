using DODezade.Generated.GraphQL;
using RestAPI.Client;

namespace DODezade.Services;

public sealed class VillageChangeService : Component, IVillageChangeService
{
    private OwnPlayer? player;
    private OwnVillage? currentVillage;

    public event IVillageChangeService.OnConnectedDelegate? OnVillageChange;

    public bool IsChanging { get; private set; }

    private bool isLoaded => currentVillage?.GraphQlObjectInfos.GetLastUpdateTime((int)OwnVillage.Query.All) > 0;

    public void InitAfterLogin()
    {
        IsChanging = false;
        player?.StopObserving(nameof(OwnPlayer.currentVillageId), CurrentVillageChanged);
        player = OwnPlayer.Get();
        player.ObservePropertyByName(nameof(OwnPlayer.currentVillageId), CurrentVillageChanged);
        if (player.currentVillageId != 0)
            CurrentVillageChanged();
    }

    public void CallWithNewVillageData(IVillageChangeService.OnConnectedDelegate callback)
    {
        if (GetCallbackList()?.Contains(callback) != true)
            OnVillageChange += callback;
        if (isLoaded)
            callback(currentVillage!);
    }

    public async Promise<ApiResponse<object>> VillageChangeCurrent(int villageId)
    {
        IsChanging = true;
        try
        {
            var answer = await StageServiceProvider.Get<IRestApiService>().VillageApi.VillageChangeCurrent(new(villageId));
            var arrival = OwnPlayer.PromiseGet(OwnPlayer.Query.CurrentVillage);
            // The player still names the village that is being left.
            OwnVillage.Get(forceRefresh: true, villageId);
            // The server is there in any case, and takes all orders for the new village.
            await arrival.Catch(_ => OwnPlayer.Get().currentVillageId = villageId);
            return answer;
        }
        finally
        {
            IsChanging = false;
        }
    }

    public Delegate[]? GetCallbackList() => OnVillageChange?.GetInvocationList();

    private void CurrentVillageChanged()
    {
        currentVillage?.StopObserveOnce(OwnVillage.Query.All, VillageLoaded);
        currentVillage = OwnVillage.Get(player!.currentVillageId);
        currentVillage.ObserveOnce(OwnVillage.Query.All, VillageLoaded, onlyReactOnServerData: false);
    }

    private void VillageLoaded()
    {
        foreach (var callback in GetCallbackList() ?? [])
        {
            var call = (IVillageChangeService.OnConnectedDelegate)callback;
            if (call.Target is not Component component)
                Tell(call);
            else if (component.IsDestroyed)
                OnVillageChange -= call;
            else if (component.Node.Active)
                Tell(call);
        }
    }

    private void Tell(IVillageChangeService.OnConnectedDelegate callback)
    {
        try
        {
            callback(currentVillage!);
        }
        catch (Exception exception)
        {
            LogsHelper.LogException(exception);
        }
    }
}
