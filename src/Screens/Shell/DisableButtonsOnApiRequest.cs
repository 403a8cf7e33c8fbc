using RADadedudev.GraphQL.BackendCommunication;
using RADadedudev.PointerExtension;
using RestAPI.Client;

namespace Velmora.Screens.Shell;

/// <summary>
/// Keeps a second press from reaching the server: a button that is clicked while requests run is disabled until none runs any more.
/// The click's own action comes first, so one that starts a request locks its own button.
/// </summary>
public sealed class DisableButtonsOnApiRequest : Behaviour
{
    private readonly List<ToggledButton> buttonsWaitingToGetActiveAgain = [];

    /// <summary>Sent and not yet ended. What is sent again after a failure does not count.</summary>
    public int RunningRequests { get; set => field = Math.Max(0, value); }

    protected override void OnCreated()
    {
        PointerDatabinding.globalClickCallback = OnClick;
        ApiClient.ApiRequestSent += CountUp;
        ApiClient.ApiRequestFinished += CountDown;
        GraphQLRequestsManager.RequestSent += CountUp;
        GraphQLRequestsManager.RequestFinished += CountDown;
    }

    protected override void OnFrame()
    {
        if (RunningRequests > 0 || buttonsWaitingToGetActiveAgain.Count == 0)
            return;
        foreach (var button in buttonsWaitingToGetActiveAgain)
        {
            if (IsMissing(button))
                continue;
            button.isDisabled = false;
            if (button.TrySibling<PointerDatabinding>(out _))
                Databinding.ReInitializeAllUnder(button.Node);
        }
        buttonsWaitingToGetActiveAgain.Clear();
    }

    protected override void OnDestroyed()
    {
        if (PointerDatabinding.globalClickCallback == OnClick)
            PointerDatabinding.globalClickCallback = null;
        ApiClient.ApiRequestSent -= CountUp;
        ApiClient.ApiRequestFinished -= CountDown;
        GraphQLRequestsManager.RequestSent -= CountUp;
        GraphQLRequestsManager.RequestFinished -= CountDown;
    }

    private void CountUp(object request) => RunningRequests++;

    private void CountDown(object request) => RunningRequests--;

    private void OnClick(Node clicked)
    {
        if (RunningRequests == 0 || clicked.Get<ToggledButton>() is not { isDisabled: false } button)
            return;
        Later.NextFrame(() =>
        {
            if (IsMissing(button) || button.isDisabled)
                return;
            button.isDisabled = true;
            buttonsWaitingToGetActiveAgain.Add(button);
        });
    }
}
