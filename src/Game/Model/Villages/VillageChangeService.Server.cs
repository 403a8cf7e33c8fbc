using DODezade.Generated.GraphQL;
using RADadedudev.GraphQL;

namespace DODezade.Services;

// Somebody else may play for the same player, on another device or as his sitter, and lead the server to another village. This screen
// stays where it is, and so do its orders: the server is brought back for them.
public sealed partial class VillageChangeService
{
    /// <summary>Longer than the main screen ever waits before it asks for the player again. After that the device has slept.</summary>
    private const int SecondsKnown = 90;

    private GraphQLFetchableList<OwnVillage>? villages;

    /// <summary>The server was elsewhere once, so it may be at any time.</summary>
    private bool isShared;

    /// <summary>The player was away from this window, perhaps at another one of his.</summary>
    private bool wasAway;

    /// <summary>The server's way back to the village on the screen.</summary>
    private Promise? way;

    private bool IsServerElsewhere => player!.villageIdAtServer != player.currentVillageId;

    private bool IsNewsOld => GameHelper.GetTimestamp() - player!.GraphQlObjectInfos.GetLastUpdateTime((int)OwnPlayer.Query.CurrentVillage) > SecondsKnown;

    protected override void OnDestroyed() => InputState.Returned -= ComeBack;

    private void FollowServer()
    {
        villages?.StopObserving(LeaveLostVillage);
        (isShared, wasAway, way) = (false, false, null);
        villages = OwnVillage.CollectionGetNoFetchFromOwnPlayerVillages();
        villages.ObserveWhole(LeaveLostVillage, instantlyCallWhenFilled: false, deepObserve: false);
        player!.StopObserving(nameof(OwnPlayer.villageIdAtServer), ServerMoved);
        player.ObservePropertyByName(nameof(OwnPlayer.villageIdAtServer), ServerMoved);
        Commands.VillageOrders.BringServerBack = BringServerBack;
        InputState.Returned -= ComeBack;
        InputState.Returned += ComeBack;
    }

    private void ServerMoved()
    {
        LeaveLostVillage();
        if (IsChanging || !IsServerElsewhere)
            return;
        // It also moves when the village on the screen is taken from the player, and the list may be from before.
        OwnVillage.PromiseCollectionGetFromOwnPlayerVillages(OwnVillage.Query.Name).Then(_ =>
        {
            LeaveLostVillage();
            isShared |= IsServerElsewhere;
        }).Catch(static _ => { });
    }

    private void LeaveLostVillage()
    {
        // The server leaves a hole for a village that it can't tell of.
        if (IsChanging || !IsServerElsewhere || villages!.Any(village => village is null || village.id == player!.currentVillageId))
            return;
        var left = currentVillage;
        player!.currentVillageId = player.villageIdAtServer;
        if (left is not null)
            LeftUnasked?.Invoke(left);
    }

    private void ComeBack()
    {
        wasAway = true;
        // What he does next need not wait then.
        if (!Commands.VillageOrders.ReachTheirVillage)
            BringServerBack()?.Catch(static _ => { });
    }

    private Promise? BringServerBack()
    {
        if (way is { IsPending: true })
            return way;
        return isShared || wasAway || IsServerElsewhere || IsNewsOld ? way = GoBack() : null;
    }

    private async Promise GoBack()
    {
        try
        {
            // Whoever turns to another window and back meanwhile gets an answer from before.
            do
            {
                wasAway = false;
                await OwnPlayer.PromiseGet(OwnPlayer.Query.CurrentVillage);
            }
            while (wasAway);
        }
        catch
        {
            wasAway = true;
            throw;
        }

        if (!IsServerElsewhere)
            return;
        var shown = player!.currentVillageId;
        await Commands.VillageApi.VillageChangeCurrent(new(shown));
        (isShared, player.villageIdAtServer) = (true, shown);
    }
}
