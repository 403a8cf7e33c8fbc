using System.Threading;
using System.Threading.Tasks;
using Velmora.LocalWorld.Saving;
using Velmora.LocalWorld.Simulation;
using CultureInfo = System.Globalization.CultureInfo;

namespace Velmora.LocalWorld.Server;

/// <summary>A world in which time passes: one request after the other uses it, and every change reaches its file.</summary>
internal sealed class OpenWorld
{
    private const int AnHour = 3600;

    /// <summary>Whoever was away for longer hears how far his world is.</summary>
    private const int Long = 2 * Duration.Day;

    /// <summary>
    /// Whoever comes later into a world that was opened with the program is its first player all the same: it begins once more. So it does
    /// when the clock was put back meanwhile.
    /// </summary>
    private const int LongestWait = 600;

    /// <summary>The first weeks are lived through as if he had been there.</summary>
    private const int FirstWeeks = 14 * Duration.Day;

    private readonly Lock gate = new();
    private readonly WorldOptions options;
    private readonly WorldKeeper? keeper;
    private GameWorld world;
    private Desk desk;

    /// <summary>The world's time at the last look, and what had gone by until then.</summary>
    private (DateTimeOffset Moment, TimeSpan Passed) last;

    /// <summary>Done when the last order is in the file.</summary>
    private Task? keeping;

    private bool isClosed;

    /// <param name="options">With its file, if it has one.</param>
    /// <param name="patience">With that file, should another program hold it. When it ends, the refusal is thrown.</param>
    public OpenWorld(WorldOptions options, Patience? patience = null)
    {
        this.options = options;
        keeper = options.File is { } file ? new WorldKeeper(file, options) : null;
        world = Open(patience ?? new(options.Patience));
        desk = new Desk(world, options);
    }

    public WorldCard Card => WorldCard.Of(world.State);

    /// <summary>Nothing once it is closed. What is told as done is in the file by then.</summary>
    public async Task<Answer?> Handle(Request request)
    {
        if (isClosed)
            return null;
        Answer answer;
        Task? saving = null;
        lock (gate)
        {
            if (isClosed)
                return null;
            if (request is { Method: "POST", Path: "api/auth/login" } && HasWaited)
                desk = new Desk(world = Found(), options);
            Advance(world);
            (answer, var trace) = desk.Handle(request);
            var kept = trace is Trace.Slight or Trace.Lasting ? keeper?.Keep(world.State) : null;
            if (trace is Trace.Lasting)
                keeping = kept;
            saving = trace is Trace.Lasting or Trace.Repeated ? keeping : null;
        }

        // Others are answered meanwhile.
        if (saving is not null)
            await saving;
        return answer;
    }

    private bool HasWaited => options.KnownSince is not null && world.State.IsUntouched
        && Math.Abs(Founding.BeginningOf(world.Settings, Today) - world.State.FoundedAt) >= LongestWait;

    /// <summary>When a world begins that is founded now.</summary>
    private long Today => Math.Max(options.Clock.Now.ToUnixTimeSeconds(), options.Earliest.ToUnixTimeSeconds());

    /// <summary>Looks at the world, or changes it, while no request does.</summary>
    public T Use<T>(Func<GameWorld, T> use)
    {
        lock (gate)
        {
            Advance(world);
            var result = use(world);
            if (!isClosed)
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
    private GameWorld Open(Patience patience)
    {
        if (keeper is not null)
            WorldFile.TakeLast(keeper.Path, options.Replace, patience);
        while (keeper is not null && WorldFile.Read(keeper.Path, options.WasKept, patience) is { } state)
        {
            // It has ended by a clock that was wrong then.
            if (Calendar.EndOf(state.FoundedAt, state.Victory) is var end && state.Now >= end && options.Clock.Now.ToUnixTimeSeconds() < end && WorldFile.TakeUnended(keeper.Path))
                continue;
            try
            {
                var kept = new GameWorld(state, zone: options.Clock.Zone);
                last = (DateTimeOffset.FromUnixTimeSeconds(state.Now), options.Clock.Passed);
                kept.Post.MendNotes();
                Advance(kept);
                if (!kept.HasEnded)
                    Disk.Remove(WorldFile.Unended(keeper.Path));
                TellOfClock(kept);
                kept.Leagues.LetWrite(kept.Human);
                return kept;
            }
            catch (Exception failure)
            {
                // Whatever is wrong with it, nobody is to stand before a closed door for ever.
                WorldFile.PutAside(keeper.Path, failure.Message, options.WasKept, patience);
            }
        }

        return Found();
    }

    private GameWorld Found()
    {
        var founded = Founding.Found(options.Settings, Today, Gate.LanguageOf(options.Language?.Invoke()), options.Clock.Zone);
        founded.State.KnownSince = options.KnownSince;
        last = (DateTimeOffset.FromUnixTimeSeconds(founded.Now), options.Clock.Passed);
        Advance(founded);
        return founded;
    }

    /// <summary>By a clock that was days ahead, the world waits for the right one whenever the program is closed: the player hears of it once.</summary>
    private void TellOfClock(GameWorld kept)
    {
        var clock = options.Clock.Now.ToUnixTimeSeconds();
        if (kept.Now - clock > Duration.Day && clock >= options.Earliest.ToUnixTimeSeconds() && !kept.HasEnded
            && !kept.State.Letters.Exists(letter => letter.Occasion == "clock" && letter.SentAt > clock))
            kept.Post.Warn("clock", ("days", ((kept.Now - clock) / Duration.Day).ToString(CultureInfo.InvariantCulture)));
    }

    /// <summary>Lets a world live until now, a day at a time.</summary>
    private void Advance(GameWorld world)
    {
        var (begin, until) = (world.Now, Moment());
        var unended = !world.HasEnded && until >= world.EndsAt && until > begin + Duration.Day ? keeper?.KeepUnended(world.State) : null;
        until = Math.Min(until, world.EndsAt);
        // Somebody may win meanwhile.
        while (!world.HasEnded && world.Now + Duration.Day < until)
        {
            world.IsHurrying = world.Now >= begin + FirstWeeks;
            world.AdvanceTo(world.Now + Duration.Day);
            if (until > begin + Long)
                options.CatchesUp?.Invoke((double)(world.Now - begin) / (until - begin));
        }

        world.IsHurrying = false;
        world.AdvanceTo(until);
        if (until > begin + AnHour)
        {
            world.State.Absences.RemoveAll(absence => absence.Until < until - Duration.Day);
            world.State.Absences.Add(new(begin, until));
        }

        if (until > begin + Long)
            options.CatchesUp?.Invoke(1);
        if (unended is not null)
            options.WasKept?.Invoke(new(unended, world.State.Victory?.PlayerId == world.Human.Id ? WhyKept.Won : WhyKept.Ended));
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
