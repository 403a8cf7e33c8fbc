/*
 * Shows the orders that gold would finish at once, what that costs and what would be left, and
 * sends the player's confirmation. Init takes a server answer with its one-time token and rebuilds
 * the rows, the price and the button from it. While the window is enabled, FollowTheOrders runs
 * repeatedly and compares the end times with the clock: it hides the window once everything has
 * ended, or fetches a new offer through AskAnew, which leads back into Init. CompleteImmediately
 * sends the token and then refreshes the village, smithy, academy and wallet whatever the outcome.
 * OnVillageChange ties the window to the village it was opened for.
 */
using DODezade.MainUI.UpgradeQueue;
using DODezade.Scripts.DataManagementHelpers;
using DODezade.UIComponents.Windows;
using DODezade.VillageView;
using RestAPI.Model;
using Velmora.Game.Backend;
using Velmora.Screens.Windows;

namespace DODezade.UIComponents.Popups.ConstructImmediately;

/// <summary>Shows what gold would finish now, and what that costs; the price comes from the server.</summary>
public class ConstructImmediatelyController : DetailWindowController
{
    /// <summary>
    /// Belongs to the price shown: Init replaces both together, so the confirmation goes out with
    /// the token of the latest offer.
    /// </summary>
    private string? constructImmediatelyOneTimeToken;
    private OwnVillage? ownVillage;
    private Smithy? smithy;
    private Academy? academy;
    private Action? closePopupCallback;
    /// <summary>
    /// True from the start of AskAnew until its new offer is in place, so that the repeated check
    /// does not send a second question meanwhile.
    /// </summary>
    private bool isAsking;

    [ObservableValue] public ObservableList<BuildingInProgress> constructionEvents { get; private set => Set(ref field, value); } = [];

    [ObservableValue] public ObservableList<BuildingInProgress> demolitionEvents { get; private set => Set(ref field, value); } = [];

    [ObservableValue] public ObservableList<BuildingExtensions> buildingExtensionEvents { get; private set => Set(ref field, value); } = [];

    [ObservableValue] public ObservableList<AcademyResearchInProgress> academyResearchEvents { get; private set => Set(ref field, value); } = [];

    [ObservableValue] public ObservableList<UpgradeResearchInProgress> upgradeResearchEvents { get; private set => Set(ref field, value); } = [];

    [ObservableValue] public Wallet? wallet { get; private set => Set(ref field, value); }

    /// <summary>The price.</summary>
    [ObservableValue] public int goldAmount { get; private set => Set(ref field, value); }

    /// <summary>What the player has afterwards; below zero he can't pay it.</summary>
    [ObservableValue] public int goldLeft { get; private set => Set(ref field, value); }

    [ObservableValue] public bool redeemButtonDisabled { get; private set => Set(ref field, value); }

    public virtual void Init(ConstructImmediatelyResponseBodyData? responseBodyData, string? oneTimeToken, Action closeCallback)
    {
        // Both checks come before any assignment, so a refused answer leaves the previous offer on
        // display untouched. An empty token is refused like a missing one, because
        // CompleteImmediately passes it on without looking.
        if (responseBodyData is null)
            throw new ArgumentNullException(nameof(responseBodyData), "Please assign responseBodyData to ConstructImmediatelyController");
        if (string.IsNullOrEmpty(oneTimeToken))
            throw new ArgumentNullException(nameof(oneTimeToken), "oneTimeToken shouldn't be empty or null in ConstructImmediatelyController");

        (constructionEvents, demolitionEvents, buildingExtensionEvents, academyResearchEvents, upgradeResearchEvents) = ([], [], [], [], []);
        (goldAmount, wallet) = (responseBodyData.Gold, OwnPlayer.Get().wallet);
        // The price is already set here, so ShowRest subtracts the new one and not that of the
        // former offer.
        ObserveWholeOnly(wallet, ShowRest);
        (constructImmediatelyOneTimeToken, closePopupCallback) = (oneTimeToken, closeCallback);
        // Has to come before the rows are filled, since FillBuildings reads the tribe from
        // ownVillage to choose the sprite.
        StageServiceProvider.Get<IVillageChangeService>().CallWithNewVillageData(OnVillageChange);

        FillBuildings(constructionEvents, responseBodyData.ConstructionInProgress);
        FillBuildings(demolitionEvents, responseBodyData.DemolishingInProgress);
        buildingExtensionEvents.SyncWith(
            responseBodyData.BuildingExtensions ?? [],
            static (row, work) => row.name == work.Name && row.endTimestamp == work.EndTimestamp,
            static work => new() { name = work.Name, level = work.Level, endTimestamp = work.EndTimestamp });
        academyResearchEvents.SyncWith(
            responseBodyData.AcademyResearchInProgress ?? [],
            static (row, work) => row.troopId == work.TroopId && row.endTimestamp == work.EndTimestamp,
            static work => new() { troopTranslateKey = TroopInfo.GetTranslateKey(work.TroopId, 0), troopId = work.TroopId, endTimestamp = work.EndTimestamp });
        upgradeResearchEvents.SyncWith(
            responseBodyData.UpgradeResearchInProgress ?? [],
            static (row, work) => row.endTimestamp == work.EndTimestamp,
            static work => new() { troopTranslateKey = TroopInfo.GetTranslateKey(work.TroopId, 0), troopId = work.TroopId, level = work.Level, endTimestamp = work.EndTimestamp });
        // Disabled only when nothing at all can be finished: no construction or demolition has
        // canBeCompleted, and the other three lists are empty. With one construction that can't be
        // completed and one academy research, the sum is 1 and the button stays enabled.
        redeemButtonDisabled = !constructionEvents.Concat(demolitionEvents).Any(static work => work.canBeCompleted)
            && buildingExtensionEvents.Count + academyResearchEvents.Count + upgradeResearchEvents.Count == 0;
    }

    [UICallable]
    public virtual async Promise CompleteImmediately()
    {
        // Remembers which opening of the window this call belongs to, so that an answer arriving
        // late neither refreshes nor closes a later one.
        var begun = Begun;
        try
        {
            await StageServiceProvider.Get<IRestApiService>().PremiumApi.ConstructImmediatelyConfirmAction(
                constructImmediatelyOneTimeToken!, new(ConstructImmediatelyRequestBody.ActionEnum.PremiumFeature));
        }
        catch
        {
            // Perhaps nothing is left to finish.
            if (IsStill(begun))
                AskAnew().Catch(Forgiven.Failure).Done();
            // Passing the error on also skips the closing step below, so a refused order leaves
            // the window to AskAnew, which runs without being awaited.
            throw;
        }
        finally
        {
            // After a refusal too: something was finished meanwhile, or the gold went elsewhere.
            ownVillage?.Update((int)OwnVillage.Query.FinishedImmediately);
            // People have moved in, and tasks may be done.
            ownVillage?.Update((int)OwnVillage.Query.All);
            ownVillage?.Update((int)OwnVillage.Query.NotCollectedTasks);
            smithy?.Update((int)Smithy.Query.All);
            academy?.Update((int)Academy.Query.All);
            OwnPlayer.Get(forceRefresh: true, OwnPlayer.Query.OnlyWallet);
        }

        // Reached only after success. The callback is the one given to Init, which AskAnew hands
        // on with each new offer.
        if (IsStill(begun))
            closePopupCallback?.Invoke();
    }

    protected override void OnEnabled()
    {
        // A reopened window starts without a village, so OnVillageChange accepts whichever comes
        // first instead of hiding. The flag is cleared too, because AskAnew leaves it set when it
        // ends early.
        base.OnEnabled();
        (isAsking, ownVillage) = (false, null);
        RepeatedCallHelper.RepeatedCalling(FollowTheOrders, 1, Node);
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        RepeatedCallHelper.StopRepeatedCalling(FollowTheOrders);
    }

    /// <summary>What ends while the player thinks about it costs no gold any more.</summary>
    private void FollowTheOrders()
    {
        // With no orders the only end is int.MaxValue, so neither branch below applies and the
        // window stays as it is.
        var ends = constructionEvents.Concat(demolitionEvents).Select(static work => work.endTimestamp)
            .Concat(buildingExtensionEvents.Select(static work => work.endTimestamp))
            .Concat(academyResearchEvents.Select(static work => work.endTimestamp))
            .Concat(upgradeResearchEvents.Select(static work => work.endTimestamp))
            .DefaultIfEmpty(int.MaxValue).ToList();
        var now = GameHelper.GetTimestamp();
        // At time 100, ends of 90 and 100 hide the window, as the latest has passed. Ends of 90
        // and 150 ask for a new offer. Ends of 100 and 150 do nothing until a later call, because
        // the second test is strict.
        if (ends.Max() <= now)
            Hide();
        else if (ends.Min() < now && !isAsking)
            AskAnew().Done();
    }

    /// <summary>One of several orders has ended: the others may cost less.</summary>
    private async Promise AskAnew()
    {
        isAsking = true;
        var (offer, code) = await ImmediateConstruction.Ask();
        // The player may have closed the window during the wait; filling it then would bring back
        // observers and rows for nothing on display.
        if (!IsRunning)
            return;
        if (ImmediateConstruction.IsEmpty(offer))
        {
            Hide();
            return;
        }

        // Runs the whole setup again with the new price and token, keeping the callback of the
        // first opening. Only afterwards may the repeated check ask again, as the ended order is
        // then out of the lists it reads.
        Init(offer, code, closePopupCallback!);
        isAsking = false;
    }

    /// <summary>
    /// A missing wallet counts as 0 gold. With 30 gold and a price of 50 the result is -20, which
    /// is left negative on purpose for the display.
    /// </summary>
    private void ShowRest() => goldLeft = (wallet?.goldAmount ?? 0) - goldAmount;

    private void OnVillageChange(OwnVillage village)
    {
        // The server would finish what is under way there, and not what the player reads here.
        if (ownVillage is { } former && former.id != village.id)
        {
            Hide();
            return;
        }

        // The same village may arrive as a new object, so all three references are renewed for the
        // updates that follow a confirmation.
        ownVillage = village;
        smithy = Smithy.GetFromOwnVillageSmithy(village.id);
        academy = Academy.GetFromOwnVillageAcademy(village.id);
    }

    /// <summary>
    /// Turns the server's orders into rows; a missing list counts as empty. Type and end time
    /// together identify an order. The last lambda can't be static because it reads ownVillage, and
    /// tribe 0 is used while no village is known.
    /// </summary>
    private void FillBuildings(ObservableList<BuildingInProgress> rows, List<RestAPI.Model.BuildingInProgress>? works) => rows.SyncWith(
        works ?? [],
        static (row, work) => row.buildingTypeId == work.BuildingTypeId && row.endTimestamp == work.EndTimestamp,
        work => new()
        {
            buildingSpriteIndex = BuildingInfo.GetSpriteIndex(ownVillage?.tribeId ?? 0, work.BuildingTypeId, 0),
            buildingTypeId = work.BuildingTypeId,
            level = work.Level,
            canBeCompleted = work.CanBeCompleted,
            endTimestamp = work.EndTimestamp,
        });

    [WindowSample(DetailWindows.ConstructImmediatelyPopup)]
    private static void ShowSample() => BuildingWindowSamples.WithOrders(static () => ImmediateConstruction.Offer().Done()).Done();
}
