namespace DODezade.Generated.GraphQL;

public partial class Message
{
    /// <summary>The text to show; bold is all the markup that is left in it.</summary>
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
        messageDecoded = message.DecodeBrowserHtmlString().StripHtmlTags().Replace("\r", "", StringComparison.Ordinal);
        subjectDecoded = subject.DecodeBrowserHtmlString();
        nonPlayerSenderTranslationKey = senderType switch
        {
            SenderType.SUPPORT => "nachrichten.support",
            SenderType.AMBASSADOR => "allianz.ambassador",
            SenderType.MODERATOR => "nachrichten.moderator",
            _ => null,
        };
    }
}
