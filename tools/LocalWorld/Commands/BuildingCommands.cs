/*
 * Passes building orders, their cancelling and the adverts that go with them on to World.Builders
 * and World.Adverts. An advert is opened, started and ended by its vrid; the token from its end
 * can then come back with a building order.
 */
namespace Velmora.LocalWorld.Commands;

internal static class BuildingCommands
{
    public static void AddTo(CommandTable table)
    {
        table.On("POST building/build/{slot}", call =>
        {
            // Redeemed before the order is placed, because Order takes the resulting share. An
            // order without "as" goes through here too, with an empty text.
            var share = call.World.Adverts.Redeem(call.Text("as"), call.Village, call.Number(0));
            call.World.Builders.Order(call.Village, call.Number(0), call.Int("buildingId"), call.Flag("masterBuilder"), share);
        });
        table.On("POST adsales/open", call => new { vrid = call.World.Adverts.Open(call.Own(call.Int("villageId")), call.Int("slotId")) });
        table.On("POST adsales/start", call => call.World.Adverts.Start(call.Text("vrid")));
        table.On("POST adsales/ends", call => new { token = call.World.Adverts.End(call.Text("vrid"), call.Text("hash")), redirectTo = "" });
        table.On("POST building/cancel/{order}", call => call.World.Builders.Cancel(VillageOf(call), call.Number(0)));
    }

    /// <summary>The order may belong to another village than the one on the screen.</summary>
    private static Simulation.Village VillageOf(Call call) =>
        call.World.VillagesOf(call.Player).FirstOrDefault(village => village.Orders.Exists(order => order.Id == call.Number(0)))
        ?? call.Village;
}
