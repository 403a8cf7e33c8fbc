using DODezade.Interfaces;
using DODezade.UIComponents.Windows.Messages;
using DODezade.Utilities;

namespace DODezade.UIComponents.Windows;

public static class MessageOpeners
{
    /// <summary>
    /// Begins an answer to the message, or else a new one. Who is banned from messages may write to his alliance only; otherwise
    /// he reads why, and nothing opens.
    /// </summary>
    public static NewMessagePopupController? ShowNewMessagePopup(this DetailWindowsShowController opener, Player? recipient = null, Message? message = null)
    {
        if (!SitterRights.Allow(OwnPlayer.PermissionMask.ReadWriteMessages))
            return null;
        var own = OwnPlayer.Get();
        if (own.messagesBan is { isActive: true } ban && !StaysInAlliance(own, recipient, message))
        {
            Toasts.Show(ReasonOf(ban), ToastMessageType.Warning);
            return null;
        }

        return opener.ShowPopup<NewMessagePopupController>(DetailWindows.NewMessage, composer =>
        {
            if (message is null)
                composer.Setup(recipient);
            else
                composer.Setup(message);
            if (recipient is null && message is null)
                composer.TakeUpLost();
        });
    }

    /// <summary>The server's words, if it says anything.</summary>
    public static string ReasonOf(ProfileBan? ban) => ban?.details.DecodeBrowserHtmlString() is { Length: > 0 } words ? words : Translate.DoTranslate("messages_banned");

    /// <summary>One message by itself, without its neighbours in a list.</summary>
    public static MessageFullViewController? ShowMessageFullViewPopup(this DetailWindowsShowController opener, Message message) =>
        opener.ShowPopup<MessageFullViewController>(DetailWindows.MessageFullView, window => window.Setup(message, MessageViewEnum.Inbox, null));

    // An empty message has no recipients yet; the composer looks at those that are chosen.
    private static bool StaysInAlliance(OwnPlayer own, Player? recipient, Message? message) => own.alliance is { } alliance
        && ((recipient is null && message is null) || recipient?.alliance?.id == alliance.id || message?.senderData?.player?.alliance?.id == alliance.id);
}
