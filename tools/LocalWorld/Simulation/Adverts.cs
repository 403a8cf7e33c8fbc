using System.Globalization;
using System.Security.Cryptography;
using System.Text;

namespace Velmora.LocalWorld.Simulation;

/// <summary>Whoever watches a video builds faster. What is open ends with the program.</summary>
public sealed class Adverts(GameWorld world)
{
    private readonly Dictionary<string, Sale> sales = [];

    public string Open(Village village, int slot)
    {
        if (village.OnSlot(slot) is null)
            throw new RefusedException("There is no such place in this village.");
        var number = world.NextId().ToString("x8", CultureInfo.InvariantCulture);
        sales[number] = new Sale(village.Id, slot);
        return number;
    }

    public void Start(string sale) => Find(sale).IsRunning = true;

    /// <summary>The video is over; whoever can prove it gets a token for one order.</summary>
    public string End(string sale, string proof)
    {
        if (!Find(sale).IsRunning || proof != ProofOf(sale))
            throw new RefusedException("Nobody has watched this video.");
        Find(sale).Token = Guid.NewGuid().ToString("N");
        return Find(sale).Token!;
    }

    /// <summary>Takes a token back.</summary>
    /// <returns>The share of the time that the order takes.</returns>
    public double Redeem(string token, Village village, int slot)
    {
        if (token.Length == 0)
            return 1;
        var (number, sale) = sales.FirstOrDefault(entry => entry.Value.Token == token);
        if (sale is null || sale.VillageId != village.Id || sale.Slot != slot)
            throw new RefusedException("Nobody has watched this video.");
        sales.Remove(number);
        return Construction.AfterVideo;
    }

    /// <summary>The form that clients use; it protects nothing but the order of things.</summary>
#pragma warning disable CA5351
    private string ProofOf(string sale) => Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(sale + world.Settings.AdvertSalt)));
#pragma warning restore CA5351

    private Sale Find(string sale) => sales.GetValueOrDefault(sale) ?? throw new RefusedException("Nobody has watched this video.");

    private sealed class Sale(int villageId, int slot)
    {
        public int VillageId => villageId;
        public int Slot => slot;
        public bool IsRunning { get; set; }
        public string? Token { get; set; }
    }
}
