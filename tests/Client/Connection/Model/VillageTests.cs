/*
 * Checks how the client turns JSON answers into village values: loyalty, troops, stocks, names,
 * coordinates, artefact bonuses and culture points. Most tests pass an answer to
 * GameState.Village, which returns the filled village, and a second argument names the query being
 * answered. Where time matters, state.Program.Run lets seconds pass before the values are read
 * again. xUnit builds a new instance for each test case, so each gets its own GameState and
 * disposes of it afterwards.
 */
using DODezade.GraphQL.DTO;
using Query = DODezade.Generated.GraphQL.OwnVillage.Query;

namespace Velmora.Tests.Client.Model;

public sealed class VillageTests : IDisposable
{
    private readonly GameState state = new();

    public void Dispose() => state.Dispose();

    /// <summary>
    /// The rows sit on both sides of the boundary: 99 is below it, 101 above, and exactly 100
    /// counts as normal.
    /// </summary>
    [Theory]
    [InlineData(99, OwnVillage.LoyaltyStatus.Negative)]
    [InlineData(100, OwnVillage.LoyaltyStatus.Normal)]
    [InlineData(101, OwnVillage.LoyaltyStatus.Positive)]
    public void Loyalty_is_measured_by_a_hundred(int loyalty, OwnVillage.LoyaltyStatus status) =>
        Assert.Equal(status, GameState.Village($$"""{"id":1,"loyalty":{{loyalty}}}""").loyaltyStatus);

    [Fact]
    public void A_village_that_belongs_to_itself_can_be_written()
    {
        // The owner village has the same id as the village, so the answer must resolve to one
        // object that points to itself. Writing it out has to stop at that cycle, or ToString
        // would call itself until the stack overflows.
        var village = GameState.Village("""{"id":1,"name":"Oakwater","ownerVillage":{"id":1}}""");

        Assert.Same(village, village.ownerVillage);
        Assert.Contains("""name:"Oakwater",""", village.ToString(), StringComparison.Ordinal);
    }

    [Fact]
    public void Everybody_in_training_is_counted_once()
    {
        // Unit t4 comes twice, with 5 and 7 left, which makes 12. The entry with 9 names no unit
        // and the one for t1 has no number left, so neither adds anything and the total stays 12.
        const string Answer = """
            {"id":1,"tribeId":2,"ownTroops":{"tribeId":2,"units":{"t1":3,"t11":1}},
             "trainingTroops":[{"unit":{"id":"t4"},"unitsLeft":5},{"unitsLeft":9},{"unit":{"id":"t4"},"unitsLeft":7},{"unit":{"id":"t1"}}]}
            """;
        var village = GameState.Village(Answer);
        var training = village.trainingTroopsAsAmounts!;
        // The same answer arrives again. The amounts must be counted afresh in the object already
        // handed out, otherwise t4 would stand at 24 or the holder of the object would keep old
        // numbers.
        GameState.Village(Answer);

        Assert.Same(training, village.trainingTroopsAsAmounts);
        Assert.Equal((12, 0, 12, 10), (training.GetUnitAmount(4), training.GetUnitAmount(1), training.totalAmount, training.infos.Count));
        // The one t11 among the own troops is left out of the total, so it is 3 and not 4.
        Assert.Equal((3, 3), (village.ownTroopsAsAmounts!.GetUnitAmount(1), village.ownTroopsAsAmounts.totalAmount));

        // An answer to the training query that lists no training means that nobody is in training,
        // so the object kept from before must fall to zero.
        GameState.Village("""{"id":1}""", Query.TroopsTraining);
        Assert.Equal(0, training.totalAmount);
    }

    /// <summary>
    /// The earlier of the two moments decides both when the village is asked for and which query is
    /// sent. With a building at 50 and a unit at 20, the training query goes out after 20 seconds;
    /// a missing moment leaves the decision to the other.
    /// </summary>
    [Theory]
    [InlineData(50, 20, 20, Query.TroopsTraining)]
    [InlineData(20, 50, 20, Query.BuildingUpgrade)]
    [InlineData(50, null, 50, Query.BuildingUpgrade)]
    [InlineData(null, 50, 50, Query.TroopsTraining)]
    public void A_village_is_asked_for_again_when_the_next_thing_is_done(int? buildingReady, int? unitReady, int asked, Query forWhat)
    {
        var now = GameHelper.GetTimestamp();
        // The event at 900 seconds stands first although the other one ends sooner, so the order
        // in the list must not matter. "Nothing" is written as timestamp 0 for a building and as
        // null for a unit, and neither may be taken for a moment that is already due.
        var village = GameState.Village($$"""
            {"id":1,"tribeId":1,"buildEvents":[{"timestamp":{{now + 900}}},{"timestamp":{{(buildingReady is { } building ? now + building : 0)}}}],
             "trainingTroops":[{"nextUnitReadyAt":{{(unitReady is { } unit ? now + unit : "null")}}}]}
            """);

        var (queries, seconds) = state.WaitUntilAsked(village);
        Assert.Equal([(int)forWhat], queries);
        // The request has to come one to three seconds after the moment, for example 21 to 23 for
        // 20, and not before the thing is done.
        Assert.InRange(seconds, asked + 1, asked + 3);
    }

    [Fact]
    public void Stocks_grow_between_two_answers()
    {
        const string Answer = """
            {"id":1,"resources":{"lumberStock":100,"clayStock":900,"ironStock":10,"cropStock":250,
             "lumberProduction":3600,"clayProduction":50,"ironProduction":0,"cropProduction":70,"cropBalance":-100,"maxStorageCapacity":800,"maxCropStorageCapacity":0}}
            """;
        var resources = GameState.Village(Answer).resources!;
        var start = GameHelper.GetTimestamp();
        var (lumber, clay, iron) = (resources.additionalInfo[0], resources.additionalInfo[1], resources.additionalInfo[2]);
        // Production counts per hour. Lumber lacks 700 and gains 3600 an hour, one a second, so it
        // is full in 700 seconds. Clay is already above its capacity and iron doesn't grow, and
        // both give -1.
        Assert.Equal((start + 700, -1, -1), (lumber.timeWhenFull, clay.timeWhenFull, iron.timeWhenFull));
        // The 900 clay are cut to the capacity of 800, so the share is 1 and not more.
        Assert.Equal((800, 1f), (clay.valueFloored, clay.fillPercent));
        // A capacity of zero gives an amount and a share of zero, without a division by zero.
        Assert.Equal((0, 0f), (resources.additionalInfo[3].valueFloored, resources.additionalInfo[3].fillPercent));
        // The fourth amount is the crop balance of -100, not the crop production of 70.
        Assert.Equal([3600, 50, 0, -100], resources.productionAmounts.GetAsArray());

        state.Program.Run(seconds: 60);
        resources.UpdateValues(resetFirstCalculation: false);
        // After 60 seconds at one a second, 100 has become 160, which is 0.2 of 800. The moment of
        // being full is absolute and therefore hasn't moved.
        Assert.Equal((160, 0.2f, start + 700), (lumber.valueFloored, lumber.fillPercent, lumber.timeWhenFull));
        // Only the running value grows; resourceAmounts keeps what the answer said.
        Assert.Equal(100, resources.resourceAmounts.wood);

        // A new answer sets the running value back to its own stock, within the same object, so
        // whoever holds or observes that object needn't fetch it again.
        GameState.Village(Answer, Query.Resources);
        Assert.Same(lumber, resources.additionalInfo[0]);
        Assert.Equal(100, lumber.valueFloored);
    }

    [Fact]
    public void The_moment_at_which_a_store_is_full_stands_still_until_then()
    {
        var resources = GameState.Village("""{"id":1,"resources":{"lumberStock":79313.3,"lumberProduction":2677,"maxStorageCapacity":80000}}""").resources!;
        var lumber = resources.additionalInfo[0];
        var full = lumber.timeWhenFull;
        // 686.7 are missing at 2677 an hour, which takes about 923.5 seconds and is rounded up to
        // 924.
        Assert.Equal(924, full - GameHelper.GetTimestamp());

        var told = 0;
        // Each update calculates from a stock that has grown by a fraction, so rounding could push
        // the moment back and forth by a second. The observer counts each such change, and there
        // must be none before the store is full.
        lumber.ObservePropertyByName(nameof(lumber.timeWhenFull), () => told++);
        while (GameHelper.GetTimestamp() < full)
        {
            resources.UpdateValues(resetFirstCalculation: false);
            state.Program.Run(seconds: 1);
        }

        Assert.Equal(0, told);
        // The count is checked before this update, because this one does change the moment: the
        // store is now full, so it becomes -1.
        resources.UpdateValues(resetFirstCalculation: false);
        Assert.Equal((80000, -1), (lumber.valueFloored, lumber.timeWhenFull));
    }

    [Fact]
    public void A_village_that_starves_knows_when()
    {
        var resources = GameState.Village("""{"id":1,"resources":{"cropStock":250,"cropBalance":-100,"maxCropStorageCapacity":800}}""").resources!;
        // With a negative balance timeWhenFull tells when the store is empty: 250 at 100 an hour
        // last 2.5 hours, or 9000 seconds.
        Assert.Equal(GameHelper.GetTimestamp() + 9000, resources.additionalInfo[3].timeWhenFull);
    }

    /// <summary>
    /// A village shows its own name, with HTML entities decoded, while types 2 and 3 show the kind
    /// of place instead. A free oasis has no player in the answer but gets the owner -4. The
    /// unknown type 77 gives empty texts and no owner, not an exception.
    /// </summary>
    [Theory]
    [InlineData("""{"id":1,"name":"A &amp; B","type":1,"tribeId":2,"player":{"id":9}}""", "A & B", "", 9)]
    [InlineData("""{"id":1,"name":"A","type":0,"player":{"id":9}}""", "A", "Village", 9)]
    [InlineData("""{"id":1,"name":"A","type":2,"player":{"id":9}}""", "Occupied oasis", "Occupied oasis", 9)]
    [InlineData("""{"id":1,"name":"A","type":3}""", "Free oasis", "Free oasis", -4)]
    [InlineData("""{"id":1,"type":77}""", "", "", null)]
    public void A_place_on_the_map_is_called(string answer, string name, string kind, int? owner)
    {
        // The names of the kinds are looked up in this static dictionary, so it must be filled
        // before they are read.
        Config.language = new Dictionary<string, string> { ["karte.dorf"] = "Village", ["karte.besetztes_tal"] = "Occupied oasis", ["karte.freie_oase"] = "Free oasis" };
        var village = Answers.Filled<Village, VillageDTO>(answer);
        Assert.Equal((name, kind, owner), (village.nameDecoded, village.villageTypeName, village.player?.id));
    }

    [Fact]
    public void A_short_answer_gives_the_place_by_the_cell()
    {
        // The size of the map must be known first, because the coordinates are worked out from the
        // cell number. At 401 by 401 the axes run from -200 to 200, and cell 1 is the corner at
        // (-200, 200).
        GameState.Rules("""{"mapConfiguration":{"width":401,"height":401}}""");
        var village = Answers.Filled<Village, VillageDTO>("""{"id":1,"mapId":1,"population":250}""", (int)Village.Query.Stub);
        Assert.Equal((-200, 200, 2), (village.x, village.y, village.size));

        village.Fill<VillageDTO>("""{"id":1,"mapId":1,"x":-200,"y":200,"landDistribution":3}""");
        Assert.Equal((4, 6), (village.landDistributionObject.wood, village.landDistributionObject.crop));
    }

    [Fact]
    public void Whoever_shows_village_data_hears_of_each_change()
    {
        var changes = (VillageChangeService)StageServiceProvider.Get<IVillageChangeService>();
        var heard = new List<int>();
        var hidden = Listener("hidden");
        var gone = Listener("gone");
        // No village is current yet, so registering the listeners below calls none of them.
        GameState.Player("""{"currentVillageId":0}""");
        changes.InitAfterLogin();
        // This listener throws and is registered first, so the later ones are reached only if its
        // exception is caught for it alone.
        changes.CallWithNewVillageData(Broken);
        changes.CallWithNewVillageData(Hear);
        // Registering the same method twice must count once; otherwise each village would appear
        // twice in the list.
        changes.CallWithNewVillageData(Hear);
        changes.CallWithNewVillageData(hidden.Hear);
        changes.CallWithNewVillageData(gone.Hear);

        GameState.Player("""{"currentVillageId":1}""", OwnPlayer.Query.CurrentVillage);
        // An answer that brings only the name is not enough to call the listeners.
        GameState.Village("""{"id":1,"name":"A"}""", Query.Name);
        Assert.Empty(heard);
        GameState.Player("""{"currentVillageId":2}""", OwnPlayer.Query.CurrentVillage);
        hidden.Node.SetActive(false);
        gone.Node.DestroyNow();
        // Village 1 is complete now, but village 2 is current, so nobody is told.
        Arrive("""{"id":1,"name":"A"}""");
        Assert.Empty(heard);
        Arrive("""{"id":2,"name":"B"}""");
        Assert.Equal([2], heard);

        // Village 1 has already arrived in full, so switching to it tells the listeners without
        // another answer.
        GameState.Player("""{"currentVillageId":1}""", OwnPlayer.Query.CurrentVillage);
        Assert.Equal([2, 1], heard);
        // The three left are Broken, Hear and the hidden screen's method. The destroyed screen has
        // been dropped, while the hidden one stays registered but isn't called.
        Assert.Equal(3, changes.GetCallbackList()!.Length);
        Assert.Empty(hidden.Heard.Concat(gone.Heard));

        hidden.Node.SetActive(true);
        // A screen that registers again once it is shown gets the current village at once.
        changes.CallWithNewVillageData(hidden.Hear);
        Assert.Equal([1], hidden.Heard);

        void Hear(OwnVillage village) => heard.Add(village.id);
        static void Broken(OwnVillage village) => throw new InvalidOperationException("no");

        // Fills the village and then releases those waiting for the full query, which is what
        // makes the data count as complete here.
        static void Arrive(string answer) => GameState.Village(answer).ResolveOneTimeObservers((int)Query.All);

        static Screen Listener(string name)
        {
            var node = new Node(name);
            var screen = node.Add<Screen>();
            node.EnterScene(Scenes.Lasting);
            return screen;
        }
    }

    [Fact]
    public void Artefacts_work_for_their_village_or_for_all()
    {
        var artefacts = StageServiceProvider.Get<IArtefactService>();
        GameState.Player("""{"currentVillageId":1}""");
        // Without InitAfterLogin there is no bonus, which is told as -1.
        Assert.Equal(-1, artefacts.GetActiveBonus(Artefact.Type.Architect, -1));

        artefacts.InitAfterLogin();
        Artefact[] stored =
        [
            Stored("""{"type":2,"isActive":true,"scope":"VILLAGE","artefactBonus":4,"village":{"id":1}}"""),
            Stored("""{"type":2,"isActive":true,"scope":"VILLAGE","artefactBonus":5,"village":{"id":2}}"""),
            Stored("""{"type":2,"isActive":true,"scope":"ACCOUNT","artefactBonus":3}"""),
            Stored("""{"type":2,"isActive":false,"scope":"ACCOUNT","artefactBonus":9}"""),
            Stored("""{"type":4,"isActive":true,"scope":"ACCOUNT","artefactBonus":9}"""),
        ];
        foreach (var artefact in stored)
            Artefact.CollectionGetNoFetchFromOwnPlayerStoredArtefacts().Add(artefact);
        // Asking for village -1 means the current one, village 1, which gives 4. Village 2 gives
        // 5, and village 3 has no artefact of its own and falls back to the account's 3. Both
        // nines must stay out: one is inactive, the other of a different type.
        Assert.Equal([4, 5, 3], new[] { -1, 2, 3 }.Select(village => artefacts.GetActiveBonus(Artefact.Type.Architect, village)));

        static Artefact Stored(string answer) => Answers.Filled<Artefact, ArtefactDTO>(answer);
    }

    /// <summary>
    /// The numbers count from the 1000 already needed: 1500 gives 500, and 500 of the 2000 up to
    /// 3000 is 0.25. With 900 both are negative. If the next step is also 1000, the span is zero
    /// and the share is 0 instead of a division by zero.
    /// </summary>
    [Theory]
    [InlineData(1500, 3000, 500, 0.25f)]
    [InlineData(900, 3000, -100, -0.05f)]
    [InlineData(1500, 1000, 500, 0)]
    public void Culture_leads_to_the_next_village(int produced, int next, int sinceLast, float share)
    {
        var culture = Answers.Filled<CulturalPointsOverview, CulturalPointsOverviewDTO>(
            $$"""{"cpProduced":{{produced}},"cpForMaxControllableVillages":1000,"nextVillageAvailableAt":{{next}}}""");
        Assert.Equal((sinceLast, share), (culture.producedForNextLevel, culture.diffPercent));
    }

    /// <summary>
    /// A listener that belongs to a node, so the service can tell whether its screen is hidden or
    /// destroyed.
    /// </summary>
    private sealed class Screen : Component
    {
        public List<int> Heard { get; } = [];

        public void Hear(OwnVillage village) => Heard.Add(village.id);
    }
}
