using RADadedudev.GraphQL;
using RestAPI.Client;

namespace Velmora.Game.Backend;

/// <summary>For what can do without an answer.</summary>
public static class Forgiven
{
    /// <summary>A fault in what was made of the answer is logged all the same.</summary>
    public static void Failure(Exception failure)
    {
        if (failure is not (ApiException or IrregularApiException or GraphQLException))
            Log.Exception(failure);
    }
}
