using System.Threading.Tasks;
using Velmora.LocalWorld.Queries;
using Velmora.LocalWorld.Server;
using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld;

/// <summary>
/// A whole game server inside this program: one world on the loopback address. Whoever started it can also
/// change the world directly, turn its clock, see what clients sent, and let it misbehave.
/// </summary>
public sealed class WorldServer : IDisposable
{
    private readonly WorldOptions options;
    private readonly OpenWorld world;
    private readonly List<WorldServer> neighbours = [];
    private readonly Listener listener;
    private readonly Journal journal = new();

    private WorldServer(WorldOptions options)
    {
        this.options = options;

        // A client waits for this at its start, so the machine's cores share the work.
        var opening = Task.Run(() => new OpenWorld(options));
        QueryEngine.WarmUp();
        listener = new Listener(options.Port, options.Clock, Answer) { Journal = journal };
        world = opening.GetAwaiter().GetResult();
        Address = listener.Start();
    }

    /// <summary>An answer begins to wait for the clock, because of <see cref="AnswerAfter"/>.</summary>
    public event Action? HoldsBack
    {
        add => listener.HoldsBack += value;
        remove => listener.HoldsBack -= value;
    }

    /// <summary>Such an answer has waited long enough and goes out.</summary>
    public event Action? LetsGo
    {
        add => listener.LetsGo += value;
        remove => listener.LetsGo -= value;
    }

    /// <summary>The world's own address, as the world list names it.</summary>
    public Uri Address { get; }

    /// <summary>Where clients find the list of worlds.</summary>
    public Uri ListAddress => new(Address, "worlds");

    public WorldClock Clock => options.Clock;

    public Faults Faults => listener.Faults;

    public string PlayerName => options.Settings.PlayerName;

    public string Password => options.Password;

    /// <summary>Starts a world; it answers as soon as this returns.</summary>
    public static WorldServer Start(WorldOptions? options = null) => new(options ?? new WorldOptions());

    /// <summary>Names another world in this one's list too.</summary>
    public void List(WorldServer other) => neighbours.Add(other);

    /// <summary>Looks at the world, or changes it, while no request does.</summary>
    public T With<T>(Func<GameWorld, T> use) => world.Use(use);

    public void With(Action<GameWorld> change) => With(use =>
    {
        change(use);
        return 0;
    });

    /// <summary>Commands that have come in at a path, such as "building/cancel".</summary>
    public IReadOnlyList<ReceivedRequest> Received(string path) =>
        journal.Where(request => request.Path == path || request.Path.StartsWith(path + "/", StringComparison.Ordinal));

    /// <summary>Queries in which a text occurs, such as "bootstrapData".</summary>
    public IReadOnlyList<ReceivedRequest> ReceivedQueries(string text) =>
        journal.Where(request => request.Path.Length == 0 && request.Body.Contains(text, StringComparison.Ordinal));

    /// <summary>What the world has refused, with its answers.</summary>
    public IReadOnlyList<string> Refusals => journal.Refusals;

    public void ForgetReceived() => journal.Clear();

    /// <summary>Holds every answer back until the clock has moved on; 0 answers at once again.</summary>
    public void AnswerAfter(double seconds) => listener.Delay = seconds;

    /// <summary>Lets all session cookies run out; clients can still renew them.</summary>
    public void ExpireSessions() => world.ExpireSessions();

    public void Dispose()
    {
        world.Close();
        listener.Dispose();
    }

    private async Task<Answer?> Answer(Request request) => request is { Method: "GET", Path: "worlds" } ? List(request) : await world.Handle(request);

    private Answer List(Request request)
    {
        Gate.Speak(request.Language);
        return Server.Answer.Json(neighbours.Prepend(this).Select(server => WorldInfo.ListEntry(server.world.Card, server.Address, Clock.Now.ToUnixTimeSeconds())));
    }
}
