namespace DODezade;

/// <summary>Why the last login failed.</summary>
public enum LoginError
{
    None = 0,
    Auth = 1,
    GraphQl = 2,
    Other = 3,
    TokenRefresh = 4,
}
