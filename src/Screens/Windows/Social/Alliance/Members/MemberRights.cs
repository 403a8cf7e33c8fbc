/*
 * Turns the rights of a member into the body of the request that assigns them, and makes separate
 * copies of a set of rights. Copy accepts null and gives an object with every right false, so its
 * result can be changed without touching the source and then be passed to ToRequest, which needs
 * an object.
 */
using RestAPI.Model;

namespace Velmora.Screens.Social.Alliances;

/// <summary>The nine rights of a member, which the commands call by other names.</summary>
internal static class MemberRights
{
    /// <summary>
    /// The arguments are named because the two sides differ: changeAlliance becomes
    /// manageDescription, for example, and IGM becomes sendMessage. Two rights swapped here would
    /// be granted in each other's place.
    /// </summary>
    public static AssignToPositionRequestBodyPermissions ToRequest(this AllianceMemberPermissions rights) => new(
        manageRights: rights.assignToPosition,
        kickMember: rights.kickPlayer,
        manageDescription: rights.changeAlliance,
        manageDiplomacy: rights.diplomacy,
        sendMessage: rights.IGM,
        invitePlayer: rights.inviteToAlliance,
        manageForum: rights.manageForums,
        manageMap: rights.manageMap,
        manageSpecialization: rights.manageSpecialization);

    /// <summary>
    /// Comparing with true makes a missing source and a missing right both come out as false.
    /// </summary>
    public static AllianceMemberPermissions Copy(this AllianceMemberPermissions? rights) => new()
    {
        assignToPosition = rights?.assignToPosition == true,
        kickPlayer = rights?.kickPlayer == true,
        changeAlliance = rights?.changeAlliance == true,
        diplomacy = rights?.diplomacy == true,
        IGM = rights?.IGM == true,
        inviteToAlliance = rights?.inviteToAlliance == true,
        manageForums = rights?.manageForums == true,
        manageMap = rights?.manageMap == true,
        manageSpecialization = rights?.manageSpecialization == true,
    };
}
