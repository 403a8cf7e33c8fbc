/*
 * Builds every query that the server object classes can produce and validates it against the
 * schema files, without a server. QueriesOf finds the static methods that write the way to an
 * object, calls them by reflection with sample arguments and joins each result with the body of
 * each variant. SchemaOf turns the schema folder into one schema, against which the texts are
 * parsed and validated; what is refused is listed with the start of its query.
 */
using System.IO;
using System.Reflection;
using System.Runtime.CompilerServices;
using DODezade.Generated.GraphQL;
using GraphQL.Types;
using GraphQL.Validation;
using GraphQLParser;
using RADadedudev.GraphQL;

namespace Velmora.Tests.Contract;

public sealed class QueryTests
{
    /// <summary>Their objects are only ways to others, so nobody asks for them.</summary>
    private static readonly string[] neverSent = [nameof(StatisticsContainer), nameof(HeroStatistics), nameof(VillageStatistics)];

    [Fact]
    public async System.Threading.Tasks.Task A_server_understands_every_query_that_the_client_can_send()
    {
        var schema = SchemaOf(Path.Combine(Folder(), "schema"));
        var queries = typeof(OwnVillage).Assembly.GetTypes()
            .Where(type => type.IsSubclassOf(typeof(GraphQLServerObject)) && type.Namespace == typeof(OwnVillage).Namespace && !neverSent.Contains(type.Name))
            .SelectMany(QueriesOf).ToList();

        List<string> refused = [];
        foreach (var query in queries)
        {
            var result = await new DocumentValidator().ValidateAsync(new ValidationOptions { Schema = schema, Document = Parser.Parse(query) });
            refused.AddRange(result.Errors.Select(error => $"{error.Message}\n{query[..Math.Min(query.Length, 300)]}"));
        }

        Assert.Empty(refused);
        // Guards against a search by reflection that finds too little: without queries the list of
        // refusals would be empty too.
        Assert.True(queries.Count > 300, $"Only {queries.Count} queries were tried.");
    }

    private static ISchema SchemaOf(string folder)
    {
        var schema = Schema.For(string.Join("\n", Directory.GetFiles(folder).Select(File.ReadAllText)), builder =>
        {
            // Interfaces and unions need a way to resolve their type before the schema can be
            // initialized. Validation executes nothing, so a function that returns null is enough.
            foreach (var type in typeof(OwnVillage).Assembly.GetTypes().Where(type => type.GetMethod("CreateInstance") is not null))
                builder.Types.For(type.Name).ResolveType = _ => null!;
        });
        // Keeps names as the schema files spell them, where the library would otherwise turn them
        // into camel case.
        schema.NameConverter = GraphQL.Conversion.DefaultNameConverter.Instance;
        schema.Initialize();
        return schema;
    }

    /// <summary>Every variant from every root, once with all arguments and once with those alone that must be there.</summary>
    private static IEnumerable<string> QueriesOf(Type type)
    {
        var sample = (GraphQLServerObject)Activator.CreateInstance(type)!;
        foreach (var root in type.GetMethods(BindingFlags.Public | BindingFlags.Static | BindingFlags.DeclaredOnly).Where(method => method.Name.StartsWith("GetRequestBodyPart")))
        {
            foreach (var withAll in new[] { true, false })
            {
                var path = (string)root.Invoke(null, [.. root.GetParameters().Select(parameter => ArgumentOf(parameter, withAll))])!;
                // A path starts with the type between two pipes, as in
                // "|Village|findNearbyVillages(". The search from index 1 finds the second pipe at
                // 8, and the query starts behind it.
                path = path[(path.IndexOf('|', 1) + 1)..];
                foreach (int variant in Enum.GetValues(type.GetNestedType("Query")!))
                    yield return $"query {{ asked: {path}{sample.GetGraphQLBody(variant)}{new string('}', Depth(path))}}}";
            }
        }
    }

    /// <summary>
    /// Counts the braces still open at the end of a path, which the query has to close. An argument
    /// like filter: {…} opens and closes its own, so three nested fields with such a filter give 4
    /// - 1 = 3. Braces inside a quoted text would be counted too, so the sample text has none.
    /// </summary>
    private static int Depth(string path) => path.Count(character => character == '{') - path.Count(character => character == '}');

    private static object? ArgumentOf(ParameterInfo parameter, bool withAll)
    {
        // Covers both int? and string?: the nullability of a reference type is just an annotation,
        // which the type itself does not show.
        if (!withAll && new NullabilityInfoContext().Create(parameter).WriteState == NullabilityState.Nullable)
            return null;
        var type = Nullable.GetUnderlyingType(parameter.ParameterType) ?? parameter.ParameterType;
        // Quotes and a backslash show whether the text is escaped. Other types get their default,
        // such as 0 for an int.
        return type == typeof(string) ? "a \"quoted\" \\ text" : Activator.CreateInstance(type);
    }

    private static string Folder([CallerFilePath] string here = "") => Path.Combine(Path.GetDirectoryName(here)!, "../../src/Contract");
}
