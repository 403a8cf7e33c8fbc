namespace Velmora.LocalWorld.Simulation.Mail;

/// <summary>One copy of a message: what one player wrote to another.</summary>
public sealed class Letter
{
    public int Id { get; set; }

    /// <summary>0 when the world itself writes.</summary>
    public int SenderId { get; set; }

    public int RecipientId { get; set; }
    public string Subject { get; set; } = "";
    public string Text { get; set; } = "";
    public LetterKind Kind { get; set; }

    /// <summary>As the wire names it; none for most.</summary>
    public string? Topic { get; set; }

    public long SentAt { get; set; }
    public bool IsRead { get; set; }
    public bool IsArchived { get; set; }
    public bool IsGoneForSender { get; set; }
    public bool IsGoneForRecipient { get; set; }
    public string? SpamReason { get; set; }

    /// <summary>A neighbour has written back.</summary>
    public bool IsAnswered { get; set; }
}

public enum LetterKind
{
    Private,
    Alliance,
    AllianceOff,
    AllianceDef,
    Welcome,
}
