using System.Globalization;
using System.Runtime.ExceptionServices;
using System.Text.RegularExpressions;
using DODezade.UIComponents.Popups.Search;
using RestAPI.Model;

namespace DODezade.UIComponents.Windows.Messages;

/// <summary>Writes a message, an answer, or something that was prepared.</summary>
public partial class NewMessagePopupController : GenericPopupWithInsertInEditButton
{
    private TextField? messageField;

    /// <summary>What stood there before the player wrote.</summary>
    private (string Subject, string Text) given = ("", "");

    private static readonly Dictionary<MessageTopic, string> TopicsToTranslationMap = new()
    {
        [MessageTopic.DEFENCES] = "messages_messageTopic_defenses",
        [MessageTopic.ATTACKS] = "messages_messageTopic_attacks",
        [MessageTopic.STRATEGY] = "messages_messageTopic_strategies",
        [MessageTopic.GENERAL_INFORMATION] = "messages_messageTopic_information",
        [MessageTopic.IMPORTANT_INFORMATION] = "messages_messageTopic_important",
    };

    [ObservableValue] public ObservableList<MessageRecipient> recipients { get; private set { if (Set(ref field, value)) NotifyObservers(nameof(whyNot)); } } = [];

    [ObservableValue] public string subject { get; set { if (Set(ref field, value)) NotifyObservers(nameof(whyNot)); } } = "";

    [ObservableValue] public string message { get; set { if (Set(ref field, value)) NotifyObservers(nameof(whyNot)); } } = "";

    [ObservableValue]
    public MessageTopic? messageTopic
    {
        get;
        set
        {
            if (Set(ref field, value))
                NotifyObservers(nameof(chosenTopic));
        }
    }

    /// <summary>The same as the place in a list that begins with "none".</summary>
    [ObservableValue]
    public int chosenTopic
    {
        get => messageTopic is { } topic ? (int)topic + 1 : 0;
        set => messageTopic = value > 0 ? (MessageTopic)(value - 1) : null;
    }

    [ObservableValue] public bool isReply { get; private set => Set(ref field, value); }

    /// <summary>The text as its readers will see it.</summary>
    [ObservableValue] public bool previewMode { get; private set => Set(ref field, value); }

    /// <summary>The player may not write to one of those he has chosen.</summary>
    [ObservableValue] public bool bannedInvalidReceiver { get; private set { if (Set(ref field, value)) NotifyObservers(nameof(whyNot)); } }

    /// <summary>What is missing before it can go.</summary>
    [ObservableValue]
    public string whyNot => bannedInvalidReceiver
        ? MessageOpeners.ReasonOf(OwnPlayer.Get().messagesBan)
        : recipients.Count == 0 ? Translate.DoTranslate("messages_needsRecipient") : Translate.DoTranslate("messages_needsWords");

    /// <summary>What the message began as.</summary>
    protected MessageTemplate? template { get; private set; }

    protected override bool IsLetter => true;

    protected override string Written => string.Join('\n', [subject, message, .. recipients.Select(static recipient => $"{recipient.player?.id}{recipient.specialRecipient}")]);

    public static string GetTranslationKey(MessageTopic? topic) =>
        topic is { } known && TopicsToTranslationMap.TryGetValue(known, out var key) ? key : "messages_messageTopic_noTopic";

    /// <summary>Counts the answers instead of repeating the prefix.</summary>
    public static string AddReplySubjectPrefix(string subject)
    {
        if (AnswerPrefix().Match(subject) is not { Success: true } match)
            return "RE: " + subject;
        var number = int.TryParse(match.Groups[1].Value, CultureInfo.InvariantCulture, out var known) && known < int.MaxValue ? known + 1 : 2;
        return string.Create(CultureInfo.InvariantCulture, $"RE^{number}: {match.Groups[2].Value}");
    }

    public void Setup(Player? recipient) => Begin(recipient is null ? [] : [new(recipient)]);

    public void SetupToAlliance() => Begin([new("[ally]")]);

    /// <summary>An answer, above what it answers.</summary>
    public void Setup(Message received)
    {
        ArgumentNullException.ThrowIfNull(received);
        if (received.senderData?.player is not { } sender)
        {
            Hide();
            return;
        }

        var wrote = Translate.DoTranslate("nachrichten.schrieb", new Dictionary<string, string?> { ["NAME"] = sender.nameDecoded });
        Begin([new(sender)], AddReplySubjectPrefix(received.subjectDecoded), $"\n____________\n{wrote}\n{received.messageDecoded}");
        (messageTopic, isReply) = (received.topic, true);
        messageField?.CaretStart = CaretStart.Start;
    }

    public void Setup(MessageTemplate prepared)
    {
        ArgumentNullException.ThrowIfNull(prepared);
        Begin(ReadersOf(prepared), prepared.subjectDecoded, prepared.messageDecoded);
        template = prepared;
    }

    /// <summary>With what he wants to tell somebody: it counts as his own words.</summary>
    public void Setup(string text)
    {
        Begin([], text: text);
        given = ("", "");
    }

    /// <summary>What is written now, to be kept for later. A topic isn't kept.</summary>
    public SaveMessageTemplateRequest AsTemplate() => new(subject, message,
        [.. recipients.Select(static recipient => new SaveMessageTemplateRequestRecipients(
            (SaveMessageTemplateRequestRecipients.TypeEnum)((int)recipient.type + 1),
            recipient.type == MessageRecipientType.PLAYER ? recipient.player?.id : null))]);

    [UICallable]
    public void SearchForRecipient() => Opener.ShowPopup<MessageRecipientSearchPopupController>(
        DetailWindows.MessageRecipientSearchPopup, popup => popup.Setup(recipients, chosen =>
        {
            RecipientsChosen(chosen);
            // Now he writes to them.
            Node.GetInChildren<AutoFocusInputField>().FirstOrDefault()?.TakeFocus();
        }));

    [UICallable]
    public void RemoveRecipient(MessageRecipient recipient)
    {
        recipients.Remove(recipient);
        RecipientsChosen(recipients);
    }

    [UICallable]
    public void TogglePreview() => previewMode = !previewMode;

    /// <summary>One message to each; whoever could not be reached stays in the list.</summary>
    [UICallable]
    public async Promise SendMessage()
    {
        if (OwnPlayer.Get().alliance is null && recipients.Exists(static recipient => recipient.type != MessageRecipientType.PLAYER))
        {
            Toasts.Error("nachrichten.du_bist_in_keiner_allianz");
            return;
        }

        // Meanwhile the player may begin another one here.
        var (readers, title, text, letter) = (recipients, subject, message, key);
        var topic = messageTopic is { } chosen ? (SendMessage.TopicEnum?)((int)chosen + 1) : null;
        Exception? refused = null;
        onTheWay = (letter, Http.Session);
        foreach (var recipient in readers.ToList())
        {
            try
            {
                // Whoever finds a letter again may be quicker than the names in it.
                if (recipient.player is { isFilled: false } unknown)
                    await Player.PromiseGet(unknown.id);
                await StageServiceProvider.Get<IRestApiService>().MessageApi.MessageSend(new([recipient.GetName()!], title, topic, text));
                readers.Remove(recipient);
            }
            catch (Exception failure)
            {
                refused ??= failure;
            }
        }

        onTheWay = default;
        // The letters that he has sent may lie open below.
        ViewModel.GetInstanceOf<MessagePaginationTabController>(onlyActive: true)?.RefreshMessages();
        if (refused is not null)
        {
            Readdress(letter, readers);
            ExceptionDispatchInfo.Throw(refused);
        }

        Toasts.Success("messages_messageSent");
        Preferences.Protected.Delete(letter);
        if (readers != recipients)
            return;
        BeginWriting();
        Hide();
    }

    /// <summary>Asks first, unless the player has added nothing to what was there.</summary>
    [UICallable]
    public void ShowDiscardMessagesPopup() => Leave();

    [UICallable]
    public void ShowTemplatesPopup() => Opener.ShowPopup<MessageTemplatesPopupController>(
        DetailWindows.MessageTemplatesPopup, popup => popup.Setup(this, Use));

    /// <summary>A prepared message brings its words. Its readers count only where nobody is chosen: an answer must not go to all of them.</summary>
    private void Use(MessageTemplate prepared)
    {
        if (IsHisOwn(subject, given.Subject) || IsHisOwn(message, given.Text))
            Opener.ShowPopup<ConfirmDiscardMessagesPopupController>(DetailWindows.ReplaceMessagePopup, popup => popup.Setup(Fill));
        else
            Fill();

        static bool IsHisOwn(string words, string given) => words.Length > 0 && words != given;

        void Fill()
        {
            (template, messageTopic, previewMode) = (prepared, null, false);
            (subject, message) = given = (prepared.subjectDecoded, prepared.messageDecoded);
            if (recipients.Count == 0)
                RecipientsChosen(ReadersOf(prepared));
        }
    }

    private static ObservableList<MessageRecipient> ReadersOf(MessageTemplate prepared) => [.. prepared.recipients?.Select(static recipient => new MessageRecipient(recipient)) ?? []];

    private void Begin(ObservableList<MessageRecipient> readers, string title = "", string text = "")
    {
        (recipients, messageTopic) = (readers, null);
        (subject, message) = given = (title, text);
        (previewMode, isReply, bannedInvalidReceiver) = (false, false, false);
        BeginWriting();
    }

    private void RecipientsChosen(ObservableList<MessageRecipient> chosen)
    {
        recipients = chosen;
        NotifyObservers(nameof(whyNot));
        var own = OwnPlayer.Get();
        bannedInvalidReceiver = own.messagesBan?.isActive == true && chosen.Exists(recipient => recipient.player is { } player && !own.MayWriteMessage(player));
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        // A title shows neither signs nor links, so all of them go into the text.
        inputFields.RemoveAll(static field => !field.IsMultiline);
        messageField = inputFields.FirstOrDefault();
        // An answer begins above what it answers; whoever comes back to a text goes on where he was.
        messageField?.EditEnded += _ => messageField.CaretStart = CaretStart.Same;
    }

    [GeneratedRegex(@"^RE\^?(\d*): (.*)$")]
    private static partial Regex AnswerPrefix();

    [WindowSample(DetailWindows.NewMessage)]
    private static void ShowSample() => Opener.ShowNewMessagePopup();
}
