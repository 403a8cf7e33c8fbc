/*
 * Gives each message view the paged query that fills its list. The queries differ in the field
 * they ask and in the inbox's filter; all of them sort descending and force a refresh for each
 * page.
 */
using DODezade.Scripts.DataManagementHelpers;

namespace DODezade.UIComponents.Windows.Messages;

public enum MessageViewEnum
{
    /// <summary>
    /// Being 0, this is what a view has that nobody has set.
    /// </summary>
    Inbox = 0,
    Sent = 1,
    Archive = 2,
}

/// <summary>
/// The filter is caught by the lambda, so it holds for all pages of one query.
/// </summary>
public sealed class InboxQuery(IncomingMessagesFilter filter) : ForwardPages<Message>((cursor, amount) =>
    MessagePagination.GetFromOwnPlayerMessagesIncoming(forceRefresh: true, amount, cursor, SortOrder.DESC, filter));

public sealed class SentQuery() : ForwardPages<Message>(static (cursor, amount) =>
    MessagePagination.GetFromOwnPlayerMessagesSent(forceRefresh: true, amount, cursor, SortOrder.DESC));

public sealed class ArchiveQuery() : ForwardPages<Message>(static (cursor, amount) =>
    MessagePagination.GetFromOwnPlayerMessagesArchive(forceRefresh: true, amount, cursor, SortOrder.DESC));

/// <summary>
/// A value outside the enum, such as 3, gives null instead of an exception.
/// </summary>
public static class MessageViewEnumExtension
{
    /// <summary>What is in the archive isn't in the inbox too.</summary>
    public static IPaginatedDataQuery<Message>? GetQuery(this MessageViewEnum view) => view switch
    {
        MessageViewEnum.Inbox => new InboxQuery(new() { state = [MessageState.UNREAD, MessageState.READ] }),
        MessageViewEnum.Sent => new SentQuery(),
        MessageViewEnum.Archive => new ArchiveQuery(),
        _ => null,
    };
}
