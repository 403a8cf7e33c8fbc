using DODezade.Utilities;
using RADadedudev.GraphQL.BackendCommunication;
using RestAPI.Client;

namespace DODezade.MainUI;

/// <summary>Tells the player to wait when an answer takes long, and others when nothing is under way any more.</summary>
public class WaitForBackendScreenController : ViewModel
{
    // From when on the player sees that he waits for it.
    private readonly Dictionary<object, double> requests = new(ReferenceEqualityComparer.Instance);
    private List<Action> onFinished = [];
    private double? changingSince;

    [ObservableValue] public bool isActive { get; private set => Set(ref field, value); }

    /// <summary>The player can press nothing meanwhile.</summary>
    [ObservableValue] public bool blockInteractions { get; private set => Set(ref field, value); }

    /// <summary>Neither while the shown village is being left, unless that takes long: then he can look around, and only orders are refused.</summary>
    [ObservableValue] public bool isVillageChanging { get; private set => Set(ref field, value); }

    /// <summary>Seconds that an answer may take before the player is told.</summary>
    [Stored] public float ShowUpDelay { get; set; } = 2;

    public virtual void Init() => StageServiceProvider.Get<ISharedUIService>().WaitForBackendScreenController = this;

    /// <summary>From now on every question and command to the server counts.</summary>
    public void FollowConnection()
    {
        LeaveConnection();
        ApiClient.ApiRequestSent += Show;
        ApiClient.ApiRequestFinished += OnResponse;
        GraphQLRequestsManager.RequestSent += Show;
        GraphQLRequestsManager.RequestFinished += OnResponse;
    }

    public virtual void Show(object? requestObj, bool showImmediately, bool shouldBlockInteractions)
    {
        if (requestObj is null)
            return;
        requests[requestObj] = GameHelper.GetExactTimestamp() + (showImmediately ? 0 : ShowUpDelay);
        Refresh();
        if (shouldBlockInteractions)
            blockInteractions = true;
    }

    public virtual void Show(object? requestObj) => Show(requestObj, showImmediately: false, shouldBlockInteractions: false);

    public virtual void OnResponse(object? requestObj)
    {
        if (requestObj is not null)
            requests.Remove(requestObj);
    }

    /// <summary>Runs the action as soon as nothing is asked and no answer is being read, at the earliest in the next frame.</summary>
    public void CallbackOnFinished(Action action) => onFinished.Add(action);

    protected override void OnCreated()
    {
        base.OnCreated();
        Init();
    }

    protected override void OnFrame()
    {
        Refresh();
        var isChanging = StageServiceProvider.Instance is { } services && services.TrySibling<IVillageChangeService>(out var villages) && villages.IsChanging;
        changingSince = isChanging ? changingSince ?? Clock.RealTime : null;
        isVillageChanging = Clock.RealTime - changingSince < ShowUpDelay;
    }

    protected override void OnDestroyed()
    {
        LeaveConnection();
        base.OnDestroyed();
    }

    private void LeaveConnection()
    {
        ApiClient.ApiRequestSent -= Show;
        ApiClient.ApiRequestFinished -= OnResponse;
        GraphQLRequestsManager.RequestSent -= Show;
        GraphQLRequestsManager.RequestFinished -= OnResponse;
    }

    private void Refresh()
    {
        if (requests.Count > 0)
        {
            var now = GameHelper.GetExactTimestamp();
            isActive = requests.Values.Any(due => due <= now);
        }
        else
            isActive = false;
        blockInteractions &= isActive;
        if (onFinished.Count == 0 || requests.Count > 0 || JsonThreadService.WorkTotalCount > 0)
            return;

        // An action may leave another one, which waits for the next frame.
        var actions = onFinished;
        onFinished = [];
        foreach (var action in actions)
        {
            try
            {
                action();
            }
            catch (Exception exception)
            {
                LogsHelper.LogError($"Error in onFinished action invoke:\n {exception}", nameof(WaitForBackendScreenController));
            }
        }
    }
}
