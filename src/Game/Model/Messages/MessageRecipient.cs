namespace DODezade.Generated.GraphQL;

/// <summary>A player, or a group of the player's alliance.</summary>
public partial class MessageRecipient
{
    public MessageRecipient()
    {
    }

    public MessageRecipient(Player p) => player = p;

    /// <param name="specialRecipient">"[ally]", "[off]" or "[def]".</param>
    public MessageRecipient(string specialRecipient)
    {
        type = specialRecipient switch
        {
            "[ally]" => MessageRecipientType.ALLY,
            "[off]" => MessageRecipientType.OFF,
            "[def]" => MessageRecipientType.DEF,
            _ => MessageRecipientType.PLAYER,
        };
        this.specialRecipient = specialRecipient;
    }

    public MessageRecipient(MessageRecipient other) => (player, specialRecipient, type) = (other.player, other.specialRecipient, other.type);

    /// <summary>What a group is called when a message is sent to it.</summary>
    [ObservableValue] public string? specialRecipient { get; set => Set(ref field, value); }

    /// <summary>To whom a message is sent.</summary>
    public string? GetName() => type == MessageRecipientType.PLAYER ? player?.name.DecodeBrowserLine() : specialRecipient;

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        specialRecipient = type switch
        {
            MessageRecipientType.ALLY => "[ally]",
            MessageRecipientType.OFF => "[off]",
            MessageRecipientType.DEF => "[def]",
            _ => null,
        };
    }
}
