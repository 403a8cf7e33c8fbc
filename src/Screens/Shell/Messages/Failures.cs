using DODezade.Utilities;
using RADadedudev.GraphQL;
using RestAPI.Client;
using RestAPI.Model;
using Velmora.Game.Session;

namespace Velmora.Screens.Shell;

/// <summary>What the player reads when something failed.</summary>
public static class Failures
{
    /// <summary>The server's own words as they can be read, if it gave any.</summary>
    public static string Sentence(Exception failure) => failure switch
    {
        ApiException { ErrorContent: StandardError { Message: { Length: > 0 } said, ErrorId: var id } } when said != id => said.DecodeBrowserHtmlString(),
        GraphQLException { IsAnswer: true, Message.Length: > 0 } => failure.Message.DecodeBrowserHtmlString(),
        GraphQLException { IsSilence: true } => Translate.DoTranslate("networkIssues"),
        _ => Translate.DoTranslate(LoginAttempts.IsSilence(failure) ? "orderWithoutAnswer" : "genericError"),
    };
}
