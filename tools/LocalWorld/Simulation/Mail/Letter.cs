using Velmora.LocalWorld.Data;

namespace Velmora.LocalWorld.Simulation.Mail;

/// <summary>One copy of a message: what one player wrote to another.</summary>
public sealed class Letter
{
    public int Id { get; set; }

    /// <summary>0 when the world itself writes.</summary>
    public int SenderId { get; set; }

    public int RecipientId { get; set; }

    /// <summary>Why a neighbour wrote it: then his words are chosen when somebody reads them, in the reader's language.</summary>
    public string? Occasion { get; set; }

    /// <summary>Which of the texts for the occasion, from 0.</summary>
    public int Choice { get; set; }

    /// <summary>What stands in the gaps of the text.</summary>
    public Dictionary<string, string> Names { get; set; } = [];

    public string Subject { get => Written is { } text ? LetterText.Fill(text.Subject, Names) : field; set; } = "";
    public string Text { get => Written is { } text ? LetterText.Fill(text.Text, Names) : field; set; } = "";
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

    private LetterText? Written => Occasion is { } occasion && LetterText.For(occasion) is { Count: > 0 } texts ? texts[Choice % texts.Count] : null;
}

public enum LetterKind
{
    Private,
    Alliance,
    AllianceOff,
    AllianceDef,
    Welcome,
}
