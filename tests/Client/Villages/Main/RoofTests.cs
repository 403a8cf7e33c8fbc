using System.Numerics;
using DODezade.UIComponents.Windows;
using DODezade.Utilities;
using DODezade.VillageView;

namespace Velmora.Tests.Client.Main;

/// <summary>Houses stand so close that their roofs cover what lies behind.</summary>
public sealed class RoofTests : IDisposable
{
    private readonly HeadlessClient client = new(drawsWorld: true);

    private static VillageController Village => ViewModel.GetInstanceOf<VillageController>()!;

    public void Dispose() => client.Dispose();

    [Theory]
    [InlineData(12)]
    [InlineData(23)]
    public void A_tap_opens_what_is_seen_there(int hour)
    {
        client.Program.ShiftClock(Clock.Now.Date.AddDays(1).AddHours(hour) - Clock.Now.DateTime);
        Look();

        // Roofs before the wall and before other houses, the yard of a house that stands behind another, a tent before the gate, a tower of the wall.
        (int Slot, Vector2 Way)[] taps =
            [(20, new(-10, 62)), (26, new(4, 66)), (28, new(-17, 65)), (20, new(-28, -14)), (39, new(-42, -6)), (VillageSlotIds.CityWall, new(-204, 229))];
        var opened = new List<int>();
        foreach (var (slot, way) in taps)
        {
            client.Program.Tap(PlaceOf(slot, way));
            client.Run(seconds: 0.5);
            var window = client.Windows.OpenWindows.SingleOrDefault() as BuildingDetailWindowController;
            opened.Add(window?.building!.slotId ?? 0);
            window?.Hide();
            client.Run(seconds: 0.5);
        }

        Assert.Equal(taps.Select(static tap => tap.Slot), opened);
    }

    [Fact]
    public void A_house_is_still_held_when_the_finger_slips_off_its_roof()
    {
        Look();
        client.Program.Press(PlaceOf(28, new(-30, 28)));
        client.Run(seconds: 0.2);
        client.Program.Move(PlaceOf(28, new(-36, 28)));
        client.Run(seconds: 0.3);
        Assert.Equal(28, StageServiceProvider.Get<ISharedUIService>().BuildingRadialMenuController!.Target?.slotId);
    }

    /// <summary>The pictures of other views have taken the room of those that tell what is solid.</summary>
    [Fact]
    public void A_roof_can_be_held_though_its_picture_has_to_come_back()
    {
        Look();
        client.Run(seconds: 6);
        foreach (var tribe in (int[])[1, 2, 3, 6, 7])
            Picture.Get($"village/ground-{tribe}").Prepare();
        client.Run(seconds: 1);
        client.Program.Press(PlaceOf(20, new(-10, 62)));
        client.Run(seconds: 0.5);
        Assert.Equal(20, StageServiceProvider.Get<ISharedUIService>().BuildingRadialMenuController!.Target?.slotId);
    }

    private static Vector2 PlaceOf(int slot, Vector2 way)
    {
        var middle = Village.SlotIdToPosition[slot];
        return Camera.Main!.ToScreen(new Vector2(middle.X, middle.Y) + way);
    }

    /// <summary>Only what has been drawn can be seen.</summary>
    private void Look()
    {
        client.Run(seconds: 1);
        client.Program.Picture().Dispose();
    }
}
