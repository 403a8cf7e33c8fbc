/*
 * Moves the player to another village on the server and on the screen, and tells subscribers once
 * its data is there. VillageChangeCurrent holds back orders, asks the server and then sets
 * currentVillageId. That property is observed, so setting it leads to CurrentVillageChanged, which
 * waits for the village, and from there to VillageLoaded, which calls the subscribers.
 * InitAfterLogin has to run first, since it sets the player that the other steps use.
 */
using DODezade.Generated.GraphQL;
using RADadedudev.GraphQL;
using RestAPI.Client;
using Velmora.Game.Backend.Rest;

namespace DODezade.Services;

public sealed partial class VillageChangeService : Component, IVillageChangeService
{
    private const float PauseBetweenQuestions = 5;

    private OwnPlayer? player;
    private OwnVillage? currentVillage;

    public event IVillageChangeService.OnConnectedDelegate? OnVillageChange;

    public event IVillageChangeService.OnConnectedDelegate? LeftUnasked;

    public bool IsChanging => Commands.VillageOrders.AreHeld;

    private static IRestApiService Commands => StageServiceProvider.Get<IRestApiService>();

    private bool isLoaded => currentVillage?.isKnown == true;

    public void InitAfterLogin()
    {
        // Done while player is still the previous one, so that a second login doesn't leave two
        // subscriptions.
        player?.StopObserving(nameof(OwnPlayer.currentVillageId), CurrentVillageChanged);
        (player, currentVillage) = (OwnPlayer.Get(), null);
        // Whoever was logged in before was somewhere else.
        if (player.villageIdAtServer != 0)
            player.currentVillageId = player.villageIdAtServer;
        // Observed only after the id is set above, so the start is handled once, by the direct
        // call below.
        player.ObservePropertyByName(nameof(OwnPlayer.currentVillageId), CurrentVillageChanged);
        if (player.currentVillageId != 0)
            CurrentVillageChanged();
        FollowServer();
    }

    public void CallWithNewVillageData(IVillageChangeService.OnConnectedDelegate callback)
    {
        // A callback is subscribed once, however often it is passed in, but with the village
        // loaded it is called each time.
        if (GetCallbackList()?.Contains(callback) != true)
            OnVillageChange += callback;
        if (isLoaded)
            callback(currentVillage!);
    }

    public async Promise<ApiResponse<object>> VillageChangeCurrent(int villageId)
    {
        var orders = Commands.VillageOrders;
        // While orders are held IsChanging is true, and ServerMoved doesn't take our own move for
        // somebody else's.
        await orders.Hold();
        try
        {
            var answer = await Commands.VillageApi.VillageChangeCurrent(new(villageId));
            var arrival = OwnPlayer.PromiseGet(OwnPlayer.Query.CurrentVillage);
            // The player still names the village that is being left.
            OwnVillage.Get(forceRefresh: true, villageId);
            // The server is there in any case, and takes all orders for the new village.
            await arrival.Catch(_ => OwnPlayer.Get().villageIdAtServer = villageId);
            // Set before the orders are let go, so that they find the new village on the screen.
            OwnPlayer.Get().currentVillageId = villageId;
            orders.LetGo();
            return answer;
        }
        catch
        {
            // It may have been carried out all the same.
            FindOut(villageId, orders).Done();
            throw;
        }
    }

    public Delegate[]? GetCallbackList() => OnVillageChange?.GetInvocationList();

    /// <summary>No orders until the server has said where it would carry them out.</summary>
    private async Promise FindOut(int villageId, VillageOrders orders)
    {
        // Asks again after a GraphQLException, with a pause, until an answer comes or this
        // component is destroyed. The orders stay held meanwhile, though the caller already has
        // its exception.
        while (!IsDestroyed)
        {
            try
            {
                await OwnPlayer.PromiseGet(OwnPlayer.Query.CurrentVillage);
                if (player!.villageIdAtServer == villageId)
                    player.currentVillageId = villageId;
                orders.LetGo();
                // Has to follow LetGo, because it returns at once while orders are held.
                ServerMoved();
                return;
            }
            catch (GraphQLException)
            {
                await PromiseHelper.Delay(PauseBetweenQuestions);
            }
        }
    }

    private void CurrentVillageChanged()
    {
        // Drops the wait for the previous village, whose late answer would otherwise call the
        // subscribers too early.
        currentVillage?.StopObserveOnce(OwnVillage.Query.All, VillageLoaded);
        // Whoever has lost his last one sees it as it was.
        if (player!.currentVillageId == 0)
            return;
        currentVillage = OwnVillage.Get(player.currentVillageId);
        currentVillage.ObserveOnce(OwnVillage.Query.All, VillageLoaded, onlyReactOnServerData: false);
    }

    private void VillageLoaded()
    {
        // The invocation list is a snapshot, so subscribers can be removed during the loop.
        // Destroyed components are dropped, while inactive ones are passed over but stay
        // subscribed for the next change.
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
        // A callback that throws must not keep the ones after it from being told.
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
