using System.Globalization;
using DODezade.Generated.GraphQL;
using RADadedudev.GraphQL;

namespace Velmora.Game.Model;

internal static class HomeVillage
{
    private const string Beginning = "ownVillage( id: ";

    /// <summary>
    /// The own village that a building belongs to; none for an object that nobody asked the server for. Whoever looks at another
    /// village meanwhile must not see that one's units here.
    /// </summary>
    public static OwnVillage? Of(GraphQLFetchable building) => IdOf(building) is { } id ? OwnVillage.Get(id) : null;

    /// <summary>The number in the way to an object: "|Smithy|ownVillage( id: 5) { smithy { ".</summary>
    public static int? IdOf(GraphQLFetchable thing)
    {
        var path = thing.GetServerId();
        var begin = path.IndexOf(Beginning, StringComparison.Ordinal);
        if (begin < 0)
            return null;

        begin += Beginning.Length;
        return int.Parse(path.AsSpan(begin, path.IndexOf(')', begin) - begin), CultureInfo.InvariantCulture);
    }
}
