/*
 * Collects the parts of one command through chained calls and sends them through the ApiClient of
 * the configuration. Each step that finds a required value null notes its name instead of
 * throwing, and Send turns the first such name into a rejected promise. Otherwise Send calls
 * CallApi at once, or hands the call to VillageOrders when the command is one that these include.
 */
using System.Runtime.CompilerServices;
using DODezade.Generated.GraphQL;
using RestAPI.Client;

namespace Velmora.Game.Backend.Rest;

/// <summary>One command while it is put together. What is missing is reported by the promise, and then nothing is sent.</summary>
public sealed class CommandCall(Configuration configuration, string method, string path, string operation)
{
    /// <summary>
    /// Has to stand before the next two fields: static initializers run in the order of the text,
    /// and both read it.
    /// </summary>
    private static readonly string[] offered = ["application/json"];
    private static readonly string accepted = ApiClient.SelectHeaderAccept(offered)!;
    private static readonly string contentType = ApiClient.SelectHeaderContentType(offered);
    private static readonly Dictionary<string, string> noForm = [];

    /// <summary>
    /// The command's own number. It stays with all repeats of the request, so that a server which knows the header carries out none of them twice.
    /// </summary>
    public const string NumberHeader = "X-command";

    private readonly Dictionary<string, string> pathParams = [];
    private readonly List<KeyValuePair<string, string>> queryParams = [];
    /// <summary>
    /// A copy, so headers of this command don't reach the configuration, and a cookie changed there
    /// later doesn't reach this command.
    /// </summary>
    private readonly Dictionary<string, string> headers = new(configuration.DefaultHeader)
    {
        ["Accept"] = accepted,
        [NumberHeader] = Guid.NewGuid().ToString("N"),
    };

    private object? body;
    /// <summary>
    /// The name of the first required value that was null; null while nothing is missing.
    /// </summary>
    private string? missing;

    public CommandCall Path(string wire, int value)
    {
        pathParams[wire] = configuration.ApiClient.ParameterToString(value);
        return this;
    }

    public CommandCall Query(string wire, object? value, bool optional = false, [CallerArgumentExpression(nameof(value))] string name = "")
    {
        if (!optional)
            Needs(value, name);
        // An optional null is left out, as it would otherwise be sent as an empty text. With the
        // empty format a list is one pair: 1 and 2 become "1,2".
        if (value is not null)
            queryParams.AddRange(configuration.ApiClient.ParameterToKeyValuePairs("", wire, value));
        return this;
    }

    public CommandCall Header(string wire, string? value, [CallerArgumentExpression(nameof(value))] string name = "")
    {
        Needs(value, name);
        headers[wire] = configuration.ApiClient.ParameterToString(value);
        return this;
    }

    public CommandCall Body(object? value, bool optional = false, [CallerArgumentExpression(nameof(value))] string name = "")
    {
        if (!optional)
            Needs(value, name);
        // Once something is missing nothing will be sent, so the work of serializing is spared.
        // Bytes go out as they are.
        if (value is not null && missing is null)
            body = value is byte[] bytes ? bytes : ApiClient.Serialize(value);
        return this;
    }

    /// <summary>A value that the caller has to give although it isn't sent.</summary>
    public CommandCall Needs(object? value, [CallerArgumentExpression(nameof(value))] string name = "")
    {
        if (value is null)
            missing ??= name;
        return this;
    }

    public Promise<ApiResponse<T>> Send<T>()
    {
        // The 400 is made here, without a request.
        if (missing is not null)
            return Promise<ApiResponse<T>>.Rejected(new ApiException(400, $"Missing required parameter '{missing}' when calling {operation}"));
        if (configuration.VillageOrders is not { } orders || !VillageOrders.Include(method, path))
            return Call();
        // Read when Send is called, not when the orders run the call, so a command that waits
        // keeps the village it was given in. Without a positive id the header is left out.
        if (OwnPlayer.GetNoFetch().currentVillageId is > 0 and var village)
            headers[VillageOrders.VillageHeader] = configuration.ApiClient.ParameterToString(village);
        return orders.Send(Call);

        Promise<ApiResponse<T>> Call() =>
            configuration.ApiClient.CallApi<T>(path, method, queryParams, body, headers, noForm, fileParams: [], pathParams, contentType);
    }
}
