using RADadedudev.GraphQL.BackendCommunication;
using Velmora.Contract;
using Velmora.Game.Backend.GraphQL;

namespace RADadedudev.GraphQL;

/// <summary>Asks the server which kind of object stands at a path, once per path and login.</summary>
public sealed class InterfaceTypeName : GraphQLFetchable
{
    private static readonly QueryVariants variants = new([[0]]);
    private string? name;

    public string serverId => objectInfos.serverId;

    public string[]? namesInNestedResponse { get; private set; }

    public string? typeName => name;

    protected internal override QueryVariants Variants => variants;

    protected internal override int SourceNumber { get; set; }

    public static Promise<string> GetTypeName(string serverId, int nestedDepth, string[]? nestedNames)
    {
        // The path stays, but the key is another one than that of the object itself.
        var asked = CacheService.Get<InterfaceTypeName>(serverId.Insert(1, "InterfaceQuery"), fetchIfMissing: false);
        return asked.GraphQlObjectInfos.IsKnown(0)
            ? Promise<string>.Resolved(asked.name!)
            : asked.FetchInterfaceTypeName(nestedDepth, nestedNames);
    }

    /// <summary>Whoever asks waits for two answers, so the first question does not wait for the next frame.</summary>
    public Promise<string> FetchInterfaceTypeName(int nestedDepth, string[]? nestedNames)
    {
        (NestedDepth, namesInNestedResponse) = (nestedDepth, nestedNames);
        GraphQlObjectInfos.OutstandingQueryTypes.Add(0);
        GraphQLRequestsManager.CreateNewGraphQLRequest([new(serverId, this)]);
        return ServerRoots.Filled(this, query: 0, forceFetch: true).Select(static answered => answered.name!);
    }

    public override string GetGraphQLBody(int queryType) => "__typename";

    public override string[]? GetNamesInNestedResponse() => namesInNestedResponse;

    protected internal override ServerRecord NewRecord(string? typeName = null) => new InterfaceTypeNameDTO();

    protected internal override void VisitFields(ref FieldPass pass, ServerRecord record) => pass.Text(ref name, record.TypeName, nameof(typeName));
}

/// <summary>The name of a kind, as an answer gives it.</summary>
public sealed class InterfaceTypeNameDTO : ServerRecord
{
    private static readonly MemberNames names = new("__typename");
    private string? name;

    public override string? TypeName => name;

    protected override MemberNames Members => names;

    protected override void Read(int member, ref AnswerReader answer) => name = answer.Text();
}
