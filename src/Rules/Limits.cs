namespace Velmora.Rules;

/// <summary>How long names can be, and what accounts and alliances can have and need.</summary>
public static class Limits
{
    public const int AllianceName = 15;
    public const int AllianceTag = 5;
    public const int WonderName = 25;
    public const int Pacts = 3;
    public const int Sitters = 2;

    /// <summary>How long whoever joins an alliance stays at least.</summary>
    public const int HoursInAlliance = 24;

    /// <summary>The level of an embassy in which alliances are founded.</summary>
    public const int EmbassyToFound = 3;

    /// <summary>The level of a town hall that holds great feasts.</summary>
    public const int TownHallForGreatFeasts = 10;
}
