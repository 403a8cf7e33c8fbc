namespace Velmora.Tests.Client.Main;

public sealed class NewWorldTests
{
    /// <summary>Whatever a player can reach on his first day copes with a village that has nothing yet.</summary>
    [Fact]
    public void Every_page_of_the_first_day_opens()
    {
        using var world = HeadlessGame.MakeWorld(new() { IsGrown = false, Size = 101 });
        using var client = new HeadlessClient(world: world);
        foreach (var window in new[]
        {
            DetailWindows.PlayerTasks, DetailWindows.DailyQuests, DetailWindows.HeroWindow, DetailWindows.Statistics, DetailWindows.ReportsWindow, DetailWindows.Messages,
            DetailWindows.AllianceInfo, DetailWindows.Resources, DetailWindows.NewBuildingConstruction, DetailWindows.RallyPoint, DetailWindows.VillageOverview,
            DetailWindows.ResourceOverview, DetailWindows.CropFinderPopup, DetailWindows.GoldShop, DetailWindows.MainMenuPopup, DetailWindows.Settings,
        })
        {
            client.Open(window);
            client.Windows.HideWindow(window);
            client.Run(seconds: 0.5);
        }

        Assert.Empty(client.Program.Errors);
    }

    [Fact]
    public void The_first_task_is_done_within_minutes()
    {
        using var world = HeadlessGame.MakeWorld(new() { IsGrown = false, Size = 101 });
        using var client = new HeadlessClient(world: world);
        Assert.Null(client.Wait(StageServiceProvider.Get<IRestApiService>().BuildingApi.BuildingBuild(2, new(buildingId: 1))).Error);
        client.Run(seconds: 150);

        client.Open(DetailWindows.PlayerTasks);
        client.Program.Find("Timber!");
        client.Program.TapText("Collect");
        client.Run(seconds: 1);
        Assert.Equal(80, client.World.With(static it => it.Human.Hero.Items.Find(static item => item.Type == LocalWorld.Simulation.Heroes.Bag.Wood)?.Amount));
    }
}
