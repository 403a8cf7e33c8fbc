using System.IO;
using RADadedudev.GraphQL;
using Velmora.Game.Plugins;
using Velmora.Game.Services;
using Velmora.LocalWorld;

namespace Velmora.Tests.Client;

/// <summary>The connection without its screens, logged in to a world of its own. Both live by one clock, turned by hand.</summary>
internal sealed class ConnectedClient : IDisposable
{
    private static readonly DateTimeOffset Start = new(2026, 5, 4, 12, 0, 0, TimeSpan.Zero);

    private readonly string folder = Directory.CreateTempSubdirectory("velmora-").FullName;
    private readonly WorldClock clock = WorldClock.ByHand(Start);
    private readonly Headless program = new(now: Start);

    /// <param name="addServices">Puts more services beside those of the connection.</param>
    public ConnectedClient(Action<Node>? addServices = null)
    {
        World = StartWorld(port: 0);
        OutsideServices.Folder = folder;

        var node = new Node("Services");
        ConnectionServices.AddTo(node, new() { baseUrl = World.Address.Authority });
        Session = node.Add<LoginOnly>();
        addServices?.Invoke(node);
        node.Add<TurnsClock>().Clock = clock;
        node.EnterScene(Scenes.Lasting);

        Responses.Init(ConfigGraphQL.Current.poorConnectionRetryAttempts);
        Wait(Session.Login(ConfigGraphQL.BackendRestApiUrl, World.PlayerName, World.Password, ""));
    }

    public WorldServer World { get; private set; }

    public LoginOnly Session { get; }

    public IServerResponseService Responses => StageServiceProvider.Get<IServerResponseService>();

    public IRestApiService Commands => StageServiceProvider.Get<IRestApiService>();

    /// <summary>What the client has written into files; the device log is told to <see cref="Log.Written"/>.</summary>
    public string LogFiles => string.Concat(Directory.GetFiles(folder, "*.log").Select(ReadWhileOpen));

    public void Run(double seconds) => program.Run(seconds);

    /// <summary>Nobody listens at the world's address any more.</summary>
    public void StopWorld() => World.Dispose();

    /// <summary>The world goes on where it stopped.</summary>
    public void RestartWorld() => World = StartWorld(World.Address.Port);

    /// <summary>Runs until the promise is settled, and returns it.</summary>
    public T Wait<T>(T promise, double atMost = 300, Action? eachFrame = null) where T : IPromise
    {
        promise.WhenSettled(() => { });
        for (var end = Clock.RealTime + atMost; promise.IsPending && Clock.RealTime < end;)
        {
            program.Frame();
            eachFrame?.Invoke();
        }
        Assert.False(promise.IsPending, $"Nothing came within {atMost} seconds.");
        return promise;
    }

    public void Dispose()
    {
        program.Dispose();
        World.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    private static string ReadWhileOpen(string path)
    {
        using var file = new StreamReader(new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.ReadWrite));
        return file.ReadToEnd();
    }

    private WorldServer StartWorld(int port)
    {
        var world = WorldServer.Start(new()
        {
            Port = port,
            Clock = clock,
            Password = "never-to-be-logged",
            Settings = new() { Size = 101 },
            File = Path.Combine(folder, "world.json"),
        });
        world.HoldsBack += Outside.HoldBack;
        world.LetsGo += Outside.LetGo;
        return world;
    }

    [FrameOrder(int.MinValue)]
    private sealed class TurnsClock : Behaviour
    {
        public WorldClock? Clock { get; set; }

        protected override void OnFrame() => Clock!.TurnTo(Engine.Clock.Now);
    }
}
