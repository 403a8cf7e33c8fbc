using RADadedudev.GraphQL.BackendCommunication;

namespace RADadedudev.GraphQL;

/// <summary>Something that was asked for did not come; the message is the server's.</summary>
public sealed class GraphQLException(string message, bool isAnswer = false) : Exception(message)
{
    /// <summary>The server was asked and doesn't have it. Without that it may come when it is asked for again.</summary>
    public bool IsAnswer { get; } = isAnswer;

    /// <inheritdoc cref="GraphQLServerError.IsGone"/>
    public bool IsGone { get; init; }

    /// <inheritdoc cref="GraphQLServerError.IsSilence"/>
    public bool IsSilence { get; init; }

    /// <inheritdoc cref="GraphQLServerError.Status"/>
    public int Status { get; init; }
}
