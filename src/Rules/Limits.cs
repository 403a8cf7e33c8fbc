namespace Velmora.Rules;

/// <summary>How long names can be, and how many friends an alliance can have.</summary>
public static class Limits
{
    public const int AllianceName = 15;
    public const int AllianceTag = 5;
    public const int WonderName = 25;
    public const int Pacts = 3;
}
