namespace Velmora.LocalWorld.Simulation.Alliances;

/// <summary>What a member may do for his alliance.</summary>
[Flags]
public enum AllianceRights
{
    None = 0,
    Assign = 1,
    Kick = 2,
    Describe = 4,
    Diplomacy = 8,
    Message = 16,
    Invite = 32,
    Forum = 64,
    Map = 128,
    Specialise = 256,
    All = 511,
}
