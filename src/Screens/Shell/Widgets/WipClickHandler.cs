using DODezade.Interfaces;

namespace DODezade.UIComponents;

/// <summary>Says of a feature that it is still to come.</summary>
public sealed class WipClickHandler : ViewModel
{
    [UICallable]
    public void WipClicked() =>
        StageServiceProvider.Get<ISharedUIService>().ToastMessageController?.ShowMessage(Translate.DoTranslate("WIP_comingSoon"), ToastMessageType.Success);
}
