/*
 * Listens on a loopback port and answers TLS handshakes with a self-signed certificate, so that a
 * client which checks certificates has somebody to refuse. The constructor starts the listener and
 * leaves Serve running unawaited. Serve takes one caller at a time and closes the connection
 * straight after the handshake, without any HTTP answer. Dispose stops the listener, which ends
 * that loop.
 */
using System.IO;
using System.Net;
using System.Net.Security;
using System.Net.Sockets;
using System.Security.Authentication;
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;
using Task = System.Threading.Tasks.Task;

namespace Velmora.Tests.Client.Session;

/// <summary>Picks up in place of the server, with a certificate of his own making.</summary>
internal sealed class Stranger : IDisposable
{
    /// <summary>
    /// Port 0 lets the system pick a free port, known after Start; hence Address reads it from
    /// LocalEndpoint.
    /// </summary>
    private readonly TcpListener listener = new(IPAddress.Loopback, 0);
    private readonly X509Certificate2 certificate = MakeCertificate();

    public Stranger()
    {
        listener.Start();
        _ = Serve();
    }

    public Uri Address => new($"https://127.0.0.1:{((IPEndPoint)listener.LocalEndpoint).Port}/");

    public void Dispose()
    {
        listener.Stop();
        certificate.Dispose();
    }

    private static X509Certificate2 MakeCertificate()
    {
        using var key = ECDsa.Create(ECCurve.NamedCurves.nistP256);
        return new CertificateRequest("CN=127.0.0.1", key, HashAlgorithmName.SHA256).CreateSelfSigned(DateTimeOffset.UnixEpoch, new(2100, 1, 1, 0, 0, 0, TimeSpan.Zero));
    }

    private async Task Serve()
    {
        while (true)
        {
            try
            {
                using var client = await listener.AcceptTcpClientAsync();
                await using var secured = new SslStream(client.GetStream());
                await secured.AuthenticateAsServerAsync(certificate);
            }
            catch (Exception exception) when (exception is IOException or AuthenticationException)
            {
                // Whoever called has hung up.
            }
            catch (Exception exception) when (exception is SocketException or ObjectDisposedException)
            {
                // Stopping the listener makes the pending accept throw one of these.
                return;
            }
        }
    }
}
