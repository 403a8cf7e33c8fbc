namespace DODezade.UIComponents.Windows.GoldShop;

/// <summary>A purchase that is under way, and how it ended.</summary>
public class BuyGoldInProgressPopup : DetailWindowController
{
    public enum State
    {
        WaitingForData,
        Success,
        Fail,
    }

    [ObservableValue] public State currentState { get; private set => Set(ref field, value); }

    /// <summary>The shop did not answer; the gold may still come.</summary>
    [ObservableValue] public bool isTimeoutError { get; private set => Set(ref field, value); }

    public void SetSuccess() => currentState = State.Success;

    public void SetFail(bool timeoutError) => (isTimeoutError, currentState) = (timeoutError, State.Fail);

    protected override void OnEnabled()
    {
        base.OnEnabled();
        currentState = State.WaitingForData;
    }
}
