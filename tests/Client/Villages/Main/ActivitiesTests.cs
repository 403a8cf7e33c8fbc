/*
 * Checks what the activities and construction queue popups say about work under way. Most worlds
 * are prepared in the function given to HeadlessClient, so the client already meets them when it
 * starts; later changes go through World.With. Each test makes its own client, because each needs
 * a different start.
 */
using DODezade.MainUI.BuildingActivities;
using TypeId = DODezade.Generated.GraphQL.Building.TypeId;

namespace Velmora.Tests.Client.Main;

public sealed class ActivitiesTests
{
    [Fact]
    public void A_row_keeps_what_it_says_until_the_next_answer()
    {
        using var client = new HeadlessClient(static world =>
        {
            var (home, other) = (world.VillagesOf(world.Human).First(), world.VillagesOf(world.Human).Last());
            // Shipments, offers and routes all occupy merchants, so they are cleared to leave the
            // two sent below as the only ones away.
            home.Shipments.Clear();
            home.Offers.Clear();
            home.Routes.Clear();
            home.Shipments.Add(new() { Id = int.MaxValue, ToId = other.Id, Merchants = 2, StartedAt = world.Now, ArrivesAt = world.Now + 60, Seconds = 60 });
        });
        var window = (BuildingActivitiesController)client.Open(DetailWindows.BuildingActivitiesPopup);
        var market = window.activities.Single(static row => row.building!.typeIdEnum == TypeId.Marketplace);
        // The row must have something to lose, or the loop below would prove nothing.
        Assert.True(market.maxActionsPossible > market.actionsOngoing);

        // Slow answers leave a gap between question and reply. The loop looks every tenth of a
        // second for 15 seconds, so that a row which goes blank in that gap is noticed.
        client.World.AnswerAfter(seconds: 1);
        for (var i = 0; i < 150; i++)
        {
            client.Run(seconds: 0.1);
            Assert.True(market is { busyUntil: not null, maxActionsPossible: > 0 } && window.activities.Contains(market));
        }

        client.World.AnswerAfter(seconds: 0);
        client.RunUntil(() => market.maxActionsPossible == 0, atMost: 150);
        client.Program.Find("All merchants are at home");
    }

    [Fact]
    public void An_academy_that_can_teach_nothing_more_says_so()
    {
        // With every unit at level 3 nothing is left to research.
        using var client = new HeadlessClient(static world => Array.Fill(world.VillagesOf(world.Human).First().UnitLevels, 3));
        client.Open(DetailWindows.BuildingActivitiesPopup);
        client.Run(seconds: 1);
        client.Program.Find("You know all troops of your people");
    }

    [Fact]
    public void Research_that_was_given_up_on_another_device_is_under_way_nowhere()
    {
        using var client = new HeadlessClient(static world =>
        {
            var home = world.VillagesOf(world.Human).First();
            // 9000 seconds are two and a half hours, so the study cannot end by itself during the
            // test.
            home.Studies = [new() { Id = int.MaxValue, Unit = 7, StartsAt = world.Now, EndsAt = world.Now + 9000 }];
        });
        Assert.True(IsSaid());
        client.World.With(static world => world.VillagesOf(world.Human).First().Studies.Clear());
        Assert.False(IsSaid());

        // Opens the queue anew for each question and hides it again, so the second answer does not
        // rest on a window left open.
        bool IsSaid()
        {
            var queue = client.Open(DetailWindows.ConstructionQueuePopup);
            var isSaid = client.Shown<Label>().Any(static label => label.Text == Translate.DoTranslate("academy_researchListPopup_title"));
            queue.Hide();
            return isSaid;
        }
    }

    [Fact]
    public void Raids_under_way_are_counted_each_time_it_is_opened()
    {
        using var client = new HeadlessClient();
        var window = (BuildingActivitiesController)client.Open(DetailWindows.BuildingActivitiesPopup);
        var raids = FarmList.CollectionGetFromOwnPlayerFarmLists().Where(static list => list.ownerVillage?.id == OwnVillage.GetCurrent()!.id).Sum(static list => list.runningRaidsAmount);
        // With no raids at the start, the 0 expected at the end would say nothing.
        Assert.True(raids > 0);
        Assert.Equal(raids, Raids(window));

        // When all are home again.
        window.Hide();
        // Marches are cleared in all villages, since raids may be listed under any of them.
        client.World.With(static world => world.State.Villages.ForEach(static village => village.Marches.Clear()));
        Assert.Equal(0, Raids((BuildingActivitiesController)client.Open(DetailWindows.BuildingActivitiesPopup)));

        static int Raids(BuildingActivitiesController window) => window.activities.Single(static row => row.building!.typeIdEnum == TypeId.RallyPoint).actionsOngoing;
    }
}
