/*
 * Runs the test menu: it shows facts about the player, refreshes cached data, counts observers and
 * sends commands to the server. Every command passes through CallDebugFunction, which checks that
 * it is allowed, waits for the answer, refreshes the part of the data that the command named and
 * shows the answer as a toast. Commands with a value first open an input popup and take the same
 * path once it is confirmed.
 */
using DODezade.Interfaces;
using DODezade.UIComponents.Windows;
using DODezade.Utilities;
using RADadedudev.GraphQL;

namespace DODezade.Scripts.UIComponents.Popups.Debug;

/// <summary>
/// For whoever tests the game against a test world: full stores, finished orders, troops, gold. What it says is English and for
/// testers alone. The commands themselves stand in the other half.
/// </summary>
public partial class DebugMenuPopupController : DetailWindowController
{
    public enum Tab
    {
        Tab1 = 0,
        Tab2 = 1,
        Tab3 = 2,
    }

    /// <summary>
    /// Which data is out of date after a command; Do turns each value into its requests.
    /// </summary>
    private enum Refresh
    {
        Player,
        Village,
        Hero,
        Basic,
    }

    /// <summary>Nobody else may send such commands, or even see the menu.</summary>
    public static bool IsAllowed => StageServiceProvider.Get<IBuildSettingsService>() is { IsTestEnvironment: true } or { BuildSettings.isDevelopBuild: true };

    [ObservableValue] public Tab tab { get; set => Set(ref field, value); }

    [UICallable]
    public void SetTab(Tab page) => tab = page;

    [UICallable]
    public void CurrentSitterPermissions()
    {
        var (player, rights) = (OwnPlayer.Get(), OwnPlayer.Get().permissions);
        // Each right brings its own comma in front, so the text reads like "isSitter: True ,
        // SendRaids: False" and goes on in the order of the list.
        Say($"isSitter: {player.isSitter} " + string.Concat(
            new[]
            {
                OwnPlayer.PermissionMask.SendRaids, OwnPlayer.PermissionMask.SendReinforcement, OwnPlayer.PermissionMask.SendResources,
                OwnPlayer.PermissionMask.BuySpendGold, OwnPlayer.PermissionMask.ReadWriteMessages, OwnPlayer.PermissionMask.DeleteReportsMessages,
                OwnPlayer.PermissionMask.DonateResources,
            }.Select(right => $", {right}: {rights.HasFlag(right)}")));
    }

    [UICallable]
    public void CurrentPlayerInfo()
    {
        var player = OwnPlayer.Get();
        // Parts of the player may be missing; comparing with true makes such a null read as False
        // instead of leaving a gap.
        Say($"messagesBan: {player.messagesBan?.isActive == true} , isLocked: {player.isLocked} , isInVacationMode: {player.isInVacationMode} "
            + $", goldClub: {player.goldFeatures?.goldClub == true} , velmoraPlus: {player.goldFeatures?.velmoraPlus?.isActive == true} "
            + $", hasRightToSentInvitation: {player.hasRightToSentInvitation} ");
    }

    /// <summary>Asks anew for everything that the client holds.</summary>
    [UICallable]
    public void RefreshALot()
    {
        Say("Refresh a lot triggered");
        // The list is a copy, so that the loop doesn't depend on the cache staying unchanged while
        // the updates run.
        foreach (var serverObject in CacheService.Cache.Values.OfType<GraphQLFetchable>().ToList())
        {
            // One object that fails is logged and the rest still get their turn. Only running out
            // of memory ends the loop.
            try
            {
                serverObject.Update(0);
            }
            catch (Exception exception) when (exception is not OutOfMemoryException)
            {
                LogsHelper.LogError($"Error in Update:\n {exception}", nameof(serverObject));
            }
        }
    }

    /// <summary>Logs who is observed most, and which view models observe most.</summary>
    [UICallable]
    public void CountObservers()
    {
        // Two tallies by name, filled by the calls below: one for the objects that are observed,
        // one for the view models that observe.
        var (objects, models) = (new Dictionary<string, int>(), new Dictionary<string, int>());
        foreach (var serverObject in CacheService.Cache.Values)
            serverObject.AnalyzeObserverStats(objects);
        AnalyzeObserverStats(models);
        // Both lists go out as a single log entry, each under its heading.
        Log.Info(string.Join('\n', Most(objects).Prepend("Observed:").Concat(Most(models).Prepend("Observing:"))));
        Say($"{VXObservable.observes} observers. The log tells whose.");

        // The 20 highest counts, largest first, with the number in front of the name.
        static IEnumerable<string> Most(Dictionary<string, int> counts) =>
            counts.OrderByDescending(static count => count.Value).Take(20).Select(static count => $"{count.Value} {count.Key}");
    }

    [UICallable]
    public void BasicRefresh()
    {
        PlayerRefresh();
        VillageRefresh();
        HeroRefresh();
    }

    /// <summary>
    /// The result isn't needed; the call is made for the new request that it starts.
    /// </summary>
    [UICallable]
    public void PlayerRefresh() => OwnPlayer.Get(forceRefresh: true);

    [UICallable]
    public void VillageRefresh()
    {
        // The player is read without a forced refresh, as only his id and that of his current
        // village are needed for the two requests.
        var player = OwnPlayer.Get();
        OwnVillage.Get(forceRefresh: true, player.currentVillageId);
        Village.CollectionGetFromPlayerVillages(forceRefresh: true, player.id);
    }

    [UICallable]
    public void HeroRefresh() => OwnHero.GetFromOwnPlayerHero(forceRefresh: true);

    private static void Say(string text) => Toasts.Show(text, ToastMessageType.Warning);

    private async Promise<string> CallDebugFunction(string? command, Refresh refresh)
    {
        // The check stands here because all commands come through here, those with typed values
        // too. It comes before the request, so nothing is sent when it fails.
        if (!IsAllowed)
            throw new InvalidOperationException("Only test worlds and builds for development take such commands.");
        // Waiting for the answer first means that the refresh asks for data only after the server
        // has replied. If the request fails, neither refresh nor toast follows.
        var output = (await StageServiceProvider.Get<IRestApiService>().DebugApi.BaseDebugCommand(new(command ?? ""))).ResponseBody!.output!;
        Do(refresh);
        Say(output);
        return output;
    }

    /// <summary>Asks for a value first. It follows the command as it was typed, so the command ends in a space or a dash.</summary>
    private void CallDebugFunctionWithInputField(string command, Refresh refresh, string title, string defaultInput) =>
        Opener.ShowPopup<GenericInputPopupController>(
            DetailWindows.GenericInputPopup, popup => popup.Setup(input => CallDebugFunction(command + input, refresh).Done(), title, defaultInput));

    /// <summary>
    /// A new value of Refresh needs a case here; without one the command would run but the client
    /// would go on showing old data.
    /// </summary>
    private void Do(Refresh refresh)
    {
        switch (refresh)
        {
            case Refresh.Player:
                PlayerRefresh();
                break;
            case Refresh.Village:
                VillageRefresh();
                break;
            case Refresh.Hero:
                HeroRefresh();
                break;
            case Refresh.Basic:
                BasicRefresh();
                break;
        }
    }

    [WindowSample(DetailWindows.DebugMenuPopup)]
    private static void ShowSample() => Opener.ShowPopup(DetailWindows.DebugMenuPopup);
}
