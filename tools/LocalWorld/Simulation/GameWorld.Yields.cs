using System.Runtime.InteropServices;
using Velmora.LocalWorld.Data;

namespace Velmora.LocalWorld.Simulation;

// What villages yield and eat, and the culture points of their owners.
public sealed partial class GameWorld
{
    /// <summary>Brings a village's stock up to now.</summary>
    public void Settle(Village village)
    {
        if (village.StockAt < Now)
            village.Settle(Now, ProductionAt(village, village.StockAt), UpkeepOf(village));
    }

    /// <summary>Takes a price out of a village's stores, or refuses.</summary>
    public void Pay(Village village, Goods cost)
    {
        Settle(village);
        if (!village.Has(cost))
            throw new RefusedException("You do not have enough resources.");

        village.Pay(cost);
    }

    /// <summary>Gives back what somebody has paid. What the stores of a village have no room for, the player's hero keeps in his bag.</summary>
    public void GiveBack(Village village, Goods goods)
    {
        Settle(village);
        if (Owner(village) == Human)
        {
            var rest = village.WithoutRoom(goods);
            Bag.Give(Human, rest);
            goods += rest * -1;
        }

        village.Add(goods);
    }

    public Production Production(Village village) => ProductionAt(village, Now);

    /// <summary>Crop that people and troops eat in an hour, with guests, those who are on their way, in the village's oases or held captive.</summary>
    public int UpkeepOf(Village village) => village.People + TroopUpkeepOf(village);

    public int TroopUpkeepOf(Village village)
    {
        var all = Strength.Upkeep(village.Tribe, village.Troops) + Strength.Upkeep(Tribes.Nature, village.Animals)
            + village.Marches.Sum(march => Strength.Upkeep(village.Tribe, march.Units))
            + GuestsOf(village).Sum(guest => Strength.Upkeep(villages[guest.HomeId].Tribe, guest.Units))
            + UpkeepOfCaptives(village);
        return Eaten(village, all);
    }

    /// <summary>What a village sends to its men in foreign traps: nobody else feeds them.</summary>
    public int UpkeepOfCaptives(Village home)
    {
        var sum = 0;
        // Asked with every look at a stock, so villages without traps must cost nothing.
        foreach (var trapper in CollectionsMarshal.AsSpan(State.Villages))
        {
            if (trapper.Traps == 0)
                continue;
            foreach (var guest in trapper.Guests)
                sum += guest.IsCaptive && guest.HomeId == home.Id ? Strength.Upkeep(home.Tribe, guest.Units) : 0;
        }
        return sum;
    }

    /// <summary>What troops that a village feeds really eat of what they need.</summary>
    public int Eaten(Village village, int crop) => crop - (int)(crop * Relics.StrengthIn(village, Relics.Power.Upkeep) / 100);

    /// <summary>Crop that the fields yield beyond what the people eat, with those who will move in. Nobody settles on what a hero or gold adds: that can end any day.</summary>
    public int FreeCrop(Village village)
    {
        var yields = Production(village);
        return yields.Amounts[3] - yields.Hero[3] - yields.Gold[3] - village.People
            - village.Orders.Where(order => !order.IsWaiting).Sum(order => Catalogue.Building(order.Type).NewPeople(order.Level));
    }

    /// <summary>A village that is hungry can still have what nobody lives in, and croplands.</summary>
    public bool CanFeed(Village village, BuildingType building, int level) =>
        building.Id == BuildingTypes.Cropland || building.NewPeople(level) is 0 || building.NewPeople(level) <= FreeCrop(village);

    /// <summary>A player's culture points as of now.</summary>
    public double CultureOf(Player player) => player.Culture + CultureADay(player) * (Now - player.CultureAt) / (double)Duration.Day;

    /// <summary>Culture points in all for this many villages. Who builds faster needs less, or he would wait for weeks.</summary>
    public int CultureFor(int villages) => (Culture.NeededFor(villages) + Speed - 1) / Speed;

    public int VillagesAllowed(Player player) => Culture.VillagesFor(CultureOf(player) * Speed);

    public int CultureADay(Player player) =>
        CultureOfVillagesADay(player) + CultureOfAlliesADay(player) + HeroBook.Worn(player, "MORE_CULTURE_POINTS");

    /// <summary>What the gifts of his allies add to it.</summary>
    public int CultureOfAlliesADay(Player player) =>
        BonusOf(player, BonusKind.CPProduction) is > 0 and var bonus ? CultureOfVillagesADay(player) * bonus / 100 : 0;

    /// <summary>What they have added so far.</summary>
    public double CultureOfAllies(Player player) => player.Deeds.CultureOfAllies + CultureOfAlliesADay(player) * (Now - player.CultureAt) / (double)Duration.Day;

    /// <summary>What the gifts of his allies do for a player, in per cent.</summary>
    public int BonusOf(Player player, BonusKind kind) =>
        AllianceOf(player) is { } alliance ? BonusSteps.Effect(kind, BonusSteps.Reached(alliance.Donated[(int)kind])) : 0;

    /// <summary>Takes a player's culture points down, before something changes how many there will be.</summary>
    public void SettleCulture(Player player) =>
        (player.Culture, player.Deeds.CultureOfAllies, player.CultureAt) = (CultureOf(player), CultureOfAllies(player), Now);

    /// <summary>What the gifts of his allies add to a player's armies, wherever they fight, in per cent.</summary>
    public int SmithyBonus(Player player) => BonusOf(player, BonusKind.SmithyPower);

    /// <summary>What a festival adds to his attackers, in per cent.</summary>
    public double FestivalBonus(Player player) => player.FestivalUntil > Now ? player.FestivalBonus : 0;

    /// <summary>Brings all stocks of a player up to now. Whatever changes all his villages calls this first.</summary>
    public void SettleAll(Player player)
    {
        foreach (var village in VillagesOf(player))
            Settle(village);
    }

    /// <summary>Without what allies and the hero add.</summary>
    public int CultureOfVillagesADay(Player player)
    {
        var sum = 0;
        foreach (var village in villagesByOwner[player.Id])
            sum += village.Culture;
        return sum;
    }

    private Production ProductionAt(Village village, long moment) =>
        Simulation.Production.Of(village, Owner(village), OasesOf(village), Speed, moment);
}
