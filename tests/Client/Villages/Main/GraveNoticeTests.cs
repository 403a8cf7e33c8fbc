using DODezade.MainUI.SwipeableMenus;
using Velmora.Screens.Main;

namespace Velmora.Tests.Client.Main;

public sealed class GraveNoticeTests
{
    [Fact]
    public void What_nobody_may_miss_shows_while_the_panel_is_closed()
    {
        using var client = new HeadlessClient();
        var sign = ViewModel.GetInstanceOf<GraveNoticesController>()!;
        client.Run(seconds: 1);
        Assert.False(sign.isGrave);

        client.World.Faults.ChangeAnswers(
            static answer => answer.Replace("BuildingPlansAppearInfoboxMessage", "AccountDeletionInfoboxMessage", StringComparison.Ordinal).Replace("\"appearAt\"", "\"deleteAt\"", StringComparison.Ordinal),
            times: int.MaxValue, to: "");
        // They are asked for every minute, or a quarter later when that spares a request.
        client.Run(seconds: 80);

        Assert.True(sign.isGrave);
        Assert.True(sign.Node.Active);
        Assert.True(ViewModel.GetInstanceOf<LeftMenuController>()!.messagesExpanded);
    }

    [Fact]
    public void A_notice_goes_at_its_end()
    {
        using var world = HeadlessGame.MakeWorld(new() { IsGrown = false, Size = 101 });
        using var client = new HeadlessClient(world: world);
        client.Run(seconds: 1);
        var notices = ViewModel.GetInstanceOf<GraveNoticesController>()!.notices!;
        var protection = notices.OfType<NoobProtectionInfoboxMessage>().Single();
        client.Program.ShiftClock(TimeSpan.FromSeconds(protection.expiresAt - GameHelper.GetTimestamp() - 10));
        client.Run(seconds: 5);
        Assert.Single(notices.OfType<NoobProtectionInfoboxMessage>());
        client.Run(seconds: 10);
        Assert.Empty(notices.OfType<NoobProtectionInfoboxMessage>());
    }
}
