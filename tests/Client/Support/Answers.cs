/*
 * Reads JSON into a fresh TRecord and copies its values into a server object, as an answer from
 * the server would; Filled makes that object first, while Fill changes one that exists.
 */
using RADadedudev.GraphQL;
using Velmora.Contract;

namespace Velmora.Tests.Client;

/// <summary>Fills server objects from answers as text.</summary>
internal static class Answers
{
    public static T Filled<T, TRecord>(string json, int query = 0) where T : GraphQLServerObject, new() where TRecord : ServerRecord, new()
    {
        var made = new T();
        made.Fill<TRecord>(json, query);
        return made;
    }

    /// <summary>True when the answer changed anything.</summary>
    public static bool Fill<TRecord>(this GraphQLServerObject into, string json, int query = 0) where TRecord : ServerRecord, new()
    {
        var record = new TRecord();
        record.Read(json);
        return into.CopyValuesFromDTO(record, query, beSilent: false);
    }
}
