namespace Velmora.Screens.Shell;

/// <summary>What the owner of an account lets those do who look after it.</summary>
public static class SitterRights
{
    /// <summary>Whoever lacks the right reads why nothing happens.</summary>
    public static bool Allow(OwnPlayer.PermissionMask right)
    {
        if (StageServiceProvider.Instance is null || OwnPlayer.GetNoFetch() is not { isSitter: true } own || (own.permissions & right) != 0)
            return true;
        Toasts.Warning(right == OwnPlayer.PermissionMask.BuySpendGold ? "block_sitter_warning" : "sitter_mayNot");
        return false;
    }
}
