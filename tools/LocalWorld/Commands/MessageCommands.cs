/*
 * Registers the endpoints for letters and letter templates. Marking, archiving and recovering run
 * through Change, which only looks at the letters that Post.To gives for the caller; deleting
 * scans the letters of the whole world, because a sender may delete as well. Ids that match no
 * letter are passed over without an error there. Templates are kept on the player, and creating
 * and replacing one share Save.
 */
using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Commands;

internal static class MessageCommands
{
    public static void AddTo(CommandTable table)
    {
        table.On("POST message/send", call =>
        {
            // Without recipients the loop still runs once, with an empty name, so that Send gets
            // to judge the request instead of it passing as a silent success. An empty topic is
            // handed on as null.
            foreach (var recipient in call.Texts("recipients").DefaultIfEmpty(""))
                call.World.Post.Send(call.Player, recipient, call.Text("subject"), call.Text("message"), call.Text("topic") is { Length: > 0 } topic ? topic : null);
        });
        // Any mark other than "read" makes the letters unread.
        table.On("POST message/mark", call => Change(call, letter => letter.IsRead = call.Text("mark") == "read"));
        table.On("POST message/archive", call =>
        {
            call.CheckClub(ReportCommands.ArchiveNeedsClub);
            Change(call, letter => letter.IsArchived = true);
        });
        table.On("POST message/recover", call => Change(call, letter => letter.IsArchived = false));
        table.On("DELETE message", Delete);
        table.On("POST message/spam-report", call =>
        {
            var letter = call.World.Post.To(call.Player).FirstOrDefault(letter => letter.Id == call.Int("messageId"))
                ?? throw new RefusedException("This message is gone.");
            letter.SpamReason = call.Text("spamReason");
        });
        table.On("POST message/check-recipient", call =>
        {
            if (call.Texts("recipients").FirstOrDefault(name => !call.World.Post.Exists(name)) is { } unknown)
                throw new RefusedException($"Nobody here is called {unknown}.");
        });
        table.On("POST message-templates", call => Save(call, new LetterTemplate { Id = call.World.NextId() }));
        // The template is looked up before Save runs, so a missing one is refused before anything
        // is written.
        table.On("PUT message-templates/{id}", call => Save(call, call.Player.Templates.Find(template => template.Id == call.Number(0))
            ?? throw new RefusedException("This template is gone.")));
        table.On("POST message-templates/bulk-delete", call =>
        {
            var gone = call.Numbers("templates").ToHashSet();
            call.Player.Templates.RemoveAll(template => gone.Contains(template.Id));
        });
    }

    private static void Change(Call call, Action<Letter> change)
    {
        var ids = call.Numbers("id").ToHashSet();
        foreach (var letter in call.World.Post.To(call.Player).Where(letter => ids.Contains(letter.Id)))
            change(letter);
    }

    /// <summary>A message is gone for whoever deletes it; the other one keeps his copy.</summary>
    private static void Delete(Call call)
    {
        var ids = call.Numbers("id").ToHashSet();
        foreach (var letter in call.World.State.Letters.Where(letter => ids.Contains(letter.Id)))
        {
            // Or-ing keeps a flag that was set earlier. A letter to oneself gets both flags at
            // once, and a letter between two other players matches neither side and stays as it
            // is.
            letter.IsGoneForRecipient |= letter.RecipientId == call.Player.Id;
            letter.IsGoneForSender |= letter.SenderId == call.Player.Id;
        }
    }

    private static object Save(Call call, LetterTemplate template)
    {
        (template.Subject, template.Text) = (call.Text("subject"), call.Text("message"));
        // A player number of zero or less becomes null, which leaves only the type to say who is
        // meant.
        template.Recipients = [.. call.List("recipients")
            .Select(recipient => new TemplateRecipient(recipient.Text("type"), recipient.Int("player") is > 0 and var id ? id : null))];
        // A replaced template is in the list already and was changed in place; only a new one has
        // to be added.
        if (!call.Player.Templates.Contains(template))
            call.Player.Templates.Add(template);
        return new
        {
            id = template.Id,
            playerId = call.Player.Id,
            subject = template.Subject,
            message = template.Text,
            recipients = template.Recipients.Select(recipient => new { type = recipient.Group, player = recipient.PlayerId }),
        };
    }
}
