namespace Velmora.Screens.Shell;

/// <summary>What the owner of an account lets those do who look after it.</summary>
public static class SitterRights
{
    public static bool Has(OwnPlayer.PermissionMask right) =>
        right == OwnPlayer.PermissionMask.None || StageServiceProvider.Instance is null || OwnPlayer.GetNoFetch() is not { isSitter: true } own || (own.permissions & right) != 0;

    /// <summary>The key of what whoever lacks the right reads.</summary>
    public static string ReasonWithout(OwnPlayer.PermissionMask right) => right == OwnPlayer.PermissionMask.BuySpendGold ? "block_sitter_warning" : "sitter_mayNot";

    /// <summary>Whoever lacks the right reads why nothing happens.</summary>
    public static bool Allow(OwnPlayer.PermissionMask right)
    {
        if (Has(right))
            return true;
        Toasts.Warning(ReasonWithout(right));
        return false;
    }
}
