using DODezade.Interfaces;
using DODezade.Scripts.DataManagementHelpers;
using DODezade.UIComponents.Windows.Messages;
using DODezade.Utilities;

namespace DODezade.UIComponents.Windows;

public static class MessageOpeners
{
    /// <summary>
    /// Begins an answer to the message, or else a new one. Who is banned from messages may write to his alliance only; otherwise
    /// he reads why, and nothing opens.
    /// </summary>
    public static NewMessagePopupController? ShowNewMessagePopup(this DetailWindowsShowController opener, Player? recipient = null, Message? message = null) =>
        Begin(opener, StaysInAlliance(recipient, message), composer =>
        {
            if (message is null)
                composer.Setup(recipient);
            else
                composer.Setup(message);
            if (recipient is null && message is null)
                composer.TakeUpLost();
        });

    /// <summary>Always an empty one: what was begun to somebody else isn't meant for all of them.</summary>
    public static void ShowNewMessageToAlliance(this DetailWindowsShowController opener) =>
        Begin(opener, staysInAlliance: true, static composer => composer.SetupToAlliance());

    /// <summary>With something that the player wants to show; whom, he is asked first.</summary>
    public static void ShowNewMessageWith(this DetailWindowsShowController opener, string text) =>
        Begin(opener, staysInAlliance: OwnPlayer.Get().alliance is not null, composer => composer.Setup(text))?.SearchForRecipient();

    /// <summary>The server's words, if it says anything.</summary>
    public static string ReasonOf(ProfileBan? ban) => ban?.details.DecodeBrowserHtmlString() is { Length: > 0 } words ? words : Translate.DoTranslate("messages_banned");

    /// <summary>Whoever opens a message has read it, so a sitter needs the right to.</summary>
    /// <param name="opener">That of the screen.</param>
    /// <param name="message">What to show.</param>
    /// <param name="view">Where it lies.</param>
    /// <param name="list">With its neighbours; without one it is shown by itself.</param>
    public static MessageFullViewController? ShowMessageFullViewPopup(
        this DetailWindowsShowController opener, Message message, MessageViewEnum view = MessageViewEnum.Inbox, PaginatedListProvider<Message>? list = null) =>
        SitterRights.Allow(OwnPlayer.PermissionMask.ReadWriteMessages)
            ? opener.ShowPopup<MessageFullViewController>(DetailWindows.MessageFullView, window => window.Setup(message, view, list))
            : null;

    private static NewMessagePopupController? Begin(DetailWindowsShowController opener, bool staysInAlliance, Action<NewMessagePopupController> setup)
    {
        if (!SitterRights.Allow(OwnPlayer.PermissionMask.ReadWriteMessages))
            return null;
        if (OwnPlayer.Get().messagesBan is not { isActive: true } ban || staysInAlliance)
        {
            return opener.ShowPopup<NewMessagePopupController>(DetailWindows.NewMessage, composer =>
            {
                // A name in its text can have led to a player to whom he writes now.
                composer.PutAside();
                setup(composer);
            });
        }

        Toasts.Show(ReasonOf(ban), ToastMessageType.Warning);
        return null;
    }

    // An empty message has no recipients yet; the composer looks at those that are chosen.
    private static bool StaysInAlliance(Player? recipient, Message? message) => OwnPlayer.Get().alliance is { } alliance
        && ((recipient is null && message is null) || recipient?.alliance?.id == alliance.id || message?.senderData?.player?.alliance?.id == alliance.id);
}
