/*
 * Sorts the world's auctions by what they mean to one player: those of others that he may buy
 * from, his own, and those he has bid in. Running auctions come from World.Auctions, finished ones
 * from the stored list through Over. The silver account sets the silver bound in leading bids
 * beside the records of past changes.
 */
using Velmora.LocalWorld.Data;

namespace Velmora.LocalWorld.Answers;

/// <summary>The auctions for heroes' things, as one player sees them.</summary>
internal sealed class AuctionsView(Viewer viewer)
{
    public object buy => Of(viewer, viewer.World.Auctions.Running.Where(auction => auction.SellerId != viewer.Player.Id));
    public SellAuctionsView sell => new(viewer);
    public BidsAuctionsView bids => new(viewer);
    public SilverAccountingView silverAccounting => new(viewer);

    /// <summary>
    /// Callers choose and sort the auctions; here they are only wrapped as a page, with no cursor
    /// to start after.
    /// </summary>
    public static object Of(Viewer viewer, IEnumerable<Auction> auctions) =>
        Page.After(auctions, 0, null, auction => auction.Id, auction => new AuctionView(viewer, auction));

    /// <summary>
    /// The latest to end comes first. Callers only filter afterwards, which keeps this order.
    /// </summary>
    public static IEnumerable<Auction> Over(Viewer viewer) => viewer.World.State.Auctions.Where(auction => auction.IsOver).OrderByDescending(auction => auction.EndsAt);
}

internal sealed class SellAuctionsView(Viewer viewer)
{
    public IEnumerable<AuctionView> ongoing =>
        viewer.World.Auctions.Running.Where(auction => auction.SellerId == viewer.Player.Id).Select(auction => new AuctionView(viewer, auction));

    public object finished => AuctionsView.Of(viewer, AuctionsView.Over(viewer).Where(auction => auction.SellerId == viewer.Player.Id));
}

internal sealed class BidsAuctionsView(Viewer viewer)
{
    /// <summary>
    /// Goes by Bidders and not by LeaderId, so a listed bidder shows up even while somebody else
    /// leads.
    /// </summary>
    public IEnumerable<AuctionView> ongoing =>
        viewer.World.Auctions.Running.Where(auction => auction.Bidders.Contains(viewer.Player.Id)).Select(auction => new AuctionView(viewer, auction));

    public object finished => AuctionsView.Of(viewer, AuctionsView.Over(viewer).Where(auction => auction.Bidders.Contains(viewer.Player.Id)));
}

internal sealed class AuctionView(Viewer viewer, Auction auction)
{
    public int id => auction.Id;
    public InventoryItemView item => new(ItemType.All[auction.Item]);
    public int amount => auction.Amount;
    public string status => auction.IsOver ? "FINISHED" : "RUNNING";
    public long startedAt => auction.StartedAt;
    public long finishedAt => auction.EndsAt;
    public int price => auction.Price;
    public int bidsAmount => auction.Bids;
    public PlayerView? highestBidder => viewer.World.FindPlayer(auction.LeaderId) is { } leader ? new PlayerView(viewer, leader) : null;
}

internal sealed class SilverAccountingView(Viewer viewer)
{
    /// <summary>
    /// These records are made up at each read and not stored. They carry the player's limit and not
    /// the price: a limit of 50 at a price of 30 shows as -50, dated to the start of the auction.
    /// </summary>
    public IEnumerable<SilverAccountingRecordView> silverInAuctions => viewer.World.Auctions.Running.Where(auction => auction.LeaderId == viewer.Player.Id)
        .Select(auction => new SilverAccountingRecordView(new SilverRecord(auction.StartedAt, "BID_PLACED", -auction.Limit, auction.Item, auction.Amount)));

    public IEnumerable<SilverAccountingRecordView> records => viewer.Player.SilverRecords.Select(record => new SilverAccountingRecordView(record));
}

internal sealed class SilverAccountingRecordView(SilverRecord record)
{
    public long time => record.Time;
    public string reason => record.Reason;
    public int silverChange => record.Change;
    /// <summary>
    /// An item number of 0 or less marks a change without an item; it is never looked up, and the
    /// amount is null as well.
    /// </summary>
    public InventoryItemView? item => record.Item > 0 ? new InventoryItemView(ItemType.All[record.Item]) : null;
    public int? itemAmount => record.Item > 0 ? record.Amount : null;
}
