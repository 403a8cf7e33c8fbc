using System.Globalization;
using System.Runtime.InteropServices;
using Velmora.LocalWorld.Land;

namespace Velmora.LocalWorld.Simulation;

/// <summary>
/// A world that lives: time passes in it, and what was ordered happens on time, whether somebody looks or not.
/// It knows nothing of requests; whoever uses it keeps others out meanwhile.
/// </summary>
public sealed partial class GameWorld
{
    private readonly TimeZoneInfo zone;
    private readonly Dictionary<int, Player> players;
    private readonly Dictionary<int, Village> villages;
    private readonly Dictionary<int, Village> villagesByCell;
    private readonly Dictionary<int, List<Village>> villagesByOwner;

    /// <param name="state">All that changes in it.</param>
    /// <param name="terrain">Its ground, if somebody has made it already.</param>
    /// <param name="zone">Where its clocks hang; without one they show universal time.</param>
    public GameWorld(WorldState state, Terrain? terrain = null, TimeZoneInfo? zone = null)
    {
        this.zone = zone ?? TimeZoneInfo.Utc;
        State = state;
        Terrain = terrain ?? TerrainBuilder.Build(state.Settings.Seed, state.Settings.Size);
        players = state.Players.ToDictionary(player => player.Id);
        villages = state.Villages.ToDictionary(village => village.Id);
        villagesByCell = state.Villages.ToDictionary(village => Terrain[village.X, village.Y].Id);
        villagesByOwner = state.Players.ToDictionary(player => player.Id, player => state.Villages.FindAll(village => village.PlayerId == player.Id));
        Builders = new Builders(this);
        Adverts = new Adverts(this);
        Subscriptions = new Subscriptions(this);
        Training = new Training(this);
        Studies = new Studies(this);
        Marches = new Marches(this);
        TroopOrders = new TroopOrders(this);
        Settlers = new Settlers(this);
        Wilderness = new Wilderness(this);
        Oases = new OasisLords(this);
        Evasion = new Evasion(this);
        Heroes = new HeroBook(this);
        Adventures = new Adventures(this);
        Bag = new Bag(this);
        Market = new Market(this);
        Offers = new Offers(this);
        TradeRoutes = new TradeRoutes(this);
        HeroOrders = new HeroOrders(this);
        Auctions = new AuctionHouse(this);
        Tasks = new TaskBook(this);
        Quests = new QuestBook(this);
        Post = new PostOffice(this);
        Leagues = new Leagues(this);
        Diplomacy = new Diplomacy(this);
        Bulletin = new Bulletin(this);
        Gifts = new Gifts(this);
        Feasts = new Celebrations(this);
        Demolitions = new Demolitions(this);
        Raids = new RaidPlanner(this);
        Relics = new Relics(this);
        Archive = new Archive(this);
        Gossip = new Gossip(this);
        Heralds = new Heralds(this);
        Pulse = new Pulse(this);
    }

    public WorldState State { get; }
    public Terrain Terrain { get; }
    public Builders Builders { get; }
    public Adverts Adverts { get; }
    public Subscriptions Subscriptions { get; }
    public Training Training { get; }
    public Studies Studies { get; }
    public Marches Marches { get; }
    public TroopOrders TroopOrders { get; }
    public Settlers Settlers { get; }
    public Wilderness Wilderness { get; }
    public OasisLords Oases { get; }
    public Evasion Evasion { get; }
    public HeroBook Heroes { get; }
    public Adventures Adventures { get; }
    public Bag Bag { get; }
    public Market Market { get; }
    public Offers Offers { get; }
    public TradeRoutes TradeRoutes { get; }
    public HeroOrders HeroOrders { get; }
    public AuctionHouse Auctions { get; }
    public TaskBook Tasks { get; }
    public QuestBook Quests { get; }
    public PostOffice Post { get; }
    public Leagues Leagues { get; }
    public Diplomacy Diplomacy { get; }
    public Bulletin Bulletin { get; }
    public Gifts Gifts { get; }
    public Celebrations Feasts { get; }
    public Demolitions Demolitions { get; }
    public RaidPlanner Raids { get; }
    public Relics Relics { get; }
    public Archive Archive { get; }
    public Gossip Gossip { get; }
    internal Heralds Heralds { get; }
    internal Pulse Pulse { get; }

    public WorldSettings Settings => State.Settings;
    public int Speed => Settings.Speed;

    /// <summary>Seconds between two looks at what goes on all the time. Where everything is built in no time, neighbours live as fast.</summary>
    public int Beat => Math.Max(1, Pulse.Beat / (Settings.IsGrown ? 1 : Speed));

    /// <summary>How many such looks there have been.</summary>
    internal int Moment => (int)(Now / Beat);

    /// <summary>Seconds of a day as neighbours live it.</summary>
    internal int Day => Pulse.BeatsADay * Beat;

    internal int DaysLived => (int)((Now - State.FoundedAt) / Day);

    /// <summary>The world's time in whole seconds since 1970.</summary>
    public long Now => State.Now;

    private TimeSpan Offset => zone.GetUtcOffset(DateTimeOffset.FromUnixTimeSeconds(Now));

    /// <summary>How far its clocks are from universal time, as clients read it: "+02:00".</summary>
    public string UtcOffset => (Offset < TimeSpan.Zero ? "-" : "+") + Offset.ToString("hh\\:mm", CultureInfo.InvariantCulture);

    /// <summary>When today began.</summary>
    public long Midnight => MomentOf(Today);

    /// <summary>When tomorrow begins: today may have an hour more or less than others.</summary>
    public long NextMidnight => MomentOf(Today + 1);

    /// <summary>Time stops here on its last day, or when somebody wins.</summary>
    public long EndsAt => Calendar.EndOf(State.FoundedAt, State.Victory);

    public bool HasEnded => Now >= EndsAt;

    /// <summary>The number of today, for what is allowed once a day.</summary>
    public int Today => (int)((Now + (long)Offset.TotalSeconds) / Duration.Day);

    /// <summary>Whole days since the beginning.</summary>
    public int Age => (int)((Now - State.FoundedAt) / Duration.Day);

    /// <summary>Nobody was there for weeks. Neighbours grow as ever, but what nobody sees is done in larger steps, or he would wait for long.</summary>
    internal bool IsHurrying { get; set; }

    /// <summary>The past of a grown world is always the same, whatever neighbours have learned since: tests and pictures know it.</summary>
    internal bool IsPast => Settings.IsGrown && State.IsUntouched;

    /// <summary>The one who plays; all others are neighbours who live by the same rules.</summary>
    public Player Human => State.Players[0];

    /// <summary>When the world's clocks show a time of day. One that they leave out in spring comes an hour later; of two in autumn it is the second.</summary>
    /// <param name="day">Its number, as <see cref="Today"/> counts them.</param>
    /// <param name="seconds">Since midnight, by the clock.</param>
    public long MomentOf(int day, int seconds = 0)
    {
        var shown = DateTime.UnixEpoch.AddSeconds((day * (long)Duration.Day) + seconds);
        return (day * (long)Duration.Day) + seconds - (long)zone.GetUtcOffset(DateTime.SpecifyKind(shown, DateTimeKind.Unspecified)).TotalSeconds;
    }

    public int NextId() => ++State.LastId;

    /// <summary>
    /// Lets everything happen that is due until a moment, one thing after the other. What fails is logged and left out: time goes on.
    /// </summary>
    public void AdvanceTo(long moment)
    {
        while (NextEvent() is { } next && next.At <= Math.Min(moment, EndsAt))
        {
            State.Now = Math.Max(Now, next.At);
            if (!Pulse.Attempt(next.Happen))
                Pulse.Attempt(() => next.GiveUp?.Invoke());
        }
        State.Now = Math.Max(Now, Math.Min(moment, EndsAt));
        State.Villages.ForEach(CatchUp);
        if (HasEnded)
            Pulse.Attempt(Rest);
    }

    /// <summary>Whoever finishes a wonder wins, and everybody hears of it.</summary>
    internal void EndWith(Village wonder)
    {
        State.Victory ??= new Victory(wonder.PlayerId, wonder.Id, Now);
        Post.Warn("won", ("winner", Owner(wonder).Name), ("village", wonder.Name));
    }

    /// <summary>Where time stands still, troops are at home and nothing is under way: clients would wait for it for ever.</summary>
    private void Rest()
    {
        foreach (var village in State.Villages)
        {
            while (Marches.NextEvent(village) is { } arrival)
                arrival.GiveUp!();
            village.DropOrders();
            village.Shipments.Clear();
            village.Studies.Clear();
            village.Feasts.Clear();
            village.Demolition = null;
            village.Routes.ForEach(static route => route.IsEnabled = false);
        }
        State.Oases.ForEach(static taken => taken.EndsAt = null);
        Auctions.EndAll();
        if (Human.Hero.RevivedAt > 0)
            HeroOrders.Rise(Human);
    }

    /// <summary>What neighbours build and train is only looked at now and then, or nobody could be away for long.</summary>
    internal void CatchUp(Village village)
    {
        if (village.Batches.Count > 0 && !Pulse.Attempt(() => Training.Collect(village)))
            Training.GiveUp(village);
        if (village.Orders.Count > 0)
            Pulse.Attempt(() => Builders.Collect(village));
    }

    private WorldEvent? NextEvent()
    {
        var next = Earlier(Earlier(Pulse.NextEvent(), Pulse.NextFirstLook()), Pulse.NextAnswer());
        // Asked before each event. In the published program a list costs a call for each thing in it, and a span none.
        foreach (var village in CollectionsMarshal.AsSpan(State.Villages))
        {
            var isOwn = village.PlayerId == Human.Id;
            if (isOwn && village.Orders.Count > 0)
                next = Earlier(next, Builders.NextEvent(village));
            if (isOwn && village.Batches.Count > 0)
                next = Earlier(next, Training.NextEvent(village));
            if (village.Studies.Count > 0)
                next = Earlier(next, Studies.NextEvent(village));
            if (village.Marches.Count > 0 && Marches.FirstArrival(village) < (next?.At ?? long.MaxValue))
                next = Marches.NextEvent(village);
            if (village.Shipments.Count > 0 && Market.FirstArrival(village) < (next?.At ?? long.MaxValue))
                next = Market.NextEvent(village);
            if (village.Routes.Count > 0 && TradeRoutes.FirstDeparture(village) < (next?.At ?? long.MaxValue))
                next = TradeRoutes.NextEvent(village);
            if (village.Feasts.Count > 0)
                next = Earlier(next, Feasts.NextEvent(village));
            if (village.Demolition is not null)
                next = Earlier(next, Demolitions.NextEvent(village));
        }
        next = Earlier(next, Subscriptions.NextEvent(Human));
        return Earlier(Earlier(next, Oases.NextEvent()), Earlier(Auctions.NextEvent(), HeroOrders.NextEvent(Human)));
    }

    private static WorldEvent? Earlier(WorldEvent? one, WorldEvent? other) =>
        one is null || (other is not null && other.At < one.At) ? other : one;
}
