using System.Text.Json;

namespace DODezade.UIComponents.Windows.Messages;

// A letter is kept on the device until it is sent or thrown away. What the end of a session, of the program or of the whole machine has
// taken out of the player's hands, or a way to the map, he finds in the next message that he begins.
public partial class NewMessagePopupController
{
    private const string KeptKey = "unsentLetters";
    private const double SecondsBetweenCopies = 2;

    /// <summary>The letter that is being sent. Until that has failed nobody is to write it once more.</summary>
    private static (string Id, int Session) onTheWay;

    private (string World, int Player) writer;
    private string id = "";

    private static List<Letter> Kept
    {
        get
        {
            try
            {
                return JsonSerializer.Deserialize<List<Letter>>(Preferences.Protected.GetText(KeptKey, "[]")) ?? [];
            }
            catch (JsonException)
            {
                return [];
            }
        }
        set
        {
            if (value.Count == 0)
                Preferences.Protected.Delete(KeptKey);
            else
                Preferences.Protected.SetText(KeptKey, JsonSerializer.Serialize(value));
        }
    }

    public void TakeUpLost()
    {
        if (Kept.Find(letter => (letter.World, letter.Writer) == writer && (letter.Id, Http.Session) != onTheWay) is not { } lost)
            return;
        id = lost.Id;
        (subject, message, messageTopic) = (lost.Subject, lost.Text, lost.Topic);
        RecipientsChosen([.. lost.Players.Select(static id => new MessageRecipient(Player.Get(id))), .. lost.Groups.Select(static name => new MessageRecipient(name))]);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        writer = (StageServiceProvider.Get<IAuthorizationService>().CurrentServerUuid, OwnPlayer.Get().id);
        id = Guid.NewGuid().ToString();
        if (IsLetter)
            RepeatedCallHelper.RepeatedCallingUnique(Keep, SecondsBetweenCopies, Node);
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        RepeatedCallHelper.StopRepeatedCalling(Keep);
        Keep();
    }

    private void Keep()
    {
        if (!IsLetter)
            return;
        if (!HasUnsaved)
        {
            Forget(id);
            return;
        }

        var letter = new Letter(id, writer.World, writer.Player, subject, message, messageTopic,
            [.. recipients.Select(static recipient => recipient.player?.id).OfType<int>()], [.. recipients.Select(static recipient => recipient.specialRecipient).OfType<string>()]);
        Kept = [.. Kept.Where(other => other.Id != id), letter];
    }

    private static void Forget(string id)
    {
        if (Kept is var kept && kept.RemoveAll(letter => letter.Id == id) > 0)
            Kept = kept;
    }

    private sealed record Letter(string Id, string World, int Writer, string Subject, string Text, MessageTopic? Topic, int[] Players, string[] Groups);
}
