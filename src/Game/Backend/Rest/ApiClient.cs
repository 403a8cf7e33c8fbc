using System.Collections;
using System.Globalization;
using System.Text;
using System.Text.Json;
using RestAPI.Model;
using Velmora.Contract;
using Velmora.Engine;
using Velmora.Game.Backend;

namespace RestAPI.Client;

/// <summary>Sends commands and reads what the server answers.</summary>
public sealed class ApiClient(Configuration configuration)
{
    /// <summary>Every request as it leaves.</summary>
    public static event Action<HttpRequest>? ApiRequestSent;

    public static event Action<HttpRequest>? ApiRequestFinished;

    /// <summary>Gets each new cookie that an answer brings, before the caller hears of the answer.</summary>
    public static Action<string>? CookieRefreshCallback { get; set; }

    static ApiClient() => Stage.Ended += static () => (ApiRequestSent, ApiRequestFinished, CookieRefreshCallback) = (null, null, null);

    public string BasePath => configuration.BasePath;

    /// <param name="path">With the names of path parameters in braces.</param>
    /// <param name="method">GET, POST, PUT or DELETE.</param>
    /// <param name="queryParams">In the order in which they are to stand in the address.</param>
    /// <param name="postBody">JSON; null for none.</param>
    /// <param name="headerParams">One value for each name.</param>
    /// <param name="pathParams">The values for the braces of the path.</param>
    public Promise<ApiResponse<T>> CallApi<T>(string path, string method, IReadOnlyList<KeyValuePair<string, string>> queryParams, string? postBody,
        IReadOnlyDictionary<string, string> headerParams, IReadOnlyDictionary<string, string> pathParams)
    {
        var promise = new Promise<ApiResponse<T>>();
        var request = new HttpRequest(method, AddressOf(path, method, queryParams, pathParams))
        {
            Body = postBody is null ? null : Encoding.UTF8.GetBytes(postBody),
        };
        request.SetHeader("Content-Type", "application/json");
        foreach (var (name, value) in headerParams)
            request.SetHeader(name, value);

        Tell(ApiRequestSent, nameof(ApiRequestSent), request);
        request.Send((ended, answer) =>
        {
            Tell(ApiRequestFinished, nameof(ApiRequestFinished), ended);
            if (CookieRefreshCallback is not null && answer?.FirstHeader("set-cookie") is { } cookie && SessionCookie.IsSetBy(ended.Address))
                CookieRefreshCallback(cookie);
            if (configuration.RestApiResponseHandler is { } handler)
                handler(ended, answer, Finish);
            else
                Finish(ended, answer);
        });
        return promise;

        void Finish(HttpRequest ended, HttpAnswer? answer) => Settle(promise, ended, answer);
    }

    public string ParameterToString(object? value) => value switch
    {
        null => "",
        DateTime or DateTimeOffset => ((IFormattable)value).ToString(configuration.DateTimeFormat, CultureInfo.InvariantCulture),
        bool flag => flag ? "true" : "false",
        string text => text,
        IEnumerable list => string.Join(",", list.Cast<object?>().Select(ParameterToString)),
        _ => Convert.ToString(value, CultureInfo.InvariantCulture)!,
    };

    /// <summary>The JSON of a body.</summary>
    public static string Serialize(object body)
    {
        try
        {
            return CommandRecord.Serialize(body);
        }
        catch (Exception exception)
        {
            throw new ApiException(500, exception.Message);
        }
    }

    private Uri AddressOf(string path, string method, IReadOnlyList<KeyValuePair<string, string>> queryParams, IReadOnlyDictionary<string, string> pathParams)
    {
        foreach (var (name, value) in pathParams)
            path = path.Replace($"{{{name}}}", Uri.EscapeDataString(value), StringComparison.Ordinal);
        var address = new StringBuilder(BasePath.TrimEnd('/')).Append(path);
        if (queryParams.Count > 0)
            address.Append('?').AppendJoin('&', queryParams.Select(static pair => $"{Uri.EscapeDataString(pair.Key)}={Uri.EscapeDataString(pair.Value)}"));

        // Servers know the addresses of requests without a body with this ending.
        if (method is not ("POST" or "PUT"))
            address.Append(queryParams.Count > 0 ? '&' : '?');
        return new(address.ToString());
    }

    private static void Settle<T>(Promise<ApiResponse<T>> promise, HttpRequest request, HttpAnswer? answer)
    {
        if (request.State != HttpState.Finished || answer is null)
        {
            promise.Reject(new IrregularApiException(-1, "", request.Failure, (int)request.State));
            return;
        }

        try
        {
            if (!answer.IsSuccess)
            {
                Log.Warning($"Error {answer.Status} in RestAPI response: {request.Method} {request.Address.AbsolutePath}");
                promise.Reject(new ApiException(answer.Status, CommandJson.Read<StandardError>(answer.Text) ?? new("Error was null", null, "Error was null")));
                return;
            }

            promise.Resolve(new(answer.Status, answer.Headers, (T?)CommandJson.Read(answer.Text, typeof(T))));
        }
        catch (Exception exception) when (exception is JsonException or InvalidOperationException or FormatException)
        {
            promise.Reject(new IrregularApiException(answer.Status, answer.Text, exception.Message, (int)request.State));
        }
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
