using DODezade.Generated.GraphQL;
using RADadedudev.GraphQL;
using RestAPI.Client;
using Velmora.Game.Backend.Rest;

namespace DODezade.Services;

public sealed class VillageChangeService : Component, IVillageChangeService
{
    private const float PauseBetweenQuestions = 5;

    private OwnPlayer? player;
    private OwnVillage? currentVillage;

    /// <summary>The player is on his way to another village, or nobody knows whether he is there.</summary>
    private bool isAsked;

    public event IVillageChangeService.OnConnectedDelegate? OnVillageChange;

    public event IVillageChangeService.OnConnectedDelegate? LeftUnasked;

    public bool IsChanging => Commands.VillageOrders.AreHeld;

    private static IRestApiService Commands => StageServiceProvider.Get<IRestApiService>();

    private bool isLoaded => currentVillage?.isKnown == true;

    public void InitAfterLogin()
    {
        player?.StopObserving(nameof(OwnPlayer.currentVillageId), CurrentVillageChanged);
        (player, currentVillage) = (OwnPlayer.Get(), null);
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
        var orders = Commands.VillageOrders;
        await orders.Hold();
        isAsked = true;
        try
        {
            var answer = await Commands.VillageApi.VillageChangeCurrent(new(villageId));
            var arrival = OwnPlayer.PromiseGet(OwnPlayer.Query.CurrentVillage);
            // The player still names the village that is being left.
            OwnVillage.Get(forceRefresh: true, villageId);
            // The server is there in any case, and takes all orders for the new village.
            await arrival.Catch(_ => OwnPlayer.Get().currentVillageId = villageId);
            Arrive(orders);
            return answer;
        }
        catch
        {
            // It may have been carried out all the same.
            FindOut(orders).Done();
            throw;
        }
    }

    public Delegate[]? GetCallbackList() => OnVillageChange?.GetInvocationList();

    /// <summary>No orders until the server has said where it would carry them out.</summary>
    private async Promise FindOut(VillageOrders orders)
    {
        while (!IsDestroyed)
        {
            try
            {
                await OwnPlayer.PromiseGet(OwnPlayer.Query.CurrentVillage);
                Arrive(orders);
                return;
            }
            catch (GraphQLException)
            {
                await PromiseHelper.Delay(PauseBetweenQuestions);
            }
        }
    }

    private void Arrive(VillageOrders orders)
    {
        isAsked = false;
        orders.LetGo();
    }

    private void CurrentVillageChanged()
    {
        var left = currentVillage;
        left?.StopObserveOnce(OwnVillage.Query.All, VillageLoaded);
        currentVillage = OwnVillage.Get(player!.currentVillageId);
        currentVillage.ObserveOnce(OwnVillage.Query.All, VillageLoaded, onlyReactOnServerData: false);
        if (left is not null && left != currentVillage && !isAsked)
            LeftUnasked?.Invoke(left);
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
