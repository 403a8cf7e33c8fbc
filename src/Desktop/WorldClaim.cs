using System.Globalization;
using System.IO;
using System.Net;
using System.Net.Sockets;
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

    private readonly string folder;
    private FileStream? held;
    private bool isReadOnly;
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

        FormerPort = ReadPort();
        if (!TryTake())
            Port = FormerPort ?? UsualPort;
    }

    /// <summary>Whether this program keeps the worlds.</summary>
    public bool IsHeld => held is not null || isReadOnly;

    public int Port { get; private set; }

    /// <summary>Listens there already, so that no other program can take the port before the worlds are open.</summary>
    public Socket? Door { get; private set; }

    /// <summary>
    /// Whether another program holds this folder by now. Where somebody deletes it, the next one can take it although this one is open.
    /// Another number alone proves nothing: backups and synchronised folders bring back older ones.
    /// </summary>
    public bool IsLost => HasOtherNumber && !HasLock;

    /// <summary>Where the worlds were the last time, if that is known.</summary>
    public int? FormerPort { get; }

    private string PortFile => Path.Combine(folder, "worlds.port");

    private string LockFile => Path.Combine(folder, "worlds.lock");

    private bool HasOtherNumber => isWrittenDown && ReadPort(patience: 0) is { } port && port != Port;

    /// <summary>Whether nobody has taken the lock in the folder since. Each program gives it a later time; an older one was brought back, too.</summary>
    private bool HasLock => held is not null && (!File.Exists(LockFile) || File.GetLastWriteTimeUtc(LockFile) <= File.GetLastWriteTimeUtc(held.SafeFileHandle));

    public bool TryTake()
    {
        try
        {
            if (!isReadOnly && (held = FileClaim.TryTake(LockFile)) is null)
                return false;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            // Nobody else keeps worlds there either. One plays, and is told that nothing can be saved.
            isReadOnly = true;
        }

        Port = ReadPort() ?? UsualPort;
        Door = Listen(Port) ?? Listen(0);
        if (Door?.LocalEndPoint is IPEndPoint place)
            Port = place.Port;
        WriteDown();
        return true;
    }

    public void Dispose()
    {
        // The next start looks for the worlds where they were.
        if (HasOtherNumber && HasLock)
            WriteDown();
        Door?.Dispose();
        held?.Dispose();
    }

    private void WriteDown()
    {
        try
        {
            AtomicFile.Write(PortFile, Port.ToString(CultureInfo.InvariantCulture));
            isWrittenDown = true;
            if (held is not null)
                File.SetLastWriteTimeUtc(held.SafeFileHandle, TimeProvider.System.GetUtcNow().UtcDateTime);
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

    private int? ReadPort(int patience = Patience)
    {
        try
        {
            return File.Exists(PortFile) && int.TryParse(AtomicFile.Read(PortFile, patience), NumberStyles.None, CultureInfo.InvariantCulture, out var port)
                && port is > 0 and <= ushort.MaxValue ? port : null;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            // A backup holds it, or it belongs to somebody else.
            Log.Warning($"The port of the worlds can't be read: {exception.Message}", nameof(WorldClaim));
            return null;
        }
    }
}
