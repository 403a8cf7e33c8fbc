namespace DODezade.UIComponents.Windows;

/// <summary>Tells those who run the game about somebody, and ignores him at the same time if the player likes.</summary>
public abstract class ReportPopupController : DetailWindowController
{
    [ObservableValue] public string reasonText { get; set => Set(ref field, value); } = "";

    [ObservableValue] public bool alsoBlockPlayer { get; set => Set(ref field, value); }

    protected override string Written => reasonText;

    [UICallable]
    public void ToggleAlsoBlock() => alsoBlockPlayer = !alsoBlockPlayer;

    protected static async Promise BlockPlayer(Player playerToReport)
    {
        await StageServiceProvider.Get<IRestApiService>().PlayerApi.PlayerIgnore(new(playerToReport.id, ignore: true));
        Toasts.Success("reportPlayer_nowIgnored");
        playerToReport.Update((int)Player.Query.All);
    }
}
