using System.Threading;
using Velmora.LocalWorld.Saving;
using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Server;

/// <summary>A world in which time passes: one request after the other uses it, and every change reaches its file.</summary>
internal sealed class OpenWorld
{
    private const int Day = 86_400;

    private const int AnHour = 3600;

    /// <summary>Whoever was away for longer hears how far his world is.</summary>
    private const int Long = 7 * Day;

    /// <summary>The first weeks are lived through as if he had been there.</summary>
    private const int FirstWeeks = 14 * Day;

    private readonly Lock gate = new();
    private readonly WorldOptions options;
    private readonly WorldKeeper? keeper;
    private readonly GameWorld world;
    private readonly Desk desk;

    /// <summary>The world's time at the last look, and what had gone by until then.</summary>
    private (DateTimeOffset Moment, TimeSpan Passed) last;

    private bool isClosed;

    public OpenWorld(WorldOptions options)
    {
        this.options = options;
        keeper = options.File is { } file ? new WorldKeeper(file, options.SavingFailed) : null;
        world = Open();
        desk = new Desk(world, options);
    }

    public WorldCard Card => WorldCard.Of(world.State);

    /// <summary>Nothing once it is closed.</summary>
    public Answer? Handle(Request request) => isClosed ? null : Use(_ => isClosed ? null : desk.Handle(request), changes: !request.IsReading);

    public T Use<T>(Func<GameWorld, T> use, bool changes)
    {
        lock (gate)
        {
            Advance(world);
            var result = use(world);
            if (changes && !isClosed)
                keeper?.Keep(world.State);
            return result;
        }
    }

    /// <summary>For a client that starts together with this world: its first questions are answered as fast as later ones.</summary>
    public void Rehearse()
    {
        lock (gate)
            desk.Rehearse();
    }

    public void ExpireSessions()
    {
        lock (gate)
            desk.Gate.Sessions.Expire();
    }

    /// <summary>Whoever asks from now on gets no answer, and what has happened is safe.</summary>
    public void Close()
    {
        lock (gate)
        {
            if (isClosed)
                return;
            isClosed = true;
            keeper?.Finish(world.State);
        }
    }

    /// <summary>The world as it was left, or a new one, with all that has happened since.</summary>
    private GameWorld Open()
    {
        while (keeper is not null && WorldFile.Read(keeper.Path, options.WasKept) is { } state)
        {
            // It has ended by a clock that was wrong then.
            if (Calendar.EndOf(state.FoundedAt) is var end && state.Now >= end && options.Clock.Now.ToUnixTimeSeconds() < end && WorldFile.TakeUnended(keeper.Path))
                continue;
            try
            {
                var kept = new GameWorld(state, zone: options.Clock.Zone);
                last = (DateTimeOffset.FromUnixTimeSeconds(state.Now), options.Clock.Passed);
                Advance(kept);
                return kept;
            }
            catch (Exception failure)
            {
                // Whatever is wrong with it, nobody is to stand before a closed door for ever.
                if (!WorldFile.PutAside(keeper.Path, failure.Message, options.WasKept))
                    break;
            }
        }

        var founded = Founding.Found(options.Settings, options.BeginsAt ?? options.Clock.Now.ToUnixTimeSeconds(), Gate.LanguageOf(options.Language?.Invoke()), options.Clock.Zone);
        last = (DateTimeOffset.FromUnixTimeSeconds(founded.Now), options.Clock.Passed);
        Advance(founded);
        return founded;
    }

    /// <summary>Lets a world live until now, a day at a time.</summary>
    private void Advance(GameWorld world)
    {
        var (begin, until) = (world.Now, Moment());
        if (!world.HasEnded && until >= world.EndsAt && until > begin + Day && keeper?.KeepUnended(world.State) is { } file)
            options.WasKept?.Invoke(new(file, WhyKept.Ended));
        until = Math.Min(until, world.EndsAt);
        while (world.Now + Day < until)
        {
            world.IsHurrying = world.Now >= begin + FirstWeeks;
            world.AdvanceTo(world.Now + Day);
            if (until > begin + Long)
                options.CatchesUp?.Invoke((double)(world.Now - begin) / (until - begin));
        }

        world.IsHurrying = false;
        world.AdvanceTo(until);
        if (until > begin + AnHour)
        {
            world.State.Absences.RemoveAll(absence => absence.Until < until - Day);
            world.State.Absences.Add(new(begin, until));
        }

        if (until > begin + Long)
            options.CatchesUp?.Invoke(1);
    }

    /// <summary>
    /// What the clock shows, unless the world is ahead of it. Then time goes on at its usual pace until the clock has caught up:
    /// one that was behind for a while changes nothing once somebody has put it right.
    /// </summary>
    private long Moment()
    {
        var passed = options.Clock.Passed;
        var steady = last.Moment + (passed - last.Passed);
        last = (options.Clock.Now is var now && now > steady ? now : steady, passed);
        return last.Moment.ToUnixTimeSeconds();
    }
}
