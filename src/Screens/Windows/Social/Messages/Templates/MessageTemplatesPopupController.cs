/*
 * Lists the player's prepared messages to choose, edit or add to. Setup fills the list and
 * remembers the composer it was opened from and a callback. A chosen template goes to the callback
 * after the popup has hidden, while a new one is made from what the composer holds at that moment,
 * and then the list is fetched again.
 */
using RADadedudev.GraphQL;

namespace DODezade.UIComponents.Windows.Messages;

/// <summary>What the player has prepared to write again and again.</summary>
public sealed class MessageTemplatesPopupController : DetailWindowController
{
    private NewMessagePopupController? parentControllerToCopyFrom;
    private Action<MessageTemplate>? callback;

    [ObservableValue] public GraphQLFetchableList<MessageTemplate>? templates { get; private set => Set(ref field, value); }

    /// <summary>The message that is being written has a subject and a text.</summary>
    [ObservableValue] public bool haveValuesToCreateTemplate { get; private set => Set(ref field, value); }

    public void Setup(NewMessagePopupController? parentController, Action<MessageTemplate>? whenChosen)
    {
        templates = MessageTemplate.CollectionGetNoFetchFromOwnPlayerMessageTemplates();
        this.AskUntilAnswered(static () => MessageTemplate.PromiseCollectionGetFromOwnPlayerMessageTemplates()).Done();
        (parentControllerToCopyFrom, callback) = (parentController, whenChosen);
        // Worked out once, so what is written or removed in the composer later doesn't change it.
        // Without a composer, or with an empty subject or text, it is false.
        haveValuesToCreateTemplate = parentController is { message.Length: > 0, subject.Length: > 0 };
    }

    [UICallable]
    public async Promise CreateNewTemplate()
    {
        if (!haveValuesToCreateTemplate)
        {
            Toasts.Warning("messages_template_newConditionsNotMet");
            return;
        }

        // The parent can't be null here: haveValuesToCreateTemplate is true only if Setup got one,
        // and Setup sets both.
        await StageServiceProvider.Get<IRestApiService>().MessageApi.MessageTemplateCreate(parentControllerToCopyFrom!.AsTemplate());
        Toasts.Success("messages_template_created");
        templates = MessageTemplate.CollectionGetFromOwnPlayerMessageTemplates(forceRefresh: true);
    }

    [UICallable]
    public void EditTemplate(MessageTemplate template) => Opener.ShowPopup<MessageTemplatesEditPopupController>(DetailWindows.MessageTemplateEditPopup, popup => popup.Setup(template));

    [UICallable]
    public void SelectTemplate(MessageTemplate template)
    {
        // It may ask something, above the message.
        Hide();
        callback?.Invoke(template);
    }

    [WindowSample(DetailWindows.MessageTemplatesPopup)]
    private static void ShowSample() =>
        Opener.ShowPopup<NewMessagePopupController>(DetailWindows.NewMessage, static composer =>
        {
            // Text and subject are both filled before the templates popup opens, as a new template
            // needs the two.
            composer.Setup("Our riders leave at dawn.");
            composer.subject = "Dawn raid";
            composer.ShowTemplatesPopup();
        });
}
