/*
 * Holds the views of the local world against the schema. Both sides are turned into texts like
 * Type.field, and whatever only the views have is a failure.
 */
using System.Reflection;
using GraphQLParser;
using GraphQLParser.AST;
using Velmora.LocalWorld;
using Velmora.LocalWorld.Queries;

namespace Velmora.Tests.World.Queries;

public sealed class ViewNamesTests
{
    /// <summary>A misspelt member would never be read, and its field would silently be zero.</summary>
    [Fact]
    public void Every_member_of_a_view_is_a_field_of_the_type_that_the_view_is_named_after()
    {
        // Types, their extensions and interfaces all add to one set, so a field from an extension
        // counts for its type.
        var fields = Parser.Parse(SchemaText.Read()).Definitions
            .SelectMany(definition => definition switch
            {
                GraphQLObjectTypeDefinition type => Names(type.Name, type.Fields),
                GraphQLObjectTypeExtension type => Names(type.Name, type.Fields),
                GraphQLInterfaceTypeDefinition type => Names(type.Name, type.Fields),
                _ => [],
            }).ToHashSet();

        var unknown = typeof(WorldServer).Assembly.GetTypes()
            .Where(type => type.Name.EndsWith("View", StringComparison.Ordinal) && !Standins.Contains(type.Name))
            .SelectMany(view => view.GetMembers(BindingFlags.Public | BindingFlags.Instance)
                .Where(member => member is PropertyInfo or MethodInfo { IsSpecialName: false } && member.DeclaringType != typeof(object) && char.IsLower(member.Name[0]))
                .Select(member => $"{view.Name[..^"View".Length]}.{member.Name}"))
            .Where(name => !fields.Contains(name));
        Assert.Empty(unknown);
    }

    /// <summary>Views that answer for several types.</summary>
    private static readonly string[] Standins = ["EmptyPageView", "OasisAsVillageView"];

    /// <summary>
    /// A type without a field list adds nothing.
    /// </summary>
    private static IEnumerable<string> Names(GraphQLName type, GraphQLFieldsDefinition? fields) =>
        fields?.Select(field => $"{type.StringValue}.{field.Name.StringValue}") ?? [];
}
