namespace DODezade.UIComponents;

/// <summary>Says of a feature that it is still to come.</summary>
public sealed class WipClickHandler : ViewModel
{
    [UICallable]
    public void WipClicked() =>
        Toasts.Success("WIP_comingSoon");
}
