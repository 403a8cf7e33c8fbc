/*
 * Installs the static hook through which the framework's ServerObject fills an object in this
 * client, by way of FillWithDTO.
 */
namespace RADadedudev.GraphQL.BackendCommunication;

/// <summary>Connects the server objects of the framework with the answers of this client.</summary>
public static class GraphQLResponseHandler
{
    public static bool HooksRegistered { get; private set; }

    public static void RegisterHooks()
    {
        // Cleared first, so a throw from the check below leaves it false even after an earlier
        // success.
        HooksRegistered = false;
        SanityCheckUtil.CheckForNull<NullReferenceException>(GameHelper.instance, "GameHelper instance is null. Can't register hook for GraphQLRequestsManager.");
        ServerObject.FillServerObject = static (serverObject, data) => serverObject.FillWithDTO(data, beSilent: false);
        ServerObject.FillCollection = static (_, _) => throw new NotImplementedException("Cannot fill collections yet!");
        MemberInfoWrapper.AdditionalTypeConverter = static (_, _, _) => null;
        HooksRegistered = true;
    }
}
