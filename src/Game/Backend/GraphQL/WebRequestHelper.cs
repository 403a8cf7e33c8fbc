/*
 * Translates the state of a request into an error text, where null means that it has not failed.
 */
using RADadedudev.GraphQL.BackendCommunication;

namespace RADadedudev.GraphQL.Web;

public static class WebRequestHelper
{
    /// <summary>Whether a request that has ended failed, and what the player's log says of it.</summary>
    public static bool HasRequestErrors(GraphQLRequest? request, out string? errorMessage)
    {
        // The result tests for null only, so a missing failure text becomes "" and still counts as
        // an error. A finished request without a response falls through to null.
        errorMessage = request is null ? "The web request cannot be null." : request.HttpRequest.State switch
        {
            HttpState.Finished when request.HttpResponse is { IsSuccess: false } answer => answer.Text,
            HttpState.Error or HttpState.Doubtful => request.HttpRequest.Failure ?? "",
            HttpState.Aborted => "Request Aborted!",
            HttpState.ConnectionTimedOut => "Connection Timed Out!",
            HttpState.TimedOut => "Processing the request Timed Out!",
            _ => null,
        };
        return errorMessage is not null;
    }
}
