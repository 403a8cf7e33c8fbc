using System.Text.Json;
using Velmora.Game.Session;

namespace DODezade.UIComponents.Windows.Messages;

// What the end of a session or of the program has taken out of the player's hands, he finds in the next message that he begins.
public partial class NewMessagePopupController
{
    private const string LostKey = "unsentLetter";

    private (string World, int Player) writer;

    private static Letter? Lost
    {
        get
        {
            try
            {
                return Preferences.Protected.GetText(LostKey) is { Length: > 0 } stored ? JsonSerializer.Deserialize<Letter>(stored) : null;
            }
            catch (JsonException)
            {
                return null;
            }
        }
    }

    public void TakeUpLost()
    {
        if (Lost is not { } letter || (letter.World, letter.Writer) != writer)
            return;
        Preferences.Protected.Delete(LostKey);
        (subject, message, messageTopic) = (letter.Subject, letter.Text, letter.Topic);
        RecipientsChosen([.. letter.Players.Select(static id => new MessageRecipient(Player.Get(id))), .. letter.Groups.Select(static name => new MessageRecipient(name))]);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        writer = (StageServiceProvider.Get<IAuthorizationService>().CurrentServerUuid, OwnPlayer.Get().id);
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        if (IsLetter && HasUnsaved && (Device.IsQuitting || LostSession.Reason != SessionLoss.None))
        {
            Preferences.Protected.SetText(LostKey, JsonSerializer.Serialize(new Letter(writer.World, writer.Player, subject, message, messageTopic,
                [.. recipients.Select(static recipient => recipient.player?.id).OfType<int>()], [.. recipients.Select(static recipient => recipient.specialRecipient).OfType<string>()])));
        }
    }

    private sealed record Letter(string World, int Writer, string Subject, string Text, MessageTopic? Topic, int[] Players, string[] Groups);
}
