namespace DODezade;

/// <summary>Where the players of a world live.</summary>
public enum ServerDomain
{
    None = -1,
    International = 0,
    Arabics = 1,
    Asia = 2,
    Europe = 3,
    America = 4,
    Dev = 99,
}
