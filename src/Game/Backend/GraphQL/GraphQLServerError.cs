namespace RADadedudev.GraphQL.BackendCommunication;

/// <summary>Why a query, or one object of it, failed.</summary>
/// <param name="message">What the server or the connection says.</param>
/// <param name="path">The names from the alias down to the field that failed; null when the whole query did.</param>
public sealed record GraphQLServerError(string message, IReadOnlyList<string>? path = null)
{
    /// <summary>The server was asked and doesn't have it.</summary>
    public bool IsAnswer => path is not null;

    /// <summary>There was such a thing, or the client wouldn't know it, and now the server says nothing of it.</summary>
    public bool IsGone { get; init; }

    /// <summary>Nobody answered at all.</summary>
    public bool IsSilence { get; init; }

    /// <summary>Of the page that came in place of an answer; 0 for none.</summary>
    public int Status { get; init; }
}
