using Velmora.LocalWorld.Data;
using Velmora.LocalWorld.Land;

namespace Velmora.LocalWorld.Simulation.Mail;

/// <summary>Carries messages. Neighbours write now and then, and answer when they are written to.</summary>
public sealed class PostOffice(GameWorld world)
{
    private const int LongestSubject = 100;
    private const int LongestText = 10_000;
    private const int Most = 500;
    private const int AnswersAfter = 20 * 60;
    private const int Remembered = 6;

    public IEnumerable<Letter> To(Player player) => world.State.Letters.Where(letter => letter.RecipientId == player.Id && !letter.IsGoneForRecipient);

    public IEnumerable<Letter> From(Player player) => world.State.Letters.Where(letter => letter.SenderId == player.Id && !letter.IsGoneForSender);

    /// <param name="recipient">A player's name, or a group of the alliance.</param>
    public void Send(Player sender, string recipient, string subject, string text, string? topic)
    {
        if (subject.Trim().Length is 0 or > LongestSubject)
            throw new RefusedException($"A subject has 1 to {LongestSubject} characters.");
        if (text.Trim().Length is 0 or > LongestText)
            throw new RefusedException($"A message has 1 to {LongestText} characters.");

        var (readers, kind) = Readers(sender, recipient.Trim());
        var all = readers.ToList();
        if (all.Count == 0)
            throw new RefusedException("There is nobody who could read this.");

        // What the player writes to a group is one message, and neighbours need no copies.
        foreach (var reader in sender == world.Human ? all.Take(1) : all)
            Deliver(sender.Id, reader, subject, text, kind, topic);
    }

    public bool Exists(string recipient) => FindPlayer(recipient.Trim()) is not null;

    /// <summary>Only letters that the player writes or reads are kept.</summary>
    internal void Deliver(int senderId, Player reader, string subject, string text, LetterKind kind = LetterKind.Private, string? topic = null)
    {
        if (reader != world.Human && senderId != world.Human.Id)
            return;

        world.State.Letters.Insert(0, new Letter
        {
            Id = world.NextId(),
            SenderId = senderId,
            RecipientId = reader.Id,
            Subject = subject,
            Text = text,
            Kind = kind,
            Topic = topic,
            SentAt = world.Now,
        });
        if (world.State.Letters.Count > Most)
            world.State.Letters.RemoveAt(Most);
    }

    /// <summary>The world greets whoever comes for the first time.</summary>
    internal void Welcome() => Deliver(senderId: 0, world.Human, "Welcome",
        LetterTexts.For("welcome")[0].Replace("{player}", world.Human.Name, StringComparison.Ordinal), LetterKind.Welcome);

    /// <summary>What neighbours write of their own accord, and what they answer.</summary>
    internal void Chat()
    {
        var open = world.State.Letters.Find(letter => letter is { IsAnswered: false, Kind: LetterKind.Private } && letter.SenderId == world.Human.Id
            && letter.SentAt < world.Now - AnswersAfter);
        if (open is not null && world.FindPlayer(open.RecipientId) is { } friend)
        {
            (open.IsAnswered, open.IsRead) = (true, true);
            Deliver(friend.Id, world.Human, "Re: " + open.Subject, Choose("answer", open.Id));
        }
    }

    internal void WriteAs(Player neighbour, string occasion)
    {
        var text = Choose(occasion, neighbour.Id);
        Deliver(neighbour.Id, world.Human, text.Split('.', '!', '?')[0], text);
    }

    private string Choose(string occasion, int seed)
    {
        // Nobody likes to read the same words twice in a row.
        var all = LetterTexts.For(occasion).Select(text => text.Replace("{player}", world.Human.Name, StringComparison.Ordinal)).ToList();
        var fresh = all.Where(text => !world.State.Letters.Take(Remembered).Any(letter => letter.Text == text)).ToList();
        var texts = fresh.Count > 0 ? fresh : all;
        return texts[(int)(Chance.Hash(world.Settings.Seed, seed, (int)(world.Now / 3600)) % (uint)texts.Count)];
    }

    private (IEnumerable<Player> Readers, LetterKind Kind) Readers(Player sender, string recipient)
    {
        if (recipient is not ("[ally]" or "[off]" or "[def]"))
            return ([FindPlayer(recipient) ?? throw new RefusedException($"Nobody here is called {recipient}.")], LetterKind.Private);

        var alliance = world.AllianceOf(sender) ?? throw new RefusedException("You have no alliance.");
        alliance.Check(sender, AllianceRights.Message);
        var members = world.MembersOf(alliance).Where(member => member != sender);
        return recipient switch
        {
            "[off]" => (members.Where(member => alliance.MemberOf(member).Role == MemberRole.Attacker), LetterKind.AllianceOff),
            "[def]" => (members.Where(member => alliance.MemberOf(member).Role == MemberRole.Defender), LetterKind.AllianceDef),
            _ => (members, LetterKind.Alliance),
        };
    }

    private Player? FindPlayer(string name) => world.State.Players.Find(player => player.Name.Equals(name, StringComparison.OrdinalIgnoreCase));
}
