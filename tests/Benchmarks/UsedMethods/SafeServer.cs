using System.IO;
using System.IO.Compression;
using System.Net;
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.Extensions.Hosting;
using HttpContext = Microsoft.AspNetCore.Http.HttpContext;

namespace Velmora.Tests.Benchmarks;

/// <summary>Answers as the proxy before a game world does, with HTTPS, HTTP/2 and packed texts. It runs beside the program that is recorded, so its own methods are not.</summary>
internal sealed class SafeServer : IDisposable
{
    /// <summary>Tells the recorded program where it is.</summary>
    public const string Setting = "VELMORA_SAFE_SERVER";

    private const int Questions = 4;

    private readonly WebApplication web;

    /// <param name="certificate">A file to make: who trusts it trusts this server.</param>
    public SafeServer(string certificate)
    {
        using var key = ECDsa.Create(ECCurve.NamedCurves.nistP256);
        var wish = new CertificateRequest("CN=localhost", key, HashAlgorithmName.SHA256);
        var names = new SubjectAlternativeNameBuilder();
        names.AddDnsName("localhost");
        wish.CertificateExtensions.Add(names.Build());
        var proof = wish.CreateSelfSigned(DateTimeOffset.UnixEpoch, new(2100, 1, 1, 0, 0, 0, TimeSpan.Zero));
        File.WriteAllText(certificate, proof.ExportCertificatePem());

        var builder = WebApplication.CreateEmptyBuilder(new());
        builder.WebHost.UseKestrelCore().ConfigureKestrel(kestrel => kestrel.Listen(IPAddress.Loopback, 0, door => door.UseHttps(proof)));
        web = builder.Build();
        web.Run(Answer);
        web.Start();
        Address = $"https://localhost:{new Uri(web.Urls.Single()).Port}/";
    }

    public string Address { get; }

    /// <summary>What a player's program does there: one question, then several at once.</summary>
    public static void Ask(Uri address)
    {
        for (var round = 1; round <= Questions; round++)
        {
            for (var i = 0; i < round; i++)
                new Velmora.Engine.HttpRequest("POST", address) { Body = new byte[4000] }.Send(static (request, answer) => Console.WriteLine($"{request.Address}: {answer?.Text ?? request.Failure}"));
            Outside.Wait(TimeSpan.FromSeconds(5));
            Later.Run();
        }
    }

    public void Dispose() => web.StopAsync().Wait();

    private static async System.Threading.Tasks.Task Answer(HttpContext context)
    {
        await context.Request.Body.CopyToAsync(Stream.Null);
        context.Response.Headers.ContentEncoding = "gzip";
        await using var packed = new GZipStream(context.Response.Body, CompressionLevel.Fastest);
        await packed.WriteAsync("done"u8.ToArray());
    }
}
