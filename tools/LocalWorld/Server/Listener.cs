using System.Globalization;
using System.IO;
using System.Net;
using System.Net.Sockets;
using System.Text;
using System.Threading;
using System.Threading.Tasks;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Server.Kestrel.Transport.Sockets;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.Hosting;

namespace Velmora.LocalWorld.Server;

/// <summary>Takes requests from the loopback address, writes them down and sends the answers, late or spoilt if told to.</summary>
internal sealed class Listener : IDisposable
{
    private const string VillageHeader = "X-village";
    private const int LargestBody = 1 << 20;
    private const int LargestUpload = 1 << 26;

    private readonly WorldClock clock;
    private readonly Func<Request, Task<Answer?>> answer;
    private readonly WebApplication web;

    /// <param name="answer">Without one, the connection is cut: the client asks again.</param>
    /// <param name="door">A socket that listens already.</param>
    public Listener(int port, WorldClock clock, Func<Request, Task<Answer?>> answer, Socket? door = null)
    {
        (this.clock, this.answer) = (clock, answer);
        // Otherwise it looks at the folder that the program was started from, which may be gone.
        var builder = WebApplication.CreateEmptyBuilder(new() { ContentRootPath = AppContext.BaseDirectory });
        builder.WebHost.UseKestrelCore().ConfigureKestrel(kestrel =>
        {
            kestrel.AddServerHeader = false;
            kestrel.Limits.MaxRequestBodySize = LargestUpload;
            kestrel.Listen(IPAddress.Loopback, port);
        });
        if (door is not null)
            builder.Services.Configure<SocketTransportOptions>(sockets => sockets.CreateBoundListenSocket = _ => door);
        builder.Services.AddSingleton<IHostLifetime, GuestLifetime>();
        web = builder.Build();
        web.Run(Answer);
    }

    public event Action? HoldsBack;

    public event Action? LetsGo;

    /// <summary>Without one nobody can ask later what clients have sent.</summary>
    public Journal? Journal { get; init; }

    public Faults Faults { get; } = new();

    /// <summary>Seconds of the clock that every answer waits.</summary>
    public double Delay { get; set; }

    /// <summary>Opens the door and tells where it is.</summary>
    public Uri Start()
    {
        web.Start();
        return new Uri(web.Urls.First() + "/");
    }

    public void Dispose()
    {
        web.StopAsync(TimeSpan.Zero).GetAwaiter().GetResult();
        web.DisposeAsync().AsTask().GetAwaiter().GetResult();
    }

    private async Task Answer(HttpContext context)
    {
        if (!IsAtHome(context.Request))
        {
            await Send(context, Server.Answer.Error(403, "This world is only for programs on its own machine."));
            return;
        }

        var arrived = clock.Now;
        if (await Read(context) is not { } request)
        {
            await Send(context, Server.Answer.Error(413, "The request is too large."));
            return;
        }

        Journal?.Write(request.Method, request.Topic, Encoding.UTF8.GetString(request.Body), arrived);
        var fault = Faults.Next(request.Topic);
        if ((fault?.Instead ?? await answer(request)) is not { } reply)
        {
            context.Abort();
            return;
        }
        if (reply.Status is >= 400 and < 500)
            Journal?.Refuse(request.Topic, Encoding.UTF8.GetString(reply.Body));
        if (Delay > 0)
            await HoldBack(arrived.AddSeconds(Delay), context.RequestAborted);

        if (Faults.Redirect is { } place)
        {
            context.Response.Redirect(place);
            return;
        }
        if (Faults.CookieBefore is { } other)
            context.Response.Headers.SetCookie = other;
        await Send(context, fault?.Change(reply) ?? reply, fault?.ArrivingShare ?? 1);
    }

    /// <summary>A web page elsewhere could reach this address through the player's browser, under a name or from an origin of its own.</summary>
    private static bool IsAtHome(HttpRequest request) => IsLoopback($"http://{request.Host}") && request.Headers.Origin.All(IsLoopback);

    private static bool IsLoopback(string? address) => Uri.TryCreate(address, UriKind.Absolute, out var uri) && uri.IsLoopback;

    private async Task HoldBack(DateTimeOffset until, CancellationToken gone)
    {
        var isHeld = 1;
        // Whoever turns the clock goes on as soon as he hears of it, and must find somebody who waits.
        var reached = clock.Reach(until, LetGo, gone);
        HoldsBack?.Invoke();
        try
        {
            await reached;
        }
        finally
        {
            LetGo();
        }

        void LetGo()
        {
            if (Interlocked.Exchange(ref isHeld, 0) == 1)
                LetsGo?.Invoke();
        }
    }

    /// <summary>
    /// The request, or nothing when its body is too large. Such a body is read to its end all the same,
    /// or the client would never hear why it was refused.
    /// </summary>
    private async Task<Request?> Read(HttpContext context)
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
            context.Request.Headers["X-nonce"].FirstOrDefault(), context.Request.Headers["X-command"].FirstOrDefault(),
            !Faults.OverlooksVillages && int.TryParse(context.Request.Headers[VillageHeader].FirstOrDefault(), NumberStyles.None, CultureInfo.InvariantCulture, out var village) ? village : null,
            context.Request.Headers.AcceptLanguage.FirstOrDefault(),
            name => context.Request.Query[name].FirstOrDefault() ?? "");
    }

    private static async Task Send(HttpContext context, Answer answer, double arrivingShare = 1)
    {
        if (arrivingShare == 0)
        {
            context.Abort();
            return;
        }

        context.Response.StatusCode = answer.Status;
        context.Response.ContentType = answer.Type;
        context.Response.ContentLength = answer.Body.Length;
        if (answer.Nonce is not null)
            context.Response.Headers["x-nonce"] = answer.Nonce;
        if (answer.Village is { } village)
            context.Response.Headers[VillageHeader] = village.ToString(CultureInfo.InvariantCulture);
        if (answer.Cookie is not null)
            context.Response.Headers.Append("Set-Cookie", $"JWT={answer.Cookie}; Path=/; HttpOnly; SameSite=Strict");
        await context.Response.Body.WriteAsync(answer.Body.AsMemory(0, (int)(answer.Body.Length * arrivingShare)), context.RequestAborted);
        if (arrivingShare == 1)
            return;

        await context.Response.Body.FlushAsync(context.RequestAborted);
        context.Abort();
    }
}
