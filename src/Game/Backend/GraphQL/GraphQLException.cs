namespace RADadedudev.GraphQL;

/// <summary>Something that was asked for did not come; the message is the server's.</summary>
public sealed class GraphQLException(string message) : Exception(message);
