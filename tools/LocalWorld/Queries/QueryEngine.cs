/*
 * Runs a player's GraphQL request against the contract's schema and returns the result as JSON
 * bytes. The schema is built once and shared by all engines, while each request gets its own root,
 * which ties the query to one world and player. Field resolvers read their values from the view
 * objects below that root.
 */
using System.IO;
using System.Text.Json;
using System.Threading.Tasks;
using GraphQL;
using GraphQL.Conversion;
using GraphQL.SystemTextJson;
using GraphQL.Types;
using GraphQLParser.AST;
using Velmora.LocalWorld.Answers;
using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Queries;

/// <summary>Answers queries over the contract's own schema, so that a query which is not valid there fails here.</summary>
internal sealed class QueryEngine(GameWorld world)
{
    /// <summary>
    /// Built on first use, by WarmUp or by a request, whichever comes first; the other waits for
    /// it. If Build throws, the same exception comes back on each later use.
    /// </summary>
    private static readonly Lazy<Schema> Schema = new(Build);
    private static readonly GraphQLSerializer Serializer = new();
    private static readonly DocumentExecuter Executer = new();

    public byte[] Answer(Player player, byte[] request)
    {
        using var body = JsonDocument.Parse(request);
        // A body that is no object, or has no "query", leaves null here and is refused below.
        var query = body.RootElement.ValueKind == JsonValueKind.Object && body.RootElement.TryGetProperty("query", out var text)
            ? text.GetString()
            : null;
        var result = Run(options =>
        {
            options.Schema = Schema.Value;
            options.Query = query ?? throw new RefusedException("The request holds no query.");
            options.Root = new QueryRoot(new Viewer(world, player));
        });

        using var answer = new MemoryStream();
        Serializer.WriteAsync(answer, result).GetAwaiter().GetResult();
        return answer.ToArray();
    }

    /// <summary>Reads the schema beside all else and tries it out, so that the first player need not wait for that.</summary>
    public static void WarmUp() => Task.Run(static () =>
    {
        try
        {
            Run(static options =>
            {
                options.Schema = Schema.Value;
                options.Query = "{ __typename }";
            });
        }
        catch (Exception fault)
        {
            // Nobody awaits this task, so a fault not printed here would go unnoticed.
            Console.Error.WriteLine($"No question can be answered: {fault}");
        }
    });

    private static ExecutionResult Run(Action<ExecutionOptions> configure) => Executer.ExecuteAsync(configure).GetAwaiter().GetResult();

    private static Schema Build()
    {
        var text = SchemaText.Read();
        var document = GraphQLParser.Parser.Parse(text);
        // Fields that the schema text adds with "extend type" are the ways, kept as pairs of type
        // and field name; FieldResolver treats these differently when a view gives no answer.
        var ways = document.Definitions.OfType<GraphQLObjectTypeExtension>()
            .SelectMany(extension => extension.Fields!.Select(field => (extension.Name.StringValue, field.Name.StringValue)))
            .ToHashSet();

        // Declared ahead because the lambda below captures it; that runs only while a query is
        // answered, when the schema is assigned.
        Schema? schema = null;
        schema = GraphQL.Types.Schema.For(text, builder =>
        {
            foreach (var kind in document.Definitions.OfType<GraphQLInterfaceTypeDefinition>())
                builder.Types.For(kind.Name.StringValue).ResolveType = view => TypeOf(schema!, view)!;
        });
        // Keeps names as the contract spells them, and must be set before Initialize applies it.
        schema.NameConverter = DefaultNameConverter.Instance;
        schema.Initialize();
        // Resolvers come after Initialize, since FieldResolver picks its default from the resolved
        // type as it is constructed. Types that begin with "__" are GraphQL's own introspection
        // and keep their resolvers.
        foreach (var type in schema.AllTypes.OfType<IObjectGraphType>().Where(type => !type.Name.StartsWith("__", StringComparison.Ordinal)))
        {
            foreach (var field in type.Fields)
                field.Resolver = new FieldResolver(field, ways.Contains((type.Name, field.Name)));
        }
        return schema;
    }

    /// <summary>A view is named after its type.</summary>
    private static IObjectGraphType? TypeOf(Schema schema, object view) =>
        schema.AllTypes[view.GetType().Name.Replace("View", "", StringComparison.Ordinal)] as IObjectGraphType;
}
