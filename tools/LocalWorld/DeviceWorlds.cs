using System.Globalization;
using System.IO;
using System.Threading;
using System.Threading.Tasks;
using Velmora.LocalWorld.Data;
using Velmora.LocalWorld.Land;
using Velmora.LocalWorld.Queries;
using Velmora.LocalWorld.Saving;
using Velmora.LocalWorld.Server;
using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld;

/// <summary>
/// The worlds that somebody plays at home, one file each, behind one address. The first is a grown one; in the others everybody begins
/// with one village. Nobody has been in the newest yet: it is another one with each start, and begins when its player logs in.
/// A world opens when somebody asks for it. One whose file can't be had is left out until it can, and keeps its number.
/// </summary>
public sealed class DeviceWorlds : IDisposable
{
    private const int MostFiles = 99;

    private readonly Lock gate = new();
    private readonly WorldOptions options;
    private readonly Action<int, double>? catchesUp;
    private readonly string folder;
    private readonly List<Volume> volumes = [];
    private readonly Listener listener;
    private readonly Task<OpenWorld?> first;

    /// <param name="folder">Where the files are.</param>
    /// <param name="options">What all worlds have in common; each has settings and a file of its own.</param>
    /// <param name="first">The identifier of the one that is asked for at once; without one that is there it is <see cref="LastPlayed"/>.</param>
    /// <param name="catchesUp">Takes the place of <see cref="WorldOptions.CatchesUp"/>: it hears the world's number, too.</param>
    public DeviceWorlds(string folder, WorldOptions options, string? first = null, Action<int, double>? catchesUp = null)
    {
        (this.folder, this.options, this.catchesUp) = (folder, options, catchesUp);
        // A client waits for all this at its start, so the machine's cores share the work. Whoever asks too early waits for his answer.
        QueryEngine.WarmUp();
        var listening = Task.Run(() => new Listener(options.Port, options.Clock, Answer, options.Door));
        lock (gate)
        {
            var last = Enumerable.Range(1, MostFiles).LastOrDefault(number => WorldFile.IsKnown(FileOf(number)), 1);
            var patience = new Patience(options.Patience);
            for (var number = 1; number <= last; number++)
                volumes.Add(Take(number, patience));
            foreach (var volume in volumes.Where(static volume => volume.Card is null))
                options.WasKept?.Invoke(new(FileOf(volume.Number), WhyKept.Held));
            AddNewest();
            LastPlayed = volumes.Where(volume => volume.Card is { IsUntouched: false }).MaxBy(volume => File.GetLastWriteTimeUtc(FileOf(volume.Number)))?.Id ?? volumes[^1].Id!;
            var played = volumes.Find(volume => volume.Id is { } id && id == first) ?? volumes.Find(volume => volume.Id == LastPlayed)!;
            this.first = Task.Run(() => played.World);
        }

        listener = listening.GetAwaiter().GetResult();
        Address = listener.Start();
    }

    public Uri Address { get; }

    public Uri ListAddress => new(Address, "worlds");

    /// <summary>The identifier of the world that somebody was in before this start; without one, of the newest.</summary>
    public string LastPlayed { get; }

    /// <summary>The identifier of the world that waits for its player.</summary>
    public string Newest
    {
        get
        {
            lock (gate)
                return volumes[^1].Id!;
        }
    }

    /// <summary>Whether there is no such world any more. One that is left out may be it.</summary>
    public bool IsGone(string id)
    {
        lock (gate)
            return !volumes.Exists(volume => volume.Id is null || volume.Id == id);
    }

    /// <summary>For a client that starts together with the worlds: its first questions are answered as fast as later ones.</summary>
    public void Rehearse() => first.GetAwaiter().GetResult()?.Rehearse();

    /// <summary>Everything is safe before the address is free for the next program.</summary>
    public void Dispose()
    {
        lock (gate)
            volumes.ForEach(volume => volume.Close());
        listener.Dispose();
    }

    private Volume Take(int number, Patience patience)
    {
        var file = FileOf(number);
        var options = this.options with { File = file, CatchesUp = share => catchesUp?.Invoke(number, share) };
        try
        {
            WorldFile.TakeLast(file, options.Replace, patience);
            // Where the copy of a damaged file is damaged, too, only the last word is true.
            KeptWorld? kept = null;
            var known = WorldFile.ReadCard(file, it => kept = it, patience);
            if (kept is not null)
                options.WasKept?.Invoke(kept);
            if (known is { IsUntouched: false } card)
                return new Volume(options with { Settings = card.Settings }, card, number);
        }
        catch (Exception failure) when (Disk.IsRefused(failure))
        {
            return new Volume(options, card: null, number);
        }

        WorldFile.Clear(file);
        var now = options.Clock.Now.ToUnixTimeSeconds();
        var settings = number == 1 ? new WorldSettings() : new WorldSettings
        {
            Name = NameOf(number),
            Seed = (int)(Chance.Hash((int)(now / 60), number, 0) % 1_000_000),
            Tribe = TribeOf(number),
            IsGrown = false,
        };
        var firstDay = Founding.BeginningOf(settings, now);
        return new Volume(options with { Settings = settings, KnownSince = firstDay }, new WorldCard { Settings = settings, KnownSince = firstDay, IsUntouched = true }, number);
    }

    /// <summary>There is always a world that waits for its player.</summary>
    private void AddNewest()
    {
        while (volumes.Count == 1 || volumes[^1].Card is not { IsUntouched: true })
            volumes.Add(Take(volumes.Count + 1, new(seconds: 0)));
    }

    /// <summary>Looks whether those that were left out can be read by now.</summary>
    private void TakeAgain()
    {
        for (var i = 0; i < volumes.Count; i++)
        {
            if (volumes[i].Card is null && Take(i + 1, new(seconds: 0)) is { Card: not null } volume)
                volumes[i] = volume;
        }
    }

    private string FileOf(int number) => Path.Combine(folder, number == 1 ? "world.json" : string.Create(CultureInfo.InvariantCulture, $"world-{number}.json"));

    private static string NameOf(int number) => Names.Worlds[(number - 1) % Names.Worlds.Count]
        + (number > Names.Worlds.Count ? string.Create(CultureInfo.InvariantCulture, $" {(number + Names.Worlds.Count - 1) / Names.Worlds.Count}") : "");

    /// <summary>Whoever begins once more gets to know another tribe; the second world has that of the first.</summary>
    private static int TribeOf(int number)
    {
        var first = Tribes.Playable.ToList().IndexOf(new WorldSettings().Tribe);
        return Tribes.Playable[(first + number - 2) % Tribes.Playable.Count];
    }

    private async Task<Answer?> Answer(Request request)
    {
        if (request is { Method: "GET", Path: "worlds" })
            return List(request.Language);

        var parts = request.Path.Split('/', 2);
        var isNumbered = int.TryParse(parts[0], NumberStyles.None, CultureInfo.InvariantCulture, out var number);
        Volume? volume;
        lock (gate)
        {
            TakeAgain();
            volume = volumes.ElementAtOrDefault(isNumbered ? number - 1 : 0);
        }

        if (volume is null)
            return Server.Answer.Error(404, "There is no such world.");
        if (isNumbered)
            request = request with { Path = parts.ElementAtOrDefault(1) ?? "" };
        if (request is { Method: "GET", Path: "api/info" } && volume.Card is { } card)
            return Server.Answer.Json(WorldInfo.Details(card, options.Clock.Now.ToUnixTimeSeconds()));
        return volume.World is { } world ? await world.Handle(request) : Server.Answer.Error(503, "Another program holds the file of this world.");
    }

    /// <summary>The newest first.</summary>
    private Answer List(string? language)
    {
        Gate.Speak(language ?? options.Language?.Invoke());
        lock (gate)
        {
            TakeAgain();
            AddNewest();
            var now = options.Clock.Now.ToUnixTimeSeconds();
            return Server.Answer.Json(Enumerable.Reverse(volumes).Where(static volume => volume.Card is not null)
                .Select(volume => WorldInfo.ListEntry(volume.Card!, AddressOf(volume), now)));
        }
    }

    /// <summary>The first world has the address itself, as it had when there was no other.</summary>
    private Uri AddressOf(Volume volume) => volume.Number == 1 ? Address : new Uri(Address, volume.Number.ToString(CultureInfo.InvariantCulture) + "/");

    /// <summary>A world on the shelf; it is opened by the first who needs it.</summary>
    private sealed class Volume
    {
        private readonly Lock opening = new();
        private readonly WorldOptions options;
        private readonly WorldCard? card;
        private volatile OpenWorld? world;
        private bool isHeld;

        /// <param name="options">With its file.</param>
        /// <param name="card">None while its file can't be read.</param>
        /// <param name="number">Its place in the list, and in the name of its file.</param>
        public Volume(WorldOptions options, WorldCard? card, int number)
        {
            (this.options, this.card, Number) = (options, card, number);
            Id = card is null ? null : WorldIdentifier.Of(card);
        }

        public int Number { get; }

        public string? Id { get; }

        /// <summary>None while its file can't be had.</summary>
        public OpenWorld? World
        {
            get
            {
                lock (opening)
                    return world ??= card is null ? null : Open();
            }
        }

        /// <summary>A world that waits for its player is as old as if he came now.</summary>
        public WorldCard? Card
        {
            get
            {
                var known = world?.Card ?? card;
                return known is { IsUntouched: true } ? known with { FoundedAt = Founding.BeginningOf(known.Settings, options.Clock.Now.ToUnixTimeSeconds()) } : known;
            }
        }

        public void Close() => world?.Close();

        private OpenWorld? Open()
        {
            try
            {
                return new(options, new(isHeld ? 0 : options.Patience));
            }
            catch (Exception failure) when (Disk.IsRefused(failure))
            {
                if (!isHeld)
                    options.WasKept?.Invoke(new(options.File!, WhyKept.Held));
                isHeld = true;
                return null;
            }
        }
    }
}
