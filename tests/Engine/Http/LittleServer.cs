/*
 * Serves one connection at a time on a free loopback port: it reads a request to its end, keeps it
 * in Heard, sends the fixed answer and closes. The constructor starts the loop without awaiting
 * it. Dispose stops the listener, which makes the pending accept throw, and that ends the loop.
 */
using System.IO;
using System.Net;
using System.Net.Sockets;
using System.Text;
using System.Threading.Tasks;

namespace Velmora.Tests.Engine.Http;

/// <summary>Says what it is told to say, and keeps what it heard, letter by letter.</summary>
internal sealed class LittleServer : IDisposable
{
    private readonly TcpListener listener = new(IPAddress.Loopback, 0);
    private readonly string answer;
    private readonly TimeSpan delay;

    /// <summary>Without an answer it picks up and stays silent.</summary>
    public LittleServer(string? answer = null, TimeSpan delay = default)
    {
        this.delay = delay;
        // HTTP separates lines with CR LF, so answers may be written with the line ends of the
        // source. Null becomes empty, which Serve takes as the sign to stay silent.
        this.answer = answer?.ReplaceLineEndings("\r\n") ?? "";
        listener.Start();
        _ = Serve();
    }

    public Uri Address => new($"http://127.0.0.1:{((IPEndPoint)listener.LocalEndpoint).Port}/");

    public string Heard { get; private set; } = "";

    public void Dispose() => listener.Stop();

    private async Task Serve()
    {
        try
        {
            while (true)
            {
                var client = await listener.AcceptTcpClientAsync();
                var stream = client.GetStream();
                Heard = await Read(stream);
                // Goes on to the next caller without closing this one, who keeps waiting on an
                // open line.
                if (answer.Length == 0)
                    continue;
                await Task.Delay(delay);
                await stream.WriteAsync(Encoding.UTF8.GetBytes(answer));
                client.Close();
            }
        }
        catch (Exception exception) when (exception is SocketException or ObjectDisposedException or IOException)
        {
            // The test is over.
        }
    }

    private static async Task<string> Read(Stream stream)
    {
        var heard = new StringBuilder();
        var buffer = new byte[4096];
        while (true)
        {
            heard.Append(Encoding.UTF8.GetString(buffer, 0, await stream.ReadAsync(buffer)));
            var text = heard.ToString();
            var head = text.IndexOf("\r\n\r\n", StringComparison.Ordinal);
            if (head < 0)
                continue;
            var length = text.Split("\r\n").FirstOrDefault(line => line.StartsWith("Content-Length: ", StringComparison.Ordinal));
            // Without a Content-Length line the request ends with its head. Otherwise the body
            // must be there too: 16 letters of the line come before the number, and 4 are the
            // blank line. With the head ending at 80 and a length of 1, the text is whole from 85
            // letters on.
            if (length is null || text.Length - head - 4 >= int.Parse(length[16..], System.Globalization.CultureInfo.InvariantCulture))
                return text;
        }
    }
}
