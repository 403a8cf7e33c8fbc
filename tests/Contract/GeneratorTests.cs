/*
 * Gives the contract generator small texts with one mistake each and checks that it reports a
 * single fault which names the place and a remedy. The readers take paths, so Write puts each text
 * into a temporary folder that Dispose removes. Types and queries go through SchemaReader and
 * QueryReader, commands through CommandReader; they collect into a Faults object, which AssertSays
 * examines.
 */
using System.IO;
using Velmora.ContractGenerator;
using Velmora.ContractGenerator.Commands;
using Velmora.ContractGenerator.Queries;
using Velmora.ContractGenerator.Schema;

namespace Velmora.Tests.Contract;

public sealed class GeneratorTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("contract").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    /// <summary>
    /// Places are (line,column), both counted from 1: in the first case "size" stands in the second
    /// line after two blanks, hence (2,3). Where a place ends after the comma, the column is left
    /// open.
    /// </summary>
    [Theory]
    [InlineData("type Hut {\n  size: Itn!\n}", "fragment Hut_All on Hut { size }", "types.graphql(2,3)", "unknown type \"Itn\"")]
    [InlineData("type Hut {\n  size: Int!", "fragment Hut_All on Hut { size }", "types.graphql(2,", "")]
    [InlineData("type Hut { size: Int!  name: String }", "fragment Hut_All on Hut { size }", "queries.graphql(1,1)", "\"name\" is missing")]
    [InlineData("type Hut { size: Int!  name: String }", "fragment Hut_All on Hut { name size }", "queries.graphql(1,1)", "in the order of the type: size name")]
    [InlineData("type Hut { size: Int! }", "fragment Hut_All on Hut {\n  size\n  nmae\n}", "queries.graphql(3,3)", "has no field \"nmae\". It has: size")]
    [InlineData("type Hut { in: Hut }", "fragment Hut_All on Hut { in { in } }", "queries.graphql(1,27)", "in { ...Hut_All }")]
    [InlineData("type Hut { size: Int! } type Query", "fragment Hut_All on Hut { size } query Hut_RootLevel { hut { ...Hut_All } }", "queries.graphql(1,56)", "extend type Query { hut: ... }")]
    [InlineData("type Hut { size: Int! } type Query { hut(in: Float!): Hut }", "fragment Hut_All on Hut { size } query Hut_RootLevel($in: Float! = 0.5) { hut(in: $in) { ...Hut_All } }", "queries.graphql(1,54)", "can be defaults")]
    [InlineData("type Hut @key(fields: \"id\") { size: Int! }", "fragment Hut_All on Hut { size }", "types.graphql(1,1)", "The key \"id\"")]
    public void A_mistake_in_types_or_queries_says_where_it_is_and_what_to_do(string types, string queries, string place, string remedy)
    {
        var faults = new Faults();
        var schema = new SchemaReader(faults).Read([Write("types.graphql", types)]);
        // Queries are read just when the types were in order, since a broken schema could bring
        // further faults, and AssertSays accepts exactly one.
        if (faults.Found.Count == 0)
            new QueryReader(schema, faults).Read([Write("queries.graphql", queries)]);

        AssertSays(faults, place, remedy);
    }

    [Theory]
    [InlineData("components: {schemas: {Hut: {required: [size], properties: {}}}}", "(1,29)", "requires \"size\"")]
    [InlineData("paths:\n  /hut:\n    get: {tags: [HutApi]}", "(3,10)", "\"operationId\" is missing")]
    [InlineData("paths:\n  /hut:\n    get: {operationId: Hut}", "(3,10)", "tags: [AllianceApi]")]
    [InlineData("components:\n  schemas:\n    Hut: {properties: {in: {$ref: \"#/components/schemas/Hutt\"}}}", "(3,", "There is no record \"Hutt\"")]
    [InlineData("paths: [", "(2,", "")]
    public void A_mistake_in_commands_does_too(string commands, string place, string remedy)
    {
        var faults = new Faults();
        new CommandReader(faults).Read([Write("commands.yaml", commands)]);

        AssertSays(faults, "commands.yaml" + place, remedy);
    }

    private static void AssertSays(Faults faults, string place, string remedy)
    {
        // Single fails on no fault as well as on two, so a mistake must neither slip through nor
        // be reported twice.
        var said = Assert.Single(faults.Found).ToString();
        Assert.Contains(place, said);
        Assert.Contains("): error CONTRACT: ", said);
        Assert.Contains(remedy, said);
    }

    private string Write(string name, string text)
    {
        var path = Path.Combine(folder, name);
        File.WriteAllText(path, text);
        return path;
    }
}
