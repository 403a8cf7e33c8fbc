using System.Text.RegularExpressions;
using Velmora.LocalWorld.Data;
using Velmora.LocalWorld.Land;

namespace Velmora.LocalWorld.Simulation.Mail;

/// <summary>Carries messages. Neighbours write when they have a reason, and answer when they are written to.</summary>
public sealed partial class PostOffice(GameWorld world)
{
    private const int LongestSubject = 100;
    private const int LongestText = 10_000;
    private const int Most = 500;
    private const int AnswersAfter = 4 * 60;

    /// <summary>In which no text comes twice.</summary>
    private const int Month = 30 * Duration.Day;

    /// <summary>Between two letters for one reason, from one neighbour or from all.</summary>
    private const int SilenceOfOne = 14 * Duration.Day;

    private const int SilenceOfAll = 3 * Duration.Day;
    private const int MostADay = 2;

    private readonly Comrades comrades = new(world);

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
    private void Deliver(int senderId, Player reader, string subject, string text, LetterKind kind, string? topic)
    {
        if (reader != world.Human && senderId != world.Human.Id)
            return;
        var letter = new Letter { SenderId = senderId, RecipientId = reader.Id, Subject = subject, Text = text, Kind = kind, Topic = topic };
        Put(letter);
        if (IsNote(letter))
            Split(letter);
    }

    private bool IsNote(Letter letter) => letter.SenderId == world.Human.Id && letter.RecipientId == world.Human.Id;

    /// <summary>Of a note to himself the player has two letters: what he throws away under "Sent" stays where he has received it.</summary>
    private void Split(Letter note)
    {
        note.IsGoneForSender = true;
        world.State.Letters.Insert(world.State.Letters.IndexOf(note), new Letter
        {
            Id = world.NextId(),
            SenderId = note.SenderId,
            RecipientId = note.RecipientId,
            Subject = note.Subject,
            Text = note.Text,
            Kind = note.Kind,
            Topic = note.Topic,
            SentAt = note.SentAt,
            IsGoneForRecipient = true,
        });
    }

    /// <summary>The world greets whoever comes for the first time.</summary>
    internal void Welcome(string occasion, params (string, string)[] names) => Write(0, occasion, LetterKind.Welcome, names);

    /// <summary>The player's own people have something to tell.</summary>
    internal void Warn(string occasion, params (string, string)[] names) => Write(0, occasion, LetterKind.Private, names);

    /// <summary>When somebody writes back, sooner in a fast world; nothing while all letters are answered.</summary>
    internal long? NextAnswer => Unanswered?.SentAt + Math.Max(1, AnswersAfter / world.Speed);

    private Letter? Unanswered =>
        world.State.Letters.FindLast(letter => letter is { IsAnswered: false, Kind: not LetterKind.Welcome } && letter.SenderId == world.Human.Id && !IsNote(letter));

    /// <summary>
    /// Neighbours answer when they are written to, and his alliance helps whoever is attacked and asks for it, or says why not. Whoever has none yet and writes to a leader is invited.
    /// </summary>
    internal void Answer()
    {
        if (Unanswered is not { } open)
            return;
        (open.IsAnswered, open.IsRead) = (true, true);
        var readers = world.State.Players.Where(player => open.Kind == LetterKind.Private ? player.Id == open.RecipientId : world.AreFriends(player, world.Human)).ToList();
        if (comrades.Help(world.Human, readers) is { } help)
            Write(help.Friend.Id, "comrade", LetterKind.Private, ("place", help.Village.Name));
        else if (comrades.Excuse(world.Human, readers) is { } excuse)
            Write(excuse.Friend.Id, "too-far", LetterKind.Private, ("place", excuse.Village.Name));
        else if (open.Kind == LetterKind.Private && world.FindPlayer(open.RecipientId) is { } friend)
        {
            if (world.Human.AllianceId is null && world.AllianceOf(friend) is { } alliance && alliance.LeaderId == friend.Id
                && !alliance.Invitations.Exists(invitation => invitation.PlayerId == world.Human.Id) && world.Leagues.HasRoom(alliance))
            {
                world.Leagues.Invite(friend, world.Human);
                Write(friend.Id, "invitation", LetterKind.Private, ("alliance", alliance.Name));
                return;
            }

            Write(friend.Id, "answer", LetterKind.Private, ("subject", WithoutPrefix(open.Subject)));
        }
    }

    /// <summary>An answer to an answer is headed like the first one.</summary>
    private static string WithoutPrefix(string subject) => subject[AnswerPrefix().Match(subject).Length..];

    [GeneratedRegex(@"^(RE(\^\d+)?: )+")]
    private static partial Regex AnswerPrefix();

    /// <summary>A neighbour writes to the player, unless he or others have done so for the same reason lately, or there were enough letters today.</summary>
    internal void WriteAs(Player neighbour, string occasion, params (string, string)[] names)
    {
        var recent = world.State.Letters.TakeWhile(letter => letter.SentAt > world.Now - Month).Where(static letter => letter is { Occasion: not (null or "answer"), SenderId: > 0 }).ToList();
        var same = recent.FindAll(letter => letter.Occasion == occasion);
        if (recent.Count(letter => letter.SentAt > world.Now - Duration.Day) < MostADay
            && same.Count < LetterText.For(occasion).Count && !same.Exists(letter => letter.SentAt > world.Now - (letter.SenderId == neighbour.Id ? SilenceOfOne : SilenceOfAll)))
            Write(neighbour.Id, occasion, LetterKind.Private, names);
    }

    /// <summary>What the player has asked somebody is answered, however many letters there were today.</summary>
    internal void AnswerAs(Player neighbour, string occasion, params (string, string)[] names) => Write(neighbour.Id, occasion, LetterKind.Private, names);

    /// <summary>Nobody reads the same words twice before he has read all others, and nothing from those he ignores.</summary>
    private void Write(int senderId, string occasion, LetterKind kind, params (string Gap, string Value)[] names)
    {
        if (world.Human.Profile.Ignored.Contains(senderId))
            return;
        Put(new Letter
        {
            SenderId = senderId,
            RecipientId = world.Human.Id,
            Occasion = occasion,
            Choice = world.State.Letters.Find(letter => letter.Occasion == occasion) is { } last ? last.Choice + 1 : (int)(Chance.Hash(world.Settings.Seed, occasion.Length, senderId) % 4),
            Names = names.Append(("player", world.Human.Name)).ToDictionary(static name => name.Item1, static name => name.Item2),
            Kind = kind,
        });
    }

    private void Put(Letter letter)
    {
        (letter.Id, letter.SentAt) = (world.NextId(), world.Now);
        world.State.Letters.Insert(0, letter);
        world.State.Letters.KeepNewest(Most, other => !other.IsArchived || IsGone(other), IsGone);
    }

    private bool IsGone(Letter letter) =>
        (letter.IsGoneForSender || letter.SenderId != world.Human.Id) && (letter.IsGoneForRecipient || letter.RecipientId != world.Human.Id);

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
