using System.Text.Json;

namespace DODezade.UIComponents.Windows.Messages;

// A letter is kept on the device until it is sent or thrown away. What the end of a session, of the program or of the whole machine has
// taken out of the player's hands, or a way to the map, he finds in the next message that he begins. Several programs may write at once:
// each letter has a key of its own, and is held while somebody writes it.
public partial class NewMessagePopupController
{
    private const string KeptKey = "unsentLetter/";

    private const double SecondsBetweenCopies = 2;

    /// <summary>The letter that is being sent. Until that has failed nobody is to write it once more.</summary>
    private static (string Key, int Session) onTheWay;

    private (string World, int Player) writer;
    private string key = "";
    private IDisposable? claim;

    public void TakeUpLost()
    {
        Preferences.Protected.ReadAgain(KeptKey);
        foreach (var kept in Preferences.Protected.Keys.Where(static key => key.StartsWith(KeptKey, StringComparison.Ordinal)).Order(StringComparer.Ordinal))
        {
            if (Read<Letter>(kept) is not { } lost || (lost.World, lost.Writer) != writer || (kept, Http.Session) == onTheWay || Preferences.Protected.Claim(kept) is not { } taken)
                continue;
            Release();
            (key, claim) = (kept, taken);
            (subject, message, messageTopic) = (lost.Subject, lost.Text, lost.Topic);
            RecipientsChosen([.. lost.Players.Select(static id => new MessageRecipient(Player.Get(id))), .. lost.Groups.Select(static name => new MessageRecipient(name))]);
            return;
        }
    }

    /// <summary>What is being written here waits for the next message that the player begins, and another one can take its place.</summary>
    public void PutAside()
    {
        if (!HasUnsaved)
            return;
        Keep();
        Release();
        Hold();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        writer = (StageServiceProvider.Get<IAuthorizationService>().CurrentServerUuid, OwnPlayer.Get().id);
        if (!IsLetter)
            return;
        Hold();
        RepeatedCallHelper.RepeatedCallingUnique(Keep, SecondsBetweenCopies, Node);
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        RepeatedCallHelper.StopRepeatedCalling(Keep);
        Keep();
        Release();
    }

    private static T? Read<T>(string key) where T : class
    {
        try
        {
            return JsonSerializer.Deserialize<T>(Preferences.Protected.GetText(key));
        }
        catch (JsonException)
        {
            return null;
        }
    }

    private void Keep()
    {
        if (!IsLetter)
            return;
        if (HasUnsaved)
            Preferences.Protected.SetText(key, JsonSerializer.Serialize(Address(new(writer.World, writer.Player, subject, message, messageTopic, [], []), recipients)));
        else
            Preferences.Protected.Delete(key);
    }

    /// <summary>Whoever has closed a letter on its way finds it again for those whom it didn't reach.</summary>
    private static void Readdress(string key, IReadOnlyCollection<MessageRecipient> unreached)
    {
        if (Read<Letter>(key) is { } kept)
            Preferences.Protected.SetText(key, JsonSerializer.Serialize(Address(kept, unreached)));
    }

    private static Letter Address(Letter letter, IReadOnlyCollection<MessageRecipient> recipients) => letter with
    {
        Players = [.. recipients.Select(static recipient => recipient.player?.id).OfType<int>()],
        Groups = [.. recipients.Select(static recipient => recipient.specialRecipient).OfType<string>()],
    };

    private void Hold()
    {
        key = KeptKey + Guid.CreateVersion7(Clock.Now);
        claim = Preferences.Protected.Claim(key);
    }

    private void Release()
    {
        claim?.Dispose();
        claim = null;
    }

    private sealed record Letter(string World, int Writer, string Subject, string Text, MessageTopic? Topic, int[] Players, string[] Groups);
}
