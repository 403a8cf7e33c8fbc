using System.Text;
using Velmora.Game.Backend;
using Velmora.Game.Backend.Rest;

namespace RestAPI.Client;

/// <summary>Sends commands and reads what the server answers.</summary>
public sealed partial class ApiClient(Configuration config)
{
    static ApiClient() => Stage.Ended += static () => (ApiRequestSent, ApiRequestFinished, CookieRefreshCallback) = (null, null, null);

    /// <summary>Every request as it leaves.</summary>
    public static event Action<HttpRequest>? ApiRequestSent;

    public static event Action<HttpRequest>? ApiRequestFinished;

    /// <summary>Gets each new cookie that an answer brings, before the caller hears of the answer.</summary>
    public static Action<string>? CookieRefreshCallback { get; set; }

    public Configuration Configuration { get; } = config ?? throw new ArgumentNullException(nameof(config), "The provided configuration cannot be null!");

    public string BasePath => Configuration.BasePath;

    /// <param name="path">With the names of path parameters in braces.</param>
    /// <param name="method">GET, POST, PUT or DELETE.</param>
    /// <param name="queryParams">In the order in which they are to stand in the address.</param>
    /// <param name="postBody">A text, bytes, or null for none.</param>
    /// <param name="headerParams">One value for each name.</param>
    /// <param name="formParams">Fields of a form. They stand in the address of a request that has no form.</param>
    /// <param name="fileParams">Files that go along.</param>
    /// <param name="pathParams">The values for the braces of the path.</param>
    /// <param name="contentType">Of the body, and also sent without one.</param>
    public Promise<ApiResponse<T>> CallApi<T>(string path, string method, IReadOnlyList<KeyValuePair<string, string>> queryParams, object? postBody,
        IReadOnlyDictionary<string, string> headerParams, IReadOnlyDictionary<string, string> formParams, IReadOnlyList<FileParameter> fileParams,
        IReadOnlyDictionary<string, string> pathParams, string contentType)
    {
        var promise = new Promise<ApiResponse<T>>();
        var verb = method.ToUpperInvariant();
        var takesForm = verb is "POST" or "PUT" or "PATCH";
        var form = takesForm ? FormBody.Of(formParams, fileParams, ref contentType) : null;
        var body = postBody is string text ? Encoding.UTF8.GetBytes(text) : (byte[]?)postBody;
        var request = new HttpRequest(verb, AddressOf(path, queryParams, pathParams, takesForm ? null : formParams))
        {
            Body = form is not null && body is not null ? [.. form, (byte)'&', .. body] : form ?? body,
        };
        request.SetHeader("Content-Type", contentType);
        foreach (var (name, value) in headerParams)
            request.SetHeader(name, value);

        Tell(ApiRequestSent, nameof(ApiRequestSent), request);
        request.Send((ended, answer) =>
        {
            Tell(ApiRequestFinished, nameof(ApiRequestFinished), ended);
            if (CookieRefreshCallback is not null && answer is not null && SessionCookie.FindHeader(answer.Headers) is { } cookie && SessionCookie.IsSetBy(ended.Address))
                CookieRefreshCallback(cookie);
            if (Configuration.RestApiResponseHandler is { } handler)
                handler(ended, answer, Finish);
            else
                Finish(ended, answer);
        });
        return promise;

        void Finish(HttpRequest ended, HttpAnswer? answer) => Settle(promise, ended, answer);
    }

    private Uri AddressOf(string path, IReadOnlyList<KeyValuePair<string, string>> queryParams, IReadOnlyDictionary<string, string> pathParams,
        IReadOnlyDictionary<string, string>? formParams)
    {
        foreach (var (name, value) in pathParams)
            path = path.Replace($"{{{name}}}", EscapeString(value), StringComparison.Ordinal);
        if (queryParams.Count > 0)
            path += Separator() + JoinPairs(queryParams);

        // Servers know the addresses of requests without a body with a separator at their end, also when nothing follows it.
        if (formParams is not null)
            path += Separator() + JoinPairs(formParams);
        return new(BasePath.TrimEnd('/') + path);

        char Separator() => path.Contains('?') ? '&' : '?';
    }

    private static void Tell(Action<HttpRequest>? subscribers, string name, HttpRequest request)
    {
        try
        {
            subscribers?.Invoke(request);
        }
        catch (Exception exception)
        {
            Log.Error($"On of the subscribers to {name} threw an exception:\n{exception}");
        }
    }
}
