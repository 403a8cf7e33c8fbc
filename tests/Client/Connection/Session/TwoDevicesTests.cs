/*
 * Checks that build orders from a headless client land in the village on its screen while a second
 * login moves the server's current village elsewhere. The tests set OrderHere, or ShowMainBuilding
 * and a tap, against OrderThere, which posts through the visitor, and then read from the world
 * which slots hold orders. InputState.ReportReturn tells the client that its player is back, and
 * the world's Faults decide how the server behaves meanwhile. Both helpers clear their village's
 * orders first, so an assertion sees the latest round alone.
 */
using DODezade.UIComponents.Windows;
using Velmora.Tests.World;
using TypeId = DODezade.Generated.GraphQL.Building.TypeId;

namespace Velmora.Tests.Client.Session;

/// <summary>One player at two devices, or with a sitter: each has a village of his own on the screen, but the server knows one current village only.</summary>
public sealed class TwoDevicesTests : IDisposable
{
    /// <summary>
    /// Both constants are slots, not building types: OnSlot takes them, and OrdersIn gives them
    /// back as text.
    /// </summary>
    private const int MainBuilding = 26;
    private const int Field = 3;

    private readonly HeadlessClient client = new(static world => world.State.Settings.IsQuiet = true);
    private readonly Visitor other;
    private readonly OwnVillage here;
    private readonly int there;

    public TwoDevicesTests()
    {
        other = Visitor.LoggedIn(client.World);
        here = OwnVillage.GetCurrent()!;
        // Needs a player with at least two villages; with one, Last finds no match and throws.
        there = client.World.With(world => world.VillagesOf(world.Human).Last(village => village.Id != here.id).Id);
    }

    public void Dispose()
    {
        other.Dispose();
        client.Dispose();
    }

    /// <param name="isOverlooked">By a server that doesn't read which village an order is for.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Orders_by_turns_reach_the_village_of_their_own_screen(bool isOverlooked)
    {
        client.World.Faults.OverlooksVillages = isOverlooked;
        // Each turn leaves the server at the other village before the client orders, so the way
        // back has to work repeatedly and not just once. The expected pair stays 26 and 3, since
        // orders of the former turn are cleared.
        for (var turn = 0; turn < 3; turn++)
        {
            OrderThere();
            // From the second time on he may be anywhere, and nothing says so.
            if (isOverlooked && turn == 0)
                InputState.ReportReturn();
            OrderHere();
            Assert.Equal(($"{MainBuilding}", $"{Field}"), (OrdersIn(here.id), OrdersIn(there)));
        }

        Assert.Same(here, OwnVillage.GetCurrent());
        Assert.Empty(client.Program.Errors);
    }

    [Fact]
    public void A_window_stays_in_its_village_and_what_is_open_stays_open()
    {
        client.Open(DetailWindows.Marketplace);
        OrderThere();
        // Gives the client over a minute to hear of the other login's move; neither its current
        // village nor the number of open windows may change by then.
        client.Run(seconds: 65);
        Assert.Equal((here, 1), (OwnVillage.GetCurrent(), client.Windows.OpenWindows.Count));
    }

    [Fact]
    public void The_click_that_brings_a_window_to_the_front_may_be_an_order_and_waits_until_the_server_is_back()
    {
        client.World.Faults.OverlooksVillages = true;
        ShowMainBuilding();
        OrderThere();
        client.World.AnswerAfter(seconds: 0.5);
        // No Run stands between the report and the tap, and answers take half a second, so the tap
        // comes while the client is still finding out where the server is. The two seconds
        // afterwards let the delayed order go through.
        InputState.ReportReturn();
        client.Tap("upgradeTab_upgrade");
        client.Run(seconds: 2);
        Assert.Equal(($"{MainBuilding}", $"{Field}"), (OrdersIn(here.id), OrdersIn(there)));
    }

    [Fact]
    public void Whoever_goes_to_the_other_window_and_back_while_the_server_answers_is_asked_for_once_more()
    {
        client.World.Faults.OverlooksVillages = true;
        ShowMainBuilding();
        client.World.AnswerAfter(seconds: 0.5);
        InputState.ReportReturn();
        // 0.2 seconds are fewer than the 0.5 an answer takes, so the first question is still open
        // when the other login moves the village. Its answer would then be out of date, and the
        // second return has to lead to a new question.
        client.Run(seconds: 0.2);
        client.World.AnswerAfter(0);
        OrderThere();
        InputState.ReportReturn();
        client.Tap("upgradeTab_upgrade");
        client.Run(seconds: 2);
        Assert.Equal(($"{MainBuilding}", $"{Field}"), (OrdersIn(here.id), OrdersIn(there)));
    }

    [Fact]
    public void An_order_that_cannot_find_out_where_the_server_is_is_refused()
    {
        client.World.Faults.OverlooksVillages = true;
        OrderThere();
        // Has to come after OrderThere, which asserts status 200 for its own posts.
        client.World.Faults.AnswerWith(503, int.MaxValue, to: "", body: "<html>");
        InputState.ReportReturn();
        OrderHere();
        client.Program.Find(Translate.DoTranslate("serverInTrouble"));
        Assert.Equal(("", $"{Field}"), (OrdersIn(here.id), OrdersIn(there)));
    }

    [Fact]
    public void Whoever_plays_alone_pays_nothing_for_it()
    {
        client.World.Faults.OverlooksVillages = true;
        client.Run(seconds: 100);
        ShowMainBuilding();
        // Forgets the requests made by waiting and by opening the window, so that the two checks
        // below count just what the tap causes.
        client.World.ForgetReceived();
        client.Tap("upgradeTab_upgrade");
        Assert.Empty(client.World.Received("village/change-current"));
        Assert.Empty(client.World.ReceivedQueries("ownPlayer { currentVillageId,}"));
        Assert.Equal($"{MainBuilding}", OrdersIn(here.id));
    }

    /// <summary>The slots on which something is built.</summary>
    private string OrdersIn(int village) => client.World.With(world => string.Join(" ", world.FindVillage(village)!.Orders.Select(static order => order.Slot)));

    private void OrderHere()
    {
        ShowMainBuilding();
        client.Tap("upgradeTab_upgrade");
        client.Run(seconds: 1);
    }

    private void ShowMainBuilding()
    {
        client.World.With(world =>
        {
            var village = world.FindVillage(here.id)!;
            village.Orders.Clear();
            (village.OnSlot(MainBuilding)!.Level, village.Stock) = (1, [5000, 5000, 5000, 5000]);
        });
        // The world was changed behind the client's back, so the client fetches the village again
        // before the window shows it; otherwise it would go by the old level and stock.
        client.Wait(OwnVillage.PromiseGet(here.id));
        BuildingDetailWindowController.Show(here.GetBuilding(TypeId.MainBuilding)!);
        client.Run(seconds: 1);
    }

    /// <summary>
    /// The build request names a slot and a type but no village, so change-current has to go first.
    /// That also leaves the server at the other village for whatever the client does next.
    /// </summary>
    private void OrderThere()
    {
        var type = client.World.With(world =>
        {
            var village = world.FindVillage(there)!;
            village.Orders.Clear();
            (village.OnSlot(Field)!.Level, village.Stock) = (1, [5000, 5000, 5000, 5000]);
            return village.OnSlot(Field)!.Type;
        });
        Assert.Equal(200, other.Post("village/change-current", new { newVillageId = there }).Status);
        Assert.Equal(200, other.Post($"building/build/{Field}", new { buildingId = type }).Status);
    }
}
