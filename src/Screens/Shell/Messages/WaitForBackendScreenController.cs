using DODezade.Utilities;
using RADadedudev.GraphQL;
using RADadedudev.GraphQL.BackendCommunication;
using RestAPI.Client;

namespace DODezade.MainUI;

/// <summary>Tells the player to wait when an answer takes long, and others when nothing is under way any more.</summary>
public class WaitForBackendScreenController : ViewModel
{
    private readonly Dictionary<object, Wish> requests = new(ReferenceEqualityComparer.Instance);

    /// <summary>Nobody answered them, and they are sent again. The player waits as before.</summary>
    private readonly Dictionary<HttpRequest, Wish> repeatedOrders = [];
    private List<Action> onFinished = [];
    private double? changingSince;

    [ObservableValue] public bool isActive { get; private set => Set(ref field, value); }

    /// <summary>The player waits for it himself: he has ordered something, or looks at what isn't there yet. Else only what he sees becomes older.</summary>
    [ObservableValue] public bool isAwaited { get; private set => Set(ref field, value); }

    /// <summary>Why nothing changes; empty while all is well.</summary>
    [ObservableValue] public string excuse { get; private set => Set(ref field, value); } = "";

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
        requests[requestObj] = new(GameHelper.GetExactTimestamp() + (showImmediately ? 0 : ShowUpDelay), requestObj is not GraphQLRequest question || BringsNews(question));
        Refresh();
        if (shouldBlockInteractions)
            blockInteractions = true;
    }

    public virtual void Show(object? requestObj) => Show(requestObj, showImmediately: false, shouldBlockInteractions: false);

    public virtual void OnResponse(object? requestObj)
    {
        if (requestObj is not null && requests.Remove(requestObj, out var wish) && requestObj is HttpRequest { Answer: null } order)
            repeatedOrders[order] = wish;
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

    /// <summary>Asks for something that was never there, and not only whether it is still the same.</summary>
    private static bool BringsNews(GraphQLRequest question) => question.RequestedAliases.Any(static asked => asked.Value.currentObject is IGraphQLFetchable { GraphQlObjectInfos: var infos }
        && infos.ExpectedResponses.Exists(expected => expected.RequestAlias == asked.Key && !infos.IsKnown(expected.Query)));

    private void Refresh()
    {
        IServerResponseService? responses = null;
        StageServiceProvider.Instance?.TrySibling(out responses);
        foreach (var order in repeatedOrders.Keys.Where(order => responses?.IsRepeated(order) != true).ToArray())
            repeatedOrders.Remove(order);
        if (requests.Count + repeatedOrders.Count > 0)
        {
            var now = GameHelper.GetExactTimestamp();
            var late = requests.Values.Concat(repeatedOrders.Values).Where(wish => wish.Due <= now).ToArray();
            (isActive, isAwaited) = (late.Length > 0, Array.Exists(late, static wish => wish.IsAwaited));
        }
        else
            isActive = isAwaited = false;
        excuse = responses?.HasFailedRequests(FailureType.NetworkIssue) == true ? Failures.Waiting : isActive ? Translate.DoTranslate("pleaseWait") : "";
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

    /// <param name="Due">From when on the player sees that he waits for it.</param>
    /// <param name="IsAwaited">See <see cref="isAwaited"/>.</param>
    private readonly record struct Wish(double Due, bool IsAwaited);
}
