/*
 * Gives the player's letters as pages of incoming, sent and archived ones, and shapes single
 * letters and templates. MessagesView selects from the post office and passes the letters to
 * Pages, which sets the direction and wraps each one in a MessageView. MessageView.StateOf is the
 * one place that names a letter's state, so the filter and the shown state agree. Names and texts
 * written by people go through Wire.Encode on their way out.
 */
using Velmora.LocalWorld.Data;

namespace Velmora.LocalWorld.Answers;

/// <summary>All messages of the player.</summary>
internal sealed class MessagesView(Viewer viewer)
{
    private readonly PostOffice post = viewer.World.Post;

    /// <summary>
    /// Archived letters don't count, even if they were never read.
    /// </summary>
    public int unreadAmount => post.To(viewer.Player).Count(letter => letter is { IsRead: false, IsArchived: false });

    /// <summary>
    /// No states or an empty list shows all that isn't archived. Asking for "ARCHIVE" finds nothing
    /// here, as those letters are taken out first.
    /// </summary>
    public object incoming(int first, string? after, string? sortOrder, IncomingMessagesFilter? filter) => Pages(
        post.To(viewer.Player).Where(letter => !letter.IsArchived
            && (filter?.state is not { Length: > 0 } states || states.Contains(MessageView.StateOf(letter)))), first, after, sortOrder);

    public object sent(int first, string? after, string? sortOrder) => Pages(post.From(viewer.Player), first, after, sortOrder);

    public object archive(int first, string? after, string? sortOrder) => Pages(post.To(viewer.Player).Where(letter => letter.IsArchived), first, after, sortOrder);

    /// <summary>
    /// Turns the post office's order round for "ASC" and keeps it for anything else. This happens
    /// before the paging, so that the cursors fit the order shown.
    /// </summary>
    private object Pages(IEnumerable<Letter> letters, int first, string? after, string? sortOrder) =>
        Page.After(sortOrder == "ASC" ? letters.Reverse() : letters, first, after, letter => letter.Id, letter => new MessageView(viewer, letter));
}

internal sealed record IncomingMessagesFilter(string[]? state);

internal sealed class MessageView(Viewer viewer, Letter letter)
{
    /// <summary>
    /// Indexed by the number of LetterKind, so the order must match that enum and a new kind needs
    /// an entry here.
    /// </summary>
    private static readonly string[] Kinds = ["PRIVATE", "ALLIANCE", "ALLIANCE_OFF", "ALLIANCE_DEF", "WELCOME_MESSAGE"];

    public int id => letter.Id;
    /// <summary>
    /// A sender id of 0 or less stands for no player; the type below then says "SUPPORT".
    /// </summary>
    public RemovablePlayerView? senderData => letter.SenderId > 0 ? new RemovablePlayerView(viewer, letter.SenderId) : null;
    public string senderType => letter.SenderId > 0 ? "PLAYER" : "SUPPORT";

    /// <summary>What the player has written to a group went to his alliance, and to nobody alone.</summary>
    public RemovablePlayerView recipientData => letter.SenderId == viewer.Player.Id && letter.Kind is not LetterKind.Private && viewer.World.AllianceOf(viewer.Player) is { } own
        ? new(viewer, 0, own.Name)
        : new(viewer, letter.RecipientId);
    public string state => StateOf(letter);
    public string subject => Wire.Encode(letter.Subject);
    public string type => Kinds[(int)letter.Kind];
    public string? topic => letter.Topic?.ToUpperInvariant();
    public long sentAt => letter.SentAt;
    public string message => Wire.Encode(letter.Text);
    public bool isSpam => letter.SpamReason is not null;
    public string? spamReason => letter.SpamReason is { } reason ? "message_report_" + reason : null;

    /// <summary>
    /// The archive comes first: an archived letter is "ARCHIVE" whether it was read or not.
    /// </summary>
    public static string StateOf(Letter letter) => letter.IsArchived ? "ARCHIVE" : letter.IsRead ? "READ" : "UNREAD";
}

internal sealed class MessageTemplateView(Viewer viewer, LetterTemplate template)
{
    public int id => template.Id;
    public string subject => Wire.Encode(Sentences.Translate(template.Subject));
    /// <summary>
    /// Translated before it is encoded, since the translation needs the plain sentence.
    /// </summary>
    public string message => Wire.Encode(Sentences.Translate(template.Text));
    public IEnumerable<MessageRecipientView> recipients => template.Recipients.Select(recipient => new MessageRecipientView(viewer, recipient));
}

internal sealed class MessageRecipientView(Viewer viewer, TemplateRecipient recipient)
{
    /// <summary>
    /// Strips the brackets around the group, so "[alliance]" becomes "ALLIANCE".
    /// </summary>
    public string type => recipient.Group.Trim('[', ']').ToUpperInvariant();
    /// <summary>
    /// Without a player id it looks for 0; when nobody is found the recipient has no player, only a
    /// type.
    /// </summary>
    public PlayerView? player => viewer.World.FindPlayer(recipient.PlayerId ?? 0) is { } found ? new PlayerView(viewer, found) : null;
}
