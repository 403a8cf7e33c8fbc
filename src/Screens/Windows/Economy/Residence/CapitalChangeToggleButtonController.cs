/*
 * Opens the popup that makes the current village the capital and blocks a second request
 * meanwhile. The popup reports back through OnRequest: a request that was made sets madeRequest, a
 * failed one clears it. After a success it stays set until the village's own data says that it is
 * the capital, or until the player goes to another village.
 */
using DODezade.Utilities;

namespace DODezade.UIComponents.Windows;

/// <summary>Makes a village the capital; while that is under way it can't be asked for again.</summary>
public class CapitalChangeToggleButtonController : VDMViewModel
{
    private OwnVillage? village;
    private ChangeCapitalPopupController? capitalController;

    [ObservableValue] public bool madeRequest { get; private set => Set(ref field, value); }

    [UICallable]
    public virtual ChangeCapitalPopupController? ShowCapitalChangePopup()
    {
        if (madeRequest)
            return null;
        // Such a village is refused here with a warning, before any popup opens.
        if (village?.isWW == true)
        {
            Toasts.Warning("plus.notPossibleInWWVillage");
            return null;
        }

        capitalController = Opener.ShowPopup<ChangeCapitalPopupController>(DetailWindows.PalaceSetCapitalPopup);
        // The popup knows nothing of this button but the callback, which has to be set before the
        // player can confirm.
        capitalController?.OnRequest = OnRequest;
        return capitalController;
    }

    public void ChangeMadeRequest(bool value) => madeRequest = value;

    public void OnRequest(CapitalChangeRequestState state) => madeRequest = state == CapitalChangeRequestState.RequestMade;

    public void OnMainVillageChanged()
    {
        // Runs on each change of the village, so the type is checked: other changes must not free
        // the button while the request is under way.
        if (village?.typeEnum == OwnVillage.Type.MainVillage)
            madeRequest = false;
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        StageServiceProvider.Instance?.GetService<IVillageChangeService>()?.CallWithNewVillageData(CurrentVillageChanged);
    }

    private void CurrentVillageChanged(OwnVillage next)
    {
        // What was asked for another one doesn't hold this one up.
        if (village?.id != next.id)
            madeRequest = false;
        village = next;
        ObserveWholeOnly(village, OnMainVillageChanged);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        // The popup may outlive the button and must not report to one that is gone.
        capitalController?.OnRequest = null;
    }
}

public enum CapitalChangeRequestState
{
    RequestMade,
    RequestFailed,
}
