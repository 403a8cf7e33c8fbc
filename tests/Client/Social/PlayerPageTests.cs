using DODezade.UIComponents.Windows;

namespace Velmora.Tests.Client.Social;

/// <summary>What can be done on the page of a player.</summary>
public sealed class PlayerPageTests : IDisposable
{
    private readonly HeadlessClient client = new();

    public void Dispose() => client.Dispose();

    [Fact]
    public void A_village_gets_a_new_name_everywhere_and_leads_to_the_map()
    {
        var page = Open(OwnPlayer.Get().id);
        page.currentTab = (int)PlayerDetailsController.Tab.Villages;
        client.Run(seconds: 0.5);
        page.ActivateEditMode(page.villages.First(static row => row.village.nameDecoded == "Hollowfield"));
        page.ActivateEditMode(page.villages.First(static row => row.village.id == OwnPlayer.Get().currentVillageId));
        Assert.Single(page.villages, static row => row.editMode);
        client.Run(seconds: 1);
        client.Program.Type(" & Sons");
        client.Wait(page.SaveEdit());
        client.Run(seconds: 1);
        Assert.Equal("Oakwater & Sons", OwnVillage.GetCurrent()!.nameDecoded);

        page.sortedBy = (int)PlayerDetailsController.SortBy.VillageName;
        Assert.Equal(["Ashford", "Hollowfield", "Oakwater & Sons"], page.villages.Select(static row => row.village.nameDecoded));
        client.Run(seconds: 0.5);
        client.Program.TapText("Hollowfield");
        client.Run(seconds: 1);
        Assert.True(client.Windows.InstantiatedWindows[DetailWindows.MapCellInfo].Node.Active);
        Assert.Empty(client.Program.Errors);
    }

    [Fact]
    public void Somebody_is_ignored_and_invited_once()
    {
        var other = client.World.With(static world => world.State.Players.First(player => player.AllianceId != world.Human.AllianceId)).Id;
        var page = Open(other);
        Choose(page, "Ignore this player");
        Choose(page, "Invite to your alliance");
        Assert.Equal((true, true), (page.player!.profile!.isPlayerIgnoring, page.player.profile.isPlayerInvited));
        page.ShowMoreOptions();
        client.Run(seconds: 0.5);
        client.Program.Find("Stop ignoring this player");
        Assert.Throws<InvalidOperationException>(() => client.Program.Find("Invite to your alliance"));
    }

    [Fact]
    public void The_page_is_headed_with_tribe_and_alliance()
    {
        Open(OwnPlayer.Get().id);
        client.Program.Find("Greencloaks [EMBR]");
    }

    [Fact]
    public void Nobody_has_no_page()
    {
        var page = Open(int.MaxValue);
        Assert.False(page.Node.Active);
        client.Program.Find("Nobody here has this number.");
    }

    private PlayerDetailsController Open(int player)
    {
        var page = client.Opener.OpenPlayerProfilePopup(player)!;
        client.Run(seconds: 1);
        return page;
    }

    private void Choose(PlayerDetailsController page, string option)
    {
        page.ShowMoreOptions();
        client.Run(seconds: 0.5);
        client.Program.TapText(option);
        client.Run(seconds: 1);
    }
}
