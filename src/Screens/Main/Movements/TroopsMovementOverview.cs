using DODezade.Interfaces;
using DODezade.MainUI;
using Velmora.Framework;
using Velmora.Game.Backend;
using static DODezade.UIComponents.Windows.RallyPoint.TroopsOverview.RallyPointTroopsOverviewItem;

namespace DODezade.Utilities;

/// <summary>
/// What moves to and from the current village, by kind, the next arrival first. There is one, made when it is first needed
/// after a login. Every five seconds it hears how many troops are where, and, while somebody attacks, when the first of them
/// arrives; only when that is something else, just after the next arrival, and when an attack comes near, it asks who arrives when.
/// </summary>
public class TroopsMovementOverview : ObservableModel, IBackendUpdateable, ITimedUpdater
{
    private const int RefreshSeconds = 5;

    /// <summary>In case two changes made up for each other.</summary>
    private const int MostSeconds = 300;

    private static readonly (Category Category, MovingTroopsType[] Types)[] Kinds =
    [
        (Category.IncomingAttacksAndRaids, [MovingTroopsType.INCOMING_ATTACK]),
        (Category.IncomingReinforcement, [MovingTroopsType.INCOMING_REINFORCEMENT]),
        (Category.ReturningTroops, [MovingTroopsType.INCOMING_RETURNING]),
        (Category.OutgoingAttacksAndRaids, [MovingTroopsType.OUTGOING_ATTACK]),
        (Category.OutgoingReinforcements, [MovingTroopsType.OUTGOING_REINFORCEMENT, MovingTroopsType.FORWARDED]),
    ];

    private static TroopsMovementOverview? instance;

    /// <summary>Counts the refreshes: the answers of an older one are late.</summary>
    private readonly LastOnly questions = new();

    private string known = "";

    private OwnVillage? watched;

    /// <summary>On that village. An earlier one can come without any more troops than before: nobody sees how many attack him.</summary>
    private MovingTroopConnection? nextAttack;

    private bool followsAttacks;

    /// <summary>How many troops were where when the movements were asked for last.</summary>
    private string counted = "";

    private int? attackAt;

    private bool isAsking;

    static TroopsMovementOverview() => ProcessState.OnReset(ResetInstance);

    [ObservableValue] public TroopsOverview? troopsOverview { get; private set => Set(ref field, value); }

    [ObservableValue] public bool anyMovement { get; private set => Set(ref field, value); }

    /// <summary>Server time of the next arrival; 0 when nothing moves.</summary>
    [ObservableValue] public int nextMovement { get; private set => Set(ref field, value); }

    [ObservableValue] public ObservableList<MovementInfo> movementInfos { get; } = [];

    /// <summary>An attack on the village, whatever else comes earlier; without one, the next arrival.</summary>
    [ObservableValue] public MovementInfo? mostUrgent { get; private set => Set(ref field, value); }

    /// <summary>By the real clock. What was asked for since then knows of the same changes.</summary>
    public double AskedAt { get; private set; }

    /// <summary>Counts up when somebody has arrived, left or turned round: for lists of troops, which are old then.</summary>
    [ObservableValue] public int changes { get; private set => Set(ref field, value); }

    public static TroopsMovementOverview Get()
    {
        if (instance is null)
        {
            instance = new();
            instance.Init();
        }

        return instance;
    }

    public static void ResetInstance() => instance = null;

    public void Init()
    {
        StageServiceProvider.Get<IVillageChangeService>().CallWithNewVillageData(VillageChanged);
        StageServiceProvider.Get<ISceneService>().LoggedOut += LoggedOut;
    }

    public void Update(int query) => Refresh();

    public int GetRequiredUpdateTime()
    {
        var next = GameHelper.GetTimestamp() + MostSeconds;
        if (nextMovement != 0)
            next = Math.Min(next, nextMovement);
        // The warning of an attack begins in time.
        return mostUrgent?.closeFrom is { } close ? Math.Min(next, close) : next;
    }

    private void VillageChanged(OwnVillage village)
    {
        if (instance != this)
            return;
        if (watched != village)
        {
            var polling = GraphQLDataPollingManagerForLocalPolling.Instance;
            if (watched is not null)
                polling.RemoveFromPolling(watched, RefreshSeconds, (int)OwnVillage.Query.TroopOverview);
            FollowAttacks(false);
            StopWatching();
            (watched, nextAttack) = (village, MovingTroopConnection.GetNoFetchFromOwnVillageTroopsMoving(
                village.id, movingFirst: 1, movingFilter: FilterOf(Kinds[0].Types), movingSortOrder: MovingTroopsSortOrder.earliestArrivingFirst, query: MovingTroopConnection.Query.OnlyTime));
            polling.AddToPolling(village, RefreshSeconds, (int)OwnVillage.Query.TroopOverview);
            village.ObserveWhole(Count, instantlyCallWhenFilled: false, deepObserve: false);
            nextAttack.ObserveWhole(Count, instantlyCallWhenFilled: false, deepObserve: false);
        }
        Refresh();
    }

    private void FollowAttacks(bool isAttacked)
    {
        if (followsAttacks == isAttacked)
            return;
        followsAttacks = isAttacked;
        var polling = GraphQLDataPollingManagerForLocalPolling.Instance;
        if (isAttacked)
            polling.AddToPolling(nextAttack!, RefreshSeconds, (int)MovingTroopConnection.Query.OnlyTime);
        else
            polling.RemoveFromPolling(nextAttack!, RefreshSeconds, (int)MovingTroopConnection.Query.OnlyTime);
    }

    private void StopWatching()
    {
        watched?.StopObserving(Count);
        nextAttack?.StopObserving(Count);
    }

    private void Count()
    {
        if (!isAsking && watched?.troopOverview is { } powers && (Describe(powers) != counted || FirstArrival(nextAttack!) != attackAt))
            Refresh();
    }

    private void LoggedOut()
    {
        StageServiceProvider.Get<ISceneService>().LoggedOut -= LoggedOut;
        StopWatching();
        ResetInstance();
    }

    private void Refresh()
    {
        if (instance != this || OwnVillage.GetCurrent() is not { } village)
            return;
        var question = questions.Begin();
        isAsking = true;
        AskedAt = Clock.RealTime;
        // Whoever has come home has brought loot.
        var powers = OwnVillage.PromiseGet(village.id, OwnVillage.Query.TroopOverviewAndResources);
        var first = Kinds.Select(kind => MovingTroopConnection.PromiseGetFromOwnVillageTroopsMoving(
            village.id, movingFirst: 1, movingFilter: FilterOf(kind.Types), movingSortOrder: MovingTroopsSortOrder.earliestArrivingFirst, query: MovingTroopConnection.Query.OnlyTime)).ToArray();
        // The larger answer is read last: counted without it, the troops would seem to have changed once more.
        var arrivals = Promise<MovingTroopConnection>.All(first);
        Promise.All(powers, arrivals).Then(() => arrivals).Then(found =>
        {
            if (question.IsLast && instance == this)
                Show(village, found);
        }).Finally(() =>
        {
            if (!question.IsLast)
                return;
            isAsking = false;
            // After a failure too, or the box would stand still until the player changes the village.
            if (instance == this)
                StageServiceProvider.Get<IServerObjectUpdatingService>().Register(this, this, 0);
        }).Catch(static exception =>
        {
            // Nobody asked for it, and the next try is near; a lost connection is told elsewhere.
            LogsHelper.LogWarning($"The movements of troops were not refreshed: {exception.Message}", nameof(TroopsMovementOverview));
        }).Done();
    }

    private void Show(OwnVillage village, IReadOnlyList<MovingTroopConnection> found)
    {
        troopsOverview = village.troopOverview;
        if (troopsOverview is not { } powers)
            return;
        (counted, attackAt) = (Describe(powers), FirstArrival(found[0]));
        FollowAttacks(attackAt is not null);
        var infos = Kinds.Select((kind, index) => new MovementInfo(FirstArrival(found[index]), kind.Category, powers));
        movementInfos.StopNotifying();
        movementInfos.Clear();
        movementInfos.AddRange(infos.OrderBy(static info => info.firstArriving ?? int.MaxValue));
        movementInfos.ResumeNotifying();
        mostUrgent = movementInfos.Find(static info => info is { type: Category.IncomingAttacksAndRaids, firstArriving: > 0 }) ?? movementInfos[0];
        nextMovement = movementInfos[0].firstArriving ?? 0;
        anyMovement = Moves(powers);
        var now = string.Join(' ', movementInfos.Select(static info => $"{info.type}{info.amount}@{info.firstArriving}"))
            + $" {powers.ownTroopsPower?.amount} {powers.foreignTroopsPower?.amount} {powers.standingOutOfTownPower?.amount}";
        if (now == known)
            return;
        known = now;
        changes++;
    }

    private static MovingTroopsFilter FilterOf(MovingTroopsType[] types) => new() { types = [.. types] };

    private static string Describe(TroopsOverview powers)
    {
        TroopsPower?[] all = [.. Moving(powers), powers.forwardedTroopsPower, powers.ownTroopsPower, powers.foreignTroopsPower, powers.standingOutOfTownPower];
        return string.Join(' ', all.Select(static power => $"{power?.attack}/{power?.defence}/{power?.amount}"));
    }

    private static TroopsPower?[] Moving(TroopsOverview powers) =>
    [
        powers.returningPower, powers.incomingReinforcementsPower, powers.outgoingReinforcementsPower, powers.outgoingAttacksRaidsPower, powers.incomingAttacksRaidsPower,
    ];

    private static int? FirstArrival(MovingTroopConnection connection) => connection.edges?.FirstOrDefault()?.node?.troopEvent?.arrivalTime;

    private static bool Moves(TroopsOverview powers)
    {
        var forwarded = BootstrapData.Get().serverSupportedFeatures?.forwardingTroops == true ? powers.forwardedTroopsPower : null;
        TroopsPower?[] all = [.. Moving(powers), forwarded];
        return all.Sum(static power => power is null ? 0L : (long)power.attack + power.defence + power.amount) > 0;
    }
}

public class InjectableTroopsMovementOverview : InjectableViewModel
{
    [ObservableValue, InjectableValue(hasToBeSet = false)]
    public TroopsMovementOverview? troopsMovementOverview { get; set => SetObject(ref field, value); }
}
