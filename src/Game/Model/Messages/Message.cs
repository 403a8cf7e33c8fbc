using System.Text.RegularExpressions;

namespace DODezade.Generated.GraphQL;

public partial class Message
{
    /// <summary>As its reader sees it and could have typed it: bold words stand in the sign that players use for them.</summary>
    [ObservableValue] public string messageDecoded { get; private set => Set(ref field, value); } = "";

    /// <summary>To be shown as plain text: whoever wrote it chose every letter.</summary>
    [ObservableValue] public string subjectDecoded { get; private set => Set(ref field, value); } = "";

    /// <summary>Ticked in a list.</summary>
    [ObservableValue] public bool selected { get; set => Set(ref field, value); }

    /// <summary>What a sender is called who is no player.</summary>
    [ObservableValue] public string? nonPlayerSenderTranslationKey { get; private set => Set(ref field, value); }

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        // Tags go first: afterwards nobody can tell them from a "<" that was typed.
        var text = Bold().Replace(LineBreak().Replace(message ?? "", "\n"), "[$1b]");
        messageDecoded = text.StripHtmlTags().DecodeBrowserHtmlString().Replace("\r", "", StringComparison.Ordinal);
        subjectDecoded = subject.DecodeBrowserLine();
        nonPlayerSenderTranslationKey = senderType switch
        {
            SenderType.SUPPORT => "nachrichten.support",
            SenderType.AMBASSADOR => "allianz.ambassador",
            SenderType.MODERATOR => "nachrichten.moderator",
            _ => null,
        };
    }

    [GeneratedRegex("<br ?/?>|</br>")]
    private static partial Regex LineBreak();

    [GeneratedRegex("<(/?)(?:b|strong)>")]
    private static partial Regex Bold();
}
