/*
 * Lists prices in gold and takes a price from a player's balance, refusing when the balance is too
 * small.
 */
namespace Velmora.LocalWorld.Simulation;

/// <summary>What the player's gold buys.</summary>
internal static class GoldPrices
{
    public const int MasterBuilder = 1;
    public const int FinishAtOnce = 2;
    public const int Exchange = 2;
    public const int ProductionBonus = 4;
    public const int Plus = 12;
    public const int GoldClub = 120;
    public const int AnythingElse = 5;

    /// <summary>
    /// Throws before anything is subtracted, so a refusal leaves the gold untouched.
    /// </summary>
    public static void Take(Player player, int price)
    {
        if (player.Gold < price)
            throw new RefusedException($"This costs {price} gold, and you have {player.Gold}.");

        player.Gold -= price;
    }
}
