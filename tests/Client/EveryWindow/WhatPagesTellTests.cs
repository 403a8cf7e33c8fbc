using Velmora.LocalWorld.Simulation;

namespace Velmora.Tests.Client;

/// <summary>Numbers, names and signs beside their words are those of the world, and not of the next column, village or man.</summary>
public sealed class WhatPagesTellTests : IDisposable
{
    private HeadlessClient client = new(Prepare);

    public void Dispose() => client.Dispose();

    [Fact]
    public void Of_villages()
    {
        Open(DetailWindows.VillageOverview);
        client.Reads("Hollowfield", "7/7", "wood 1,111", "clay 2,222", "iron 3,333", "crop 4,444");
        var home = World(static world => world.VillagesOf(world.Human).First());
        var (upkeep, clay) = World(world => (world.TroopUpkeepOf(home), world.Production(home).Amounts[1]));
        Open(DetailWindows.ResourceOverview, page: 4);
        client.Reads("People and new buildings", $"−{home.People}", "Free for new buildings");
        client.Reads("Your troops", $"−{upkeep}", "Troops from elsewhere", "0");
        Open(DetailWindows.ResourceOverview, page: 1);
        client.Reads("All together", $"{clay:N0}/h");
    }

    [Fact]
    public void Of_trade()
    {
        Open(DetailWindows.MyOffersPopup);
        client.Reads("clay −700", "iron +350", "Merchants: 3", "1 : 0.5");
        Open(DetailWindows.Marketplace, page: 1);
        client.Program.TapText("Outgoing · 1");
        client.Run(seconds: 1);
        client.Reads("To Ashford (Maren)", "wood 110", "clay 220", "iron 330", "crop 440", "Merchants: 2");
    }

    [Fact]
    public void Of_troops()
    {
        Open(DetailWindows.UnitInfoPopup);
        client.Reads("Light rider", "The fastest raider on the map.", "Attack", "112", "Eats an hour", "2", "Against foot", "16", "Against riders", "64", "Fields an hour", "20", "Can carry", "78");
        Open(DetailWindows.VillageOverview, page: 2);
        // Spearmen and swordsmen: 21 and 4 of them defend better than they attack.
        client.Reads("Ashford", "21", "4", "0", "0", "0", "0", "0", "0", "0", "0", "Stationed here: 42 · attack 736 · defence 1.4k");
        Open(DetailWindows.RallyPoint, page: 1);
        client.Reads("Own troops in this village and its oases", "51 troops", "Own troops in other villages or oases", "17 troops");
    }

    [Fact]
    public void Of_battles()
    {
        var fight = World(static world => world.State.Reports.Where(report => report.OwnerId == world.Human.Id).MaxBy(static report => report.Battle is null ? 0 : report.Time)!);
        var (won, lost) = (fight.Battle!.Attacker, fight.Battle.Defender);
        client.Windows.HideAll();
        Open(DetailWindows.ReportDetail);
        client.Reads("Attacker", "Maren [EMBR]", "Oakwater (−12|48)", "Won", $"{won.Troop.Units![0]}", $"{won.Troop.Units[1]}");
        client.Reads("Defender", $"{lost.PlayerName} [THYM]");
        client.Reads($"{won.Strength:N0}", "Strength", $"{lost.Strength:N0}");
        client.Reads($"{won.SupplyLost}", "Upkeep of the fallen", $"{lost.SupplyLost}", $"{won.ResourcesLost}", "Resources lost", $"{lost.ResourcesLost}");
    }

    [Fact]
    public void Of_people()
    {
        Open(DetailWindows.PlayerDetailsPopup);
        client.Reads("44,100", "as attacker, place 1");
        client.Reads("31,170", "as defender, place 1");
        Open(DetailWindows.AllianceInfo, page: 1);
        var people = World(static world => world.PeopleOf(world.State.Players.Single(static player => player.Name == "Nalva")));
        client.Reads("4", "Nalva", "Diplomat · since 3/24", $"{people}", "2 villages");
        Open(DetailWindows.Statistics);
        foreach (var (ranking, points) in new[] { ("Attack", "44,100"), ("Defence", "31,170") })
        {
            client.Program.TapText(ranking);
            client.Run(seconds: 1.5);
            client.Reads("Maren", "[EMBR]", points);
        }
    }

    [Fact]
    public void Of_the_hero()
    {
        Open(DetailWindows.HeroWindow);
        client.Reads("Level 6", "1,350 · level 7 at 1,610", "64%");
        client.Reads("Fighting strength", "3,550", "9", "Attack bonus", "0.0%", "0");
    }

    [Fact]
    public void Of_oases_in_German()
    {
        client.Dispose();
        client = new(Prepare, language: "de-DE");
        Open(DetailWindows.HeroMansion, page: 1);
        client.Reads("(−13|45)", "clay +25 %");
    }

    private void Open(DetailWindows window, int page = 0)
    {
        client.Windows.HideAll();
        var opened = client.Open(window);
        if (opened.availableTabs.Count > 0)
            opened.SetWindowTab(page);
        client.Run(seconds: 1.5);
    }

    private T World<T>(Func<GameWorld, T> look) => client.World.With(look);

    private static void Prepare(GameWorld world)
    {
        var villages = world.VillagesOf(world.Human).ToList();
        villages[0].Offers = [new() { Id = world.NextId(), Offered = 1, OfferedAmount = 700, Wanted = 2, WantedAmount = 350, Merchants = 3, Since = world.Now }];
        (villages[0].Shipments[0].Goods, villages[0].Shipments[0].Merchants) = (new(110, 220, 330, 440), 2);
        villages[1].Stock = [1111, 2222, 3333, 4444];
        (world.Human.HeroExperience, world.Human.Hero.Health, world.Human.Hero.HealthAt) = (1350, 64, world.Now);
        (world.Human.Deeds.Attack, world.Human.Deeds.Defence) = (44_100, 31_170);
    }
}
