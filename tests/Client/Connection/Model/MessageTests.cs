/*
 * Checks messages, message pages, infobox notices, linked reports and notifications as the client
 * reads them. Simple cases copy a DTO or JSON straight into the object. Those about kinds named by
 * the server use a ConnectedClient whose answers are rewritten on the way, so that unknown names
 * can turn up. A second answer often follows, to show which values and which object instances
 * last.
 */
using System.Text.RegularExpressions;
using DODezade.GraphQL.DTO;

namespace Velmora.Tests.Client.Model;

public sealed class MessageTests : IDisposable
{
    public void Dispose() => CacheService.ResetCacheService();

    /// <summary>
    /// Line breaks of either form become one newline, strong becomes [b], and other tags are
    /// dropped. Entities must be decoded after the tags are gone: in the third row, the decoded
    /// text from &lt; to &gt; could otherwise be taken for a tag and lost.
    /// </summary>
    [Theory]
    [InlineData("one<br>two\r\nthree", "one\ntwo\nthree")]
    [InlineData("<strong>now</strong> or <i>never</i>", "[b]now[/b] or never")]
    [InlineData("3 &lt; 5 men &amp; you &gt; 2", "3 < 5 men & you > 2")]
    [InlineData("", "")]
    public void A_message_is_shown_as_it_was_typed(string text, string shown)
    {
        var message = new Message();
        // The subject only has its entities decoded, so its tags remain visible as text.
        message.CopyValuesFromDTOAll(new() { message = text, subject = "Oak &amp; <i>Elm</i>" }, beSilent: false);
        Assert.Equal((shown, "Oak & <i>Elm</i>"), (message.messageDecoded, message.subjectDecoded));
    }

    /// <summary>
    /// Moderator and support have a translation key in place of a player's name. For a player the
    /// key is null.
    /// </summary>
    [Theory]
    [InlineData(SenderType.MODERATOR, "nachrichten.moderator")]
    [InlineData(SenderType.SUPPORT, "nachrichten.support")]
    [InlineData(SenderType.PLAYER, null)]
    public void Who_is_no_player_has_a_name_of_its_own(SenderType sender, string? key)
    {
        var message = new Message();
        message.CopyValuesFromDTOAll(new() { senderType = sender }, beSilent: false);
        Assert.Equal(key, message.nonPlayerSenderTranslationKey);
    }

    [Fact]
    public void A_page_shares_its_messages_and_holds_the_place_of_those_to_come()
    {
        var page = new MessagePagination();
        // Placeholders exist only while the page has no content; once an answer has filled it, the
        // same call returns none.
        Assert.Equal(3, page.CreatePlaceHolders(3).Count);

        page.Fill<MessagePaginationDTO>("""{"edges":[{"node":{"id":7,"recipientData":{"id":1},"senderData":{"id":2}}}]}""");
        var message = Assert.Single(page.CreateListItems())!;
        message.selected = true;
        // The second answer names only the id and the state. The selection is the client's own and
        // stays, the recipient is kept, and the sender is cleared.
        page.Fill<MessagePaginationDTO>("""{"edges":[{"node":{"id":7,"state":"READ"}}]}""");

        Assert.Same(Message.GetNoFetch(7), message);
        Assert.Equal((true, MessageState.READ, null, 1), (message.selected, message.state, message.senderData, message.recipientData!.id));
        Assert.Empty(page.CreatePlaceHolders(3));
    }

    [Fact]
    public void Notices_come_in_the_kind_that_the_server_names()
    {
        var notices = """[{"__typename":"PlusInfoboxMessage","id":1,"plusMessageType":"EXPIRING_WITH_AUTO_PROLONGATION","expiresAt":9},{"__typename":"SitterAccessWarningInfoboxMessage","id":2,"removable":true},{"__typename":"SomethingNew","id":3,"disappearsAt":5}]""";
        using var client = new ConnectedClient();
        List<string> log = [];
        Log.Written += entry => log.Add(entry.Text);
        // A young world has nothing to announce by itself.
        client.World.With(it => it.State.FoundedAt = it.Now);
        // The lambda reads the variable notices at each answer and not its value now, so assigning
        // new text to it later changes the answers that follow. It fills the empty list that a
        // young world returns.
        client.World.Faults.ChangeAnswers(answer => answer.Replace("[]", notices), times: int.MaxValue, to: "");

        var list = client.Wait(InfoboxMessageInterface.PromiseCollectionGetByInfoboxMessages()).Value;
        Assert.Equal([typeof(PlusInfoboxMessage), typeof(SitterAccessWarningInfoboxMessage), typeof(InfoboxMessageInterface)], list.Select(notice => notice.GetType()));
        var plus = (PlusInfoboxMessage)list[0];
        Assert.Equal((PlusInfoboxMessageType.EXPIRING_WITH_AUTO_PROLONGATION, 9, true, 5), (plus.plusMessageType, plus.expiresAt, list[1].removable, list[2].disappearsAt));
        // What the server calls it, and what it is here.
        Assert.Equal(
            ["InfoboxMessageInterface: Unknown type SomethingNew", "InfoboxMessageInterface: Unknown type InfoboxMessageInterface"],
            log.Where(static line => line.Contains("Unknown type")));

        // Only the kind of notice 2 changes. The list returned before is refilled in place: notice
        // 1 is still the same object, while notice 2 is replaced by one of the new class.
        notices = notices.Replace("\"SitterAccessWarningInfoboxMessage\"", "\"WorldPeaceInfoboxMessage\"");
        client.Wait(InfoboxMessageInterface.PromiseCollectionGetByInfoboxMessages());
        Assert.Same(plus, list[0]);
        Assert.IsType<WorldPeaceInfoboxMessage>(list[1]);
    }

    [Fact]
    public void A_linked_report_of_a_kind_that_this_client_lacks_cannot_be_opened()
    {
        using var client = new ConnectedClient();
        // The pattern takes the name of the null field from the real answer and builds a new
        // answer in which that field holds an unknown kind. This way the test need not know the
        // field's name.
        client.World.Faults.ChangeAnswers(
            static answer => Regex.Replace(answer, """.*("\w+"):null.*""", """{"data":{$1:{"__typename":"SomethingNew"}}}"""), times: int.MaxValue, to: "");

        var opened = client.Wait(ReportInterface.PromiseGetByReport(5, "|key"));

        Assert.Contains("SomethingNew", opened.Error!.Message);
        // The failed report must leave nothing in the cache, or a later request could be served
        // from there.
        Assert.Null(CacheService.GetWithoutCheck(ReportInterface.GetRequestBodyPartByReport(5, "|key")));
    }

    [Fact]
    public void A_notification_keeps_what_an_answer_leaves_out()
    {
        var reward = Answers.Filled<RewardAddedNotification, RewardAddedNotificationDTO>("""{"id":1,"invitedPlayer":{"name":"Ida"},"reward":50}""");
        var truce = Answers.Filled<TruceNotification, TruceNotificationDTO>("""{"id":4,"startTime":100,"endTime":200,"starvationEnd":300,"type":"EASTER"}""");

        // Fill returns true because the reward falls from 50 to 0. A plain number that is left out
        // is reset, whereas the invited player is kept.
        Assert.True(reward.Fill<RewardAddedNotificationDTO>("""{"id":1}"""));

        Assert.Equal(("Ida", 0), (reward.invitedPlayer!.name, reward.reward));
        Assert.Equal("{id:4,startTime:100,endTime:200,starvationEnd:300,type:EASTER,}", truce.ToString());
    }
}
