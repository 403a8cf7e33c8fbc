/*
 * Two popups around a prepared message: one saves its changed text to the server, the other
 * deletes it once the player confirms. After the server call both ask for the template list with
 * forceRefresh and then hide through HideIfStill. Deleting runs through both: the edit popup opens
 * the confirmation with a callback, and the confirmation calls it after the deletion, which hides
 * the edit popup too.
 */
namespace DODezade.UIComponents.Windows.Messages;

/// <summary>Changes a prepared message. It is written like any other, but kept instead of sent.</summary>
public sealed class MessageTemplatesEditPopupController : NewMessagePopupController
{
    protected override bool IsLetter => false;

    [UICallable]
    public async Promise Save()
    {
        // Taken before the await, so that HideIfStill gets the value from when saving began and
        // not from when the answer came.
        var begun = Begun;
        await StageServiceProvider.Get<IRestApiService>().MessageApi.MessageTemplateUpdate(template!.id, AsTemplate());
        Toasts.Success("changesSaved");
        MessageTemplate.CollectionGetFromOwnPlayerMessageTemplates(forceRefresh: true);
        HideIfStill(begun);
    }

    [UICallable]
    public void ShowDeleteTemplatePopup()
    {
        var begun = Begun;
        Opener.ShowPopup<ConfirmDeleteTemplatePopupController>(DetailWindows.ConfirmDeleteTemplatePopup, popup => popup.Setup(template, () => HideIfStill(begun)));
    }

    [WindowSample(DetailWindows.MessageTemplateEditPopup)]
    private static void ShowSample() => TemplateSamples.WithFirst(
        DetailWindows.MessageTemplateEditPopup, static (MessageTemplatesEditPopupController popup, MessageTemplate template) => popup.Setup(template));
}

/// <summary>Asks before a prepared message is deleted.</summary>
public sealed class ConfirmDeleteTemplatePopupController : DetailWindowController
{
    private Action? confirmDeleteCallback;

    [ObservableValue] public MessageTemplate? template { get; private set => Set(ref field, value); }

    public void Setup(MessageTemplate? toDelete, Action? whenDeleted) => (template, confirmDeleteCallback) = (toDelete, whenDeleted);

    [UICallable]
    public async Promise Delete()
    {
        // The callback is copied too, since OnEnabled empties the field if the popup is enabled
        // again during the await.
        var (begun, whenDeleted) = (Begun, confirmDeleteCallback);
        // It may have gone in another window, or on another device.
        if (template is null)
        {
            // The callback isn't called here, so the edit popup beneath stays open.
            Hide();
            return;
        }

        await StageServiceProvider.Get<IRestApiService>().MessageApi.MessageTemplateBulkDelete(new([template.id]));
        Toasts.Success("messages_template_deleted");
        MessageTemplate.CollectionGetFromOwnPlayerMessageTemplates(forceRefresh: true);
        HideIfStill(begun);
        whenDeleted?.Invoke();
    }

    protected override void OnEnabled()
    {
        // Setup has to come after this, or the template and callback it sets are lost.
        base.OnEnabled();
        (template, confirmDeleteCallback) = (null, null);
    }

    [WindowSample(DetailWindows.ConfirmDeleteTemplatePopup)]
    private static void ShowSample() => TemplateSamples.WithFirst(
        DetailWindows.ConfirmDeleteTemplatePopup, static (ConfirmDeleteTemplatePopupController popup, MessageTemplate template) => popup.Setup(template, null));
}
