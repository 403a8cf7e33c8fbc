using System.IO;
using System.Net;
using System.Text;
using System.Threading;
using System.Threading.Tasks;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Connections;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Http;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.Hosting;
using Velmora.LocalWorld.Queries;
using Velmora.LocalWorld.Saving;
using Velmora.LocalWorld.Server;
using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld;

/// <summary>
/// A whole game server inside this program: one world on the loopback address. Whoever started it can also
/// change the world directly, turn its clock, see what clients sent, and let it misbehave.
/// </summary>
public sealed class WorldServer : IDisposable
{
    private const int LargestBody = 1 << 20;
    private const int LargestUpload = 1 << 26;

    private readonly Lock gate = new();
    private readonly WorldOptions options;
    private readonly GameWorld world;
    private readonly Desk desk;
    private readonly WorldKeeper? keeper;
    private readonly Journal journal = new();
    private readonly List<WorldServer> neighbours = [];
    private readonly WebApplication web;
    private double answerAfter;
    private int heldBack;

    private WorldServer(WorldOptions options)
    {
        this.options = options;
        keeper = options.File is { } file ? new WorldKeeper(file) : null;

        // A client waits for this at its start, so the machine's cores share the work.
        var opening = Task.Factory.StartNew(Open, CancellationToken.None, TaskCreationOptions.None, TaskScheduler.Default);
        Task.Factory.StartNew(QueryEngine.WarmUp, CancellationToken.None, TaskCreationOptions.None, TaskScheduler.Default);
        web = Build(options.Port);
        world = opening.GetAwaiter().GetResult();
        desk = new Desk(world, options.Password);
        web.Start();
        Address = new Uri(web.Urls.First() + "/");
    }

    /// <summary>The world's own address, as the world list names it.</summary>
    public Uri Address { get; }

    /// <summary>Where clients find the list of worlds.</summary>
    public Uri ListAddress => new(Address, "worlds");

    public WorldClock Clock => options.Clock;

    public Faults Faults { get; } = new();

    public string PlayerName => world.Settings.PlayerName;

    public string Password => options.Password;

    /// <summary>
    /// Answers that wait for the clock. While there are any, whoever turns the clock by hand can turn it on;
    /// as long as there are none, a request under way will be answered without it.
    /// </summary>
    public int HeldBack => Volatile.Read(ref heldBack);

    /// <summary>Starts a world; it answers as soon as this returns.</summary>
    public static WorldServer Start(WorldOptions? options = null) => new(options ?? new WorldOptions());

    /// <summary>
    /// Starts a world on its port, unless another program already runs one there: then that one is used as it is.
    /// </summary>
    /// <param name="list">Where clients find the list of worlds, in either case.</param>
    public static WorldServer? StartOrJoin(WorldOptions options, out Uri list)
    {
        try
        {
            var started = Start(options);
            list = started.ListAddress;
            return started;
        }
        catch (IOException taken) when (taken.InnerException is AddressInUseException)
        {
            list = new Uri($"http://127.0.0.1:{options.Port}/worlds");
            return null;
        }
    }

    /// <summary>Names another world in this one's list too.</summary>
    public void List(WorldServer other) => neighbours.Add(other);

    /// <summary>Looks at the world, or changes it, while no request does.</summary>
    public T With<T>(Func<GameWorld, T> use) => With(use, changes: true);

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

    public void ForgetReceived() => journal.Clear();

    /// <summary>Holds every answer back until the clock has moved on; 0 answers at once again.</summary>
    public void AnswerAfter(double seconds) => Volatile.Write(ref answerAfter, seconds);

    /// <summary>Lets all session cookies run out; clients can still renew them.</summary>
    public void ExpireSessions()
    {
        lock (gate)
            desk.Gate.Sessions.Expire();
    }

    public void Dispose()
    {
        web.StopAsync(TimeSpan.Zero).GetAwaiter().GetResult();
        web.DisposeAsync().AsTask().GetAwaiter().GetResult();
        lock (gate)
            keeper?.Finish(world.State);
    }

    private T With<T>(Func<GameWorld, T> use, bool changes)
    {
        lock (gate)
        {
            world.AdvanceTo(Clock.Now.ToUnixTimeSeconds());
            var result = use(world);
            if (changes)
                keeper?.Keep(world.State);
            return result;
        }
    }

    /// <summary>The world as it was left, or a new one, with all that has happened since.</summary>
    private GameWorld Open()
    {
        var now = Clock.Now.ToUnixTimeSeconds();
        var opened = keeper?.Read() is { } state ? new GameWorld(state) : Founding.Found(options.Settings, now);
        opened.AdvanceTo(now);
        return opened;
    }

    private WebApplication Build(int port)
    {
        var builder = WebApplication.CreateEmptyBuilder(new WebApplicationOptions());
        builder.WebHost.UseKestrelCore().ConfigureKestrel(kestrel =>
        {
            kestrel.AddServerHeader = false;
            kestrel.Limits.MaxRequestBodySize = LargestUpload;
            kestrel.Listen(IPAddress.Loopback, port);
        });
        builder.Services.AddSingleton<IHostLifetime, GuestLifetime>();
        var app = builder.Build();
        app.Run(Answer);
        return app;
    }

    private async Task Answer(HttpContext context)
    {
        var arrived = Clock.Now;
        if (await Read(context) is not { } request)
        {
            await Send(context, Server.Answer.Error(413, "The request is too large."));
            return;
        }

        var path = request.Path == "api" ? "" : request.Path.StartsWith("api/", StringComparison.Ordinal) ? request.Path[4..] : request.Path;
        journal.Write(request.Method, path, Encoding.UTF8.GetString(request.Body), arrived);
        var fault = Faults.Next(path);
        var answer = fault?.Kind == Faults.Kind.Status
            ? Server.Answer.Error(fault.Status, "The world misbehaves, as it was told to.")
            : Handle(request);
        await HoldBack(arrived, context.RequestAborted);

        if (fault?.Kind == Faults.Kind.Lost)
            context.Abort();
        else
            await Send(context, fault?.Kind == Faults.Kind.Broken ? answer with { Body = answer.Body[..(answer.Body.Length / 2)] } : answer);
    }

    private Answer Handle(Request request)
    {
        if (request is { Method: "GET", Path: "worlds" })
            return Server.Answer.Json(neighbours.Prepend(this).Select(server => WorldInfo.ListEntry(server.world, server.Address)));

        return With(_ => desk.Handle(request), changes: request.Path is not ("api" or "api/info" or "map.bin"));
    }

    private async Task HoldBack(DateTimeOffset arrived, CancellationToken gone)
    {
        var seconds = Volatile.Read(ref answerAfter);
        if (seconds <= 0)
            return;

        Interlocked.Increment(ref heldBack);
        try
        {
            await Clock.Reach(arrived.AddSeconds(seconds), gone);
        }
        finally
        {
            Interlocked.Decrement(ref heldBack);
        }
    }

    /// <summary>The request, or nothing when its body is too large. Such a body is read to its end all the same, or the client would never hear why.</summary>
    private static async Task<Request?> Read(HttpContext context)
    {
        using var body = new MemoryStream();
        var buffer = new byte[16_384];
        int count, length = 0;
        while ((count = await context.Request.Body.ReadAsync(buffer, context.RequestAborted)) > 0)
        {
            length += count;
            if (length <= LargestBody)
                body.Write(buffer, 0, count);
        }
        if (length > LargestBody)
            return null;

        var path = string.Join('/', context.Request.Path.Value!.Split('/', StringSplitOptions.RemoveEmptyEntries));
        return new Request(
            context.Request.Method, path, body.ToArray(), context.Request.Cookies["JWT"] ?? "",
            context.Request.Headers["X-nonce"].FirstOrDefault(), name => context.Request.Query[name].FirstOrDefault() ?? "");
    }

    private static async Task Send(HttpContext context, Answer answer)
    {
        context.Response.StatusCode = answer.Status;
        context.Response.ContentType = answer.Type;
        context.Response.ContentLength = answer.Body.Length;
        if (answer.Nonce is not null)
            context.Response.Headers["x-nonce"] = answer.Nonce;
        if (answer.Cookie is not null)
            context.Response.Headers.SetCookie = $"JWT={answer.Cookie}; Path=/; HttpOnly; SameSite=Strict";
        await context.Response.Body.WriteAsync(answer.Body, context.RequestAborted);
    }
}
