namespace Velmora.Screens.Social.Messages;

/// <summary>Writes down whom a message is for.</summary>
public sealed class RecipientChipController : InjectableViewModel
{
    [ObservableValue, InjectableValue(hasToBeSet = false)]
    public MessageRecipient? recipient
    {
        get;
        set
        {
            StopObserving(field?.player);
            SetObject(ref field, value);
            // Of a letter that is found again only the numbers of its readers are known.
            ObserveWhole(field?.player, ShowName, deepObserve: false, instantlyCallWhenFilled: false);
            ShowName();
        }
    }

    [ObservableValue]
    public string name => recipient is null ? ""
        : recipient.type == MessageRecipientType.PLAYER ? recipient.player?.nameDecoded ?? "" : Translate.DoTranslate("messages_ownAlliance_" + recipient.specialRecipient);

    private void ShowName() => NotifyObservers(nameof(name));
}
