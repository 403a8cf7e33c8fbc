/*
 * Turns a message and the view it lies in into what a row displays: name, tag, topic and whether
 * it is from today. A new message goes through Take and a new view straight to Show, which works
 * out all values afresh from both. The day also depends on the clock, so a repeated call renews it
 * alone.
 */
using DODezade.UIComponents.Windows;
using DODezade.UIComponents.Windows.Messages;
using DODezade.Utilities;
using Velmora.Screens.Kit;

namespace Velmora.Screens.Social.Messages;

/// <summary>What a list or the head of a message tells about it.</summary>
public sealed class MessageRowController : LateRowController
{
    /// <summary>Days end while the list is open.</summary>
    private const double SecondsBetweenLooks = 10;

    /// <summary>None while it is on its way.</summary>
    [ObservableValue, InjectableValue(hasToBeSet = false)]
    public Message? message { get; set => Take(ref field, value, hasCome: value is { id: not 0 }); }

    /// <summary>
    /// The view decides which side of the message is shown, so a change works everything out again.
    /// It may be set before the message; Show then does nothing.
    /// </summary>
    [ObservableValue, InjectableValue(hasToBeSet = false)]
    public MessageViewEnum view { get; set { if (Set(ref field, value)) Show(); } }

    /// <summary>Who wrote it, or to whom the player did.</summary>
    [ObservableValue] public string name { get; private set => Set(ref field, value); } = "";

    /// <summary>0 for who is no player, or gone.</summary>
    [ObservableValue] public int playerId { get; private set => Set(ref field, value); }

    /// <summary>It comes from those who run the game. A player may call himself like them.</summary>
    [ObservableValue] public bool isOfficial { get; private set => Set(ref field, value); }

    [ObservableValue] public string tag { get; private set => Set(ref field, value); } = "";

    [ObservableValue] public bool isToday { get; private set => Set(ref field, value); }

    [ObservableValue] public string topic { get; private set => Set(ref field, value); } = "";

    [ObservableValue] public Meaning topicMeaning { get; private set => Set(ref field, value); }

    [UICallable]
    public void OpenPlayer()
    {
        if (playerId > 0)
            Opener.OpenPlayerProfilePopup(playerId);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        RepeatedCallHelper.RepeatedCalling(ShowDay, SecondsBetweenLooks, Node);
    }

    protected override void Show()
    {
        // Without a message the values stay as they were.
        if (message is null)
            return;
        // Only sent messages show the recipient; the archive shows the sender, as the inbox does.
        var other = view == MessageViewEnum.Sent ? message.recipientData : message.senderData;
        // The player's own name goes first, then the one that came with the message, which still
        // has to be decoded. If both are empty, the text for a player who is gone stands in below.
        var known = other?.player?.nameDecoded is { Length: > 0 } now ? now : other?.name.DecodeBrowserName();
        // Official is judged by this key and not by the name, so a player with the same name isn't
        // marked. Among sent messages the key is passed over, because there the name is that of
        // the recipient.
        var official = view == MessageViewEnum.Sent ? null : message.nonPlayerSenderTranslationKey;
        isOfficial = official is not null;
        name = official is not null ? Translate.DoTranslate(official)
            : string.IsNullOrEmpty(known) ? Translate.DoTranslate("messages_playerGone") : known;
        playerId = other?.player?.id ?? 0;
        // An alliance tag ABC becomes "[ABC]"; without one nothing is shown, not even the
        // brackets.
        tag = other?.allianceTag is { Length: > 0 } alliance ? $"[{alliance.DecodeBrowserName()}]" : "";
        ShowDay();
        topic = message.topic is { } about ? Translate.DoTranslate(NewMessagePopupController.GetTranslationKey(about)) : "";
        // Defences, general information and no topic at all share the last case.
        topicMeaning = message.topic switch
        {
            MessageTopic.ATTACKS => Meaning.Missing,
            MessageTopic.STRATEGY => Meaning.Good,
            MessageTopic.IMPORTANT_INFORMATION => Meaning.Careful,
            _ => Meaning.Info,
        };
    }

    /// <summary>
    /// Both times are turned into days in the same way before they are compared. A message sent
    /// just before the day ends stops being today's at the next look, up to about 10 seconds late.
    /// </summary>
    private void ShowDay() =>
        isToday = message is not null && DateTimeOperationsUtils.GetShownDay(message.sentAt) == DateTimeOperationsUtils.GetShownDay(GameHelper.GetTimestamp());
}
