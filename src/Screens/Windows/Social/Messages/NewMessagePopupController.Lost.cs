using Velmora.Framework;
using Velmora.Game.Session;

namespace DODezade.UIComponents.Windows.Messages;

// What the end of a session has taken out of the player's hands, he finds in the next message that he begins.
public partial class NewMessagePopupController
{
    private static Letter? lost;

    private (string World, int Player) writer;

    static NewMessagePopupController() => ProcessState.OnReset(static () => lost = null);

    public void TakeUpLost()
    {
        if (lost is not { } letter || letter.Writer != writer)
            return;
        lost = null;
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
        if (LostSession.Reason != SessionLoss.None && content != begunWith)
        {
            lost = new(writer, subject, message, messageTopic,
                [.. recipients.Select(static recipient => recipient.player?.id).OfType<int>()], [.. recipients.Select(static recipient => recipient.specialRecipient).OfType<string>()]);
        }
    }

    private sealed record Letter((string World, int Player) Writer, string Subject, string Text, MessageTopic? Topic, int[] Players, string[] Groups);
}
