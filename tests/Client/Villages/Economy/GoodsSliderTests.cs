using DODezade.UIComponents.Windows.AllianceInfo;
using Velmora.Screens.Kit;

namespace Velmora.Tests.Client.Economy;

/// <summary>Goods are chosen by slider or by number; each follows the other.</summary>
public sealed class GoodsSliderTests
{
    [Fact]
    public void Slider_and_number_show_the_same()
    {
        using var client = new HeadlessClient();
        var popup = Assert.IsType<AllianceBonusContributePopup>(client.Open(DetailWindows.AllianceBonusContributePopup));
        // Whoever has just come types the first one.
        client.Program.Type("300");
        client.Run(seconds: 0.5);
        Assert.Equal(300, popup.wood);

        var (slider, input) = (popup.Node.GetInChildren<Slider>().ElementAt(1), popup.Node.GetInChildren<Input>().ElementAt(1));

        // From number to number.
        client.Program.Press(Key.Tab);
        client.Program.Type("500");
        client.Run(seconds: 0.5);
        Assert.Equal((500, 500), (popup.clay, slider.Value));

        client.Program.Press(slider.Box.WorldRect.Center);
        client.Program.Release(slider.Box.WorldRect.Center);
        client.Run(seconds: 0.5);
        Assert.InRange(slider.Value, slider.Max * 0.45, slider.Max * 0.55);
        Assert.Equal((slider.Value, $"{slider.Value}"), (popup.clay, input.Text));

        // Nobody gives more than he has, however often he types it.
        client.World.With(static world => world.VillagesOf(world.Human).First().Stock[1] = 700);
        client.Wait(OwnVillage.PromiseGet(OwnPlayer.Get().currentVillageId));
        popup.Hide();
        client.Open(DetailWindows.AllianceBonusContributePopup);
        Focus.Set(input.Field.Node);
        foreach (var digit in "8888")
            client.Program.Type($"{digit}");
        client.Run(seconds: 0.5);
        Assert.Equal((700, "700"), (popup.clay, input.Text));
    }
}
