namespace RADadedudev.GraphQL.BackendCommunication;

/// <summary>What an answer says of one object: the JSON text of its value.</summary>
public sealed class GraphQLResponse(string alias, string data)
{
    public string Alias { get; } = alias;

    public string Data { get; set; } = data;
}
