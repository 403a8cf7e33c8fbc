using System.Globalization;
using System.IO;
using System.Net;
using System.Net.Sockets;
using System.Security.Cryptography;
using System.Text;
using Velmora.Engine;

namespace Velmora.Desktop;

/// <summary>
/// Of all programs with one data folder, one keeps its worlds, and the others play there too. When it ends, the next one takes over at
/// the same address, which also outlives a restart.
/// </summary>
public sealed class WorldClaim : IDisposable
{
    private const int UsualPort = 8470;

    /// <summary>Of tries to read where the worlds were, a twentieth of a second apart.</summary>
    private const int Patience = 60;

    /// <summary>Of programs that are remembered, the latest. Copies of the folder are hardly older than that.</summary>
    private const int MostMarks = 100;

    private readonly string folder;
    private FileStream? held;
    private bool isReadOnly;

    /// <summary>The port, then a mark for each program that has kept the worlds here. This one's is the last.</summary>
    private string place = "";

    private bool isWrittenDown;

    public WorldClaim(string folder)
    {
        this.folder = folder;
        try
        {
            AtomicFile.MakeFolder(folder);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            isReadOnly = true;
        }

        FormerPort = PortOf(ReadPlace());
        if (!TryTake())
            Port = FormerPort ?? UsualPort;
    }

    /// <summary>Whether this program keeps the worlds.</summary>
    public bool IsHeld => held is not null || isReadOnly;

    public int Port { get; private set; }

    /// <summary>Listens there already, so that no other program can take the port before the worlds are open.</summary>
    public Socket? Door { get; private set; }

    /// <summary>
    /// Whether another program has kept worlds in this folder since. Where somebody deletes it, the next one can take it although this one
    /// is open. Backups and synchronised folders bring back older files, with any date: their last mark is known here.
    /// </summary>
    public bool IsLost => isWrittenDown && ReadPlace(patience: 0) is { } found && found.LastIndexOf(' ') is > 0 and var last
        && !place.Contains(found[last..], StringComparison.Ordinal);

    /// <summary>Where the worlds were the last time, if that is known.</summary>
    public int? FormerPort { get; }

    private string PortFile => Path.Combine(folder, "worlds.port");

    public bool TryTake()
    {
        try
        {
            if (!isReadOnly && (held = FileClaim.TryTake(Path.Combine(folder, "worlds.lock"))) is null)
                return false;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            // Nobody else keeps worlds there either. One plays, and is told that nothing can be saved.
            isReadOnly = true;
        }

        var former = ReadPlace();
        Port = PortOf(former) ?? UsualPort;
        Door = Listen(Port) ?? Listen(0);
        if (Door?.LocalEndPoint is IPEndPoint end)
            Port = end.Port;
        var marks = (former ?? "").Split(' ').Skip(1).TakeLast(MostMarks).Append(RandomNumberGenerator.GetHexString(8));
        place = string.Create(CultureInfo.InvariantCulture, $"{Port} {string.Join(' ', marks)}");
        WriteDown();
        return true;
    }

    public void Dispose()
    {
        // The next start looks for the worlds where they were.
        if (isWrittenDown && ReadPlace(patience: 0) is { } found && found != place && !IsLost)
            WriteDown();
        Door?.Dispose();
        held?.Dispose();
    }

    private void WriteDown()
    {
        try
        {
            AtomicFile.Write(PortFile, place);
            isWrittenDown = true;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            // On a full disk one plays on; only a second program won't find the way here.
            Log.Warning($"Where the worlds are can't be written down: {exception.Message}", nameof(WorldClaim));
        }
    }

    /// <summary>None where somebody else listens.</summary>
    private static Socket? Listen(int port)
    {
        var door = new Socket(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp);
        try
        {
            door.Bind(new IPEndPoint(IPAddress.Loopback, port));
            door.Listen();
            return door;
        }
        catch (SocketException)
        {
            door.Dispose();
            return null;
        }
    }

    private static int? PortOf(string? place) =>
        int.TryParse(place?.Split(' ')[0], NumberStyles.None, CultureInfo.InvariantCulture, out var port) && port is > 0 and <= ushort.MaxValue ? port : null;

    private string? ReadPlace(int patience = Patience)
    {
        try
        {
            return File.Exists(PortFile) ? Encoding.UTF8.GetString(AtomicFile.Read(PortFile, patience)) : null;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            // A backup holds it, or it belongs to somebody else.
            Log.Warning($"The port of the worlds can't be read: {exception.Message}", nameof(WorldClaim));
            return null;
        }
    }
}
