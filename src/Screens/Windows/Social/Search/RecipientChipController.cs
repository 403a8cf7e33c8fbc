namespace Velmora.Screens.Social.Messages;

/// <summary>Writes down whom a message is for.</summary>
public sealed class RecipientChipController : InjectableViewModel
{
    [ObservableValue, InjectableValue(hasToBeSet = false)]
    public MessageRecipient? recipient { get; set { SetObject(ref field, value); NotifyObservers(nameof(name)); } }

    [ObservableValue]
    public string name => recipient is null ? ""
        : recipient.type == MessageRecipientType.PLAYER ? recipient.player?.nameDecoded ?? "" : Translate.DoTranslate("messages_ownAlliance_" + recipient.specialRecipient);
}
