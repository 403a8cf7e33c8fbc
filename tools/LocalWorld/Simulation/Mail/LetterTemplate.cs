namespace Velmora.LocalWorld.Simulation.Mail;

/// <summary>A text that a player keeps to send it again.</summary>
public sealed class LetterTemplate
{
    public int Id { get; set; }
    public string Subject { get; set; } = "";
    public string Text { get; set; } = "";
    public List<TemplateRecipient> Recipients { get; set; } = [];
}

/// <param name="Group">"player", or the name of a group such as "[ally]".</param>
public sealed record TemplateRecipient(string Group, int? PlayerId);
