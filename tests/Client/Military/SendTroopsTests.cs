using DODezade.Enums.UIComponents.Windows.RallyPoint;
using DODezade.UIComponents.Windows.RallyPoint;

namespace Velmora.Tests.Client.Military;

public sealed class SendTroopsTests : IDisposable
{
    private readonly HeadlessClient client = new();
    private readonly SendTroopsMainController page;

    public SendTroopsTests()
    {
        Log.Output = null;
        var window = client.Open(DetailWindows.RallyPoint);
        client.Run(seconds: 1);
        page = Assert.IsType<SendTroopsMainController>(window.SetWindowTab(2));
        client.Run(seconds: 0.5);
    }

    public void Dispose() => client.Dispose();

    [Fact]
    public void Support_goes_to_another_village_in_three_steps()
    {
        ChooseOwnVillage();
        client.Program.TapText("Confirm Target");
        client.Run(seconds: 0.5);
        Assert.Equal(SendTroopsView.SelectUnits, page.activeView);

        var unit = page.unitsSelection.selectableAmounts!.GetFirstAvailableUnit()!;
        page.unitsSelection.SelectTroop(unit);
        page.unitsSelection.selectedAmount = 1;
        client.Run(seconds: 0.5);
        client.Program.TapText("Next");
        client.Run(seconds: 1);
        Assert.Equal(AttackType.Reinforcement, page.sendTroopInfo!.attackType);
        Assert.True(page.sendTroopInfo.GetCurrentWaveObject()!.duration > 0);

        client.Program.TapText("Send troops");
        client.Run(seconds: 2);
        Assert.Equal(2, client.World.Received("troop/send").Count);
        Assert.True(client.World.With(static world => world.State.Villages.Exists(static village => village.Marches.Exists(static march => march.Units.Sum() == 1))));
        Assert.Empty(client.Program.Errors);
    }

    [Fact]
    public void What_the_server_refuses_stands_in_the_window()
    {
        ChooseOwnVillage();
        page.ShowTroopSelection();
        page.SelectAllTroops();
        page.Checkout();
        client.Run(seconds: 1);
        client.World.Faults.AnswerWith(400, times: 1, to: "troop/send");
        page.troopsCheckout.SendTroops();
        client.Run(seconds: 1);

        Assert.NotEmpty(page.troopsCheckout.sendTroopsResponseError);
        Assert.False(page.troopsCheckout.confirmButtonEnabled);
        Assert.Single(client.World.Received("troop/send"));
    }

    private void ChooseOwnVillage()
    {
        var home = OwnVillage.GetCurrent()!;
        var other = OwnVillage.CollectionGetFromOwnPlayerVillages().First(village => village.id != home.id);
        page.targetSelection.x = other.x;
        page.targetSelection.y = other.y;
        client.Run(seconds: 1);
        Assert.Equal(other.id, page.targetSelection.targetVillage!.id);
    }
}
