/*
 * Reports a player with a reason and a text of one's own and, if wanted, has him ignored. Setup
 * must have named the player before ReportPlayer runs. Opening the popup empties the reason and
 * the text but leaves the player.
 */
using RestAPI.Model;

namespace DODezade.UIComponents.Windows;

public sealed class ReportPlayerPopupController : ReportPopupController
{
    [ObservableValue] public Player? playerToReport { get; private set => Set(ref field, value); }

    /// <summary>0 until one is chosen.</summary>
    [ObservableValue] public AccusePlayer.ReasonEnum selectedReason { get; private set { if (Set(ref field, value)) NotifyObservers(nameof(chosenReason)); } }

    /// <summary>The same as a number, for a list of choices.</summary>
    [ObservableValue] public int chosenReason { get => (int)selectedReason; set => selectedReason = (AccusePlayer.ReasonEnum)value; }

    public void Setup(Player player)
    {
        ArgumentNullException.ThrowIfNull(player);
        playerToReport = player;
    }

    [UICallable]
    public async Promise ReportPlayer()
    {
        var begun = Begun;
        // Kept before the wait, so that the block and the report concern the same player even if
        // Setup is called again.
        var accused = playerToReport!;
        // Runs beside the report and shows its own message when done.
        if (alsoBlockPlayer)
            BlockPlayer(accused).Done();
        await StageServiceProvider.Get<IRestApiService>().PlayerApi.AccusePlayer(accused.id, new(reasonText, selectedReason, AccusePlayer.ActionEnum.Account));
        Toasts.Success("spieler.reportPlayer_successMessage");
        OwnPlayer.Get(forceRefresh: true);
        HideIfStill(begun);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        (selectedReason, reasonText) = (0, "");
        // Has to come after the text is emptied, because Written reads reasonText.
        BeginWriting();
    }

    /// <summary>
    /// Takes the first player found who isn't the player himself.
    /// </summary>
    [WindowSample(DetailWindows.ReportPlayer)]
    private static void ShowSample() =>
        Player.PromiseCollectionGetByFindPlayers("a", Player.Query.WithProfileStub).Then(found => Opener.ShowReportPlayerPopup(found.First(static player => player!.id != OwnPlayer.Get().id)!)).Done();
}
