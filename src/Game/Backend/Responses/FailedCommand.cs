using DODezade.Services;

namespace Velmora.Game.Backend;

internal sealed class FailedCommand(HttpRequest request, Action<HttpRequest, HttpAnswer?> tellCaller, Action<FailedCommand> whenAnswered) : FailedRequest
{
    /// <summary>Questions, and what is sent while the player only looks.</summary>
    private static readonly string[] noOrders =
    [
        "/combatSimulator", "/adventures/calculate-travelingdurations", "/message/check-recipient", "/troop/distanceSpeedAndDuration", "/validate-destination",
        "/message/mark", "/report/status",
    ];

    /// <summary>Of the last attempt; null when none came.</summary>
    public HttpAnswer? Answer { get; set; }

    /// <summary>The player wants to know what has become of it.</summary>
    public bool IsOrder => request.Method != "GET" && !Array.Exists(noOrders, request.Address.AbsolutePath.EndsWith);

    public override HttpRequest LastAttempt => request;

    /// <summary>The same request with all its headers, so that a confirmation keeps its one-time code; only the cookie is new.</summary>
    public override void Resend(string cookie)
    {
        request.SetHeader("Cookie", SessionCookie.Header(cookie));
        request.Send((_, answer) =>
        {
            Answer = answer;
            // Without the query: it can hold a one-time code.
            LogsHelper.Log($"Successfully resent the RestAPI request {request.Method}/{request.Address.GetLeftPart(UriPartial.Path)}", nameof(ServerResponseService));
            whenAnswered(this);
        });
    }

    public override void GiveUp() => TellCaller();

    public void TellCaller() => tellCaller(request, Answer);

    public override string ToString() => $"{request.Method} {request.Address.AbsolutePath}";
}
