/*
 * Reports a message as spam with the chosen reason and, if wanted, has its sender ignored. Setup
 * must have handed over the message before ReportMessage runs. After the answer the player and the
 * message are asked for again.
 */
using RestAPI.Model;

namespace DODezade.UIComponents.Windows;

public sealed class ReportMessagePopupController : ReportPopupController
{
    private Message? messageToReport;

    /// <summary>0 until one is chosen.</summary>
    [ObservableValue] public SpamReport.SpamReasonEnum selectedReason { get; private set => Set(ref field, value); }

    public void Setup(Message message)
    {
        ArgumentNullException.ThrowIfNull(message);
        messageToReport = message;
    }

    [UICallable]
    public void SelectReason(SpamReport.SpamReasonEnum reasonEnum) => selectedReason = reasonEnum;

    [UICallable]
    public async Promise ReportMessage()
    {
        var begun = Begun;
        // Kept before the wait, as another Setup may change the field meanwhile.
        var message = messageToReport!;
        // Isn't awaited, so the report doesn't wait for it. Without a known sender nobody is
        // ignored.
        if (alsoBlockPlayer && message.senderData?.player is { } sender)
            BlockPlayer(sender).Done();
        await StageServiceProvider.Get<IRestApiService>().MessageApi.MessageSpamReport(new(message.id, selectedReason));
        Toasts.Success("spam.reportingSuccessful");
        OwnPlayer.Get(forceRefresh: true);
        message.Update((int)Message.Query.All);
        HideIfStill(begun);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        selectedReason = 0;
    }
}
