using DODezade.Utilities;
using RADadedudev.GraphQL;
using RestAPI.Client;
using RestAPI.Model;
using Velmora.Game.Session;

namespace Velmora.Screens.Shell;

/// <summary>What the player reads when something failed.</summary>
public static class Failures
{
    private const int RefusalsBegin = 400;
    private const int TooManyRequests = 429;
    private const int ServerError = 500;
    private const int BadGateway = 502;
    private const int GatewayTimeout = 504;

    /// <summary>Letters that somebody reads. Whatever stands between player and world may send a million, and all would be laid out.</summary>
    private const int LongestSentence = 300;

    /// <summary>However short each of them is, many cover the screen.</summary>
    private const int MostLines = 6;

    /// <summary>Why there is no answer, while it is tried again.</summary>
    public static string Waiting => Translate.DoTranslate(CatchingUpNotice.IsAwaited ? "pleaseWait"
        : StageServiceProvider.Get<IServerResponseService>().IsServerDoubted ? "serverDoubtful" : SilenceOf(StoredSession.Address));

    /// <summary>The text that says why nobody answers at this address.</summary>
    /// <param name="otherwise">Where no other program keeps worlds of this device.</param>
    public static string SilenceOf(string address, string otherwise = "main_noConnection") =>
        OwnWorlds.AreElsewhere(address) ? "ownWorldsAreElsewhere" : otherwise;

    /// <summary>The server's own words as they can be read, if it gave any.</summary>
    public static string Sentence(Exception failure) => failure switch
    {
        ApiException { MayBeDone: true, ErrorCode: not TooManyRequests and < ServerError } refused when WordsOf(refused) is { } words => Translate.DoTranslate("orderRefusedLate", "refusal", char.IsPunctuation(words[^1]) ? words : words + "."),
        IrregularApiException { MayBeDone: true } or ApiException { MayBeDone: true } => Translate.DoTranslate("orderInTrouble"),
        ApiException refused when WordsOf(refused) is { } words => words,
        GraphQLException { IsGone: true } => Translate.DoTranslate("noLongerThere"),
        GraphQLException { IsAnswer: true } when Readable(failure.Message) is { } words => words,
        GraphQLException { IsSilence: true } => Translate.DoTranslate("networkIssues"),
        _ when LoginAttempts.IsDoubtful(failure) => Translate.DoTranslate("serverDoubtful"),
        _ when LoginAttempts.IsSilence(failure) => Translate.DoTranslate("orderWithoutAnswer"),
        // Half an answer, or a page from whatever stands between player and world.
        IrregularApiException { ErrorCode: < RefusalsBegin or BadGateway or GatewayTimeout } => Translate.DoTranslate("orderWithOddAnswer"),
        IrregularApiException or GraphQLException { IsAnswer: false } or ApiException { ErrorCode: TooManyRequests or >= ServerError } => Translate.DoTranslate("serverInTrouble"),
        _ => Translate.DoTranslate("genericError"),
    };

    /// <summary>What the server says to the player; none if it says nothing.</summary>
    public static string? PlainWordsOf(Exception failure) => failure is ApiException refused ? WordsOf(refused) : null;

    private static string? WordsOf(ApiException refused) =>
        refused.ErrorContent is StandardError { Message: { Length: > 0 } said, ErrorId: var id, Error: var code } && said != id && said != code ? Readable(said) : null;

    // No markup is shown where they stand.
    private static string? Readable(string said)
    {
        var words = said.CutTo(LongestSentence).DecodeBrowserHtmlString().StripHtmlTags()
            .Replace("<b>", "", StringComparison.Ordinal).Replace("</b>", "", StringComparison.Ordinal).Trim();
        var lines = words.Split('\n', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
        return words.Length == 0 ? null : lines.Length <= MostLines ? words : string.Join('\n', lines.Take(MostLines)) + "…";
    }
}
