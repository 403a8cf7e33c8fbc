/*
 * Starts a world server from the command line, prints how to log in, and blocks until SIGINT or
 * SIGTERM arrives. Leaving the try block then disposes the server, and the exit code is 0, or 1 if
 * the port is taken.
 */
using System.Globalization;
using System.IO;
using System.Runtime.InteropServices;
using System.Threading;
using Microsoft.AspNetCore.Connections;
using Velmora.LocalWorld;
using Velmora.LocalWorld.Simulation;

// Plays host until it is told to stop: dotnet run --project tools/LocalWorld [port] [speed] [new]
var port = args.Length > 0 ? int.Parse(args[0], CultureInfo.InvariantCulture) : 8470;
var speed = args.Length > 1 ? int.Parse(args[1], CultureInfo.InvariantCulture) : 1;
// The first two arguments are parsed as numbers, so "new" has to come after port and speed.
var isGrown = !args.Contains("new");
var options = new WorldOptions { Port = port, Settings = new WorldSettings { Speed = speed, IsGrown = isGrown } };
try
{
    using var world = WorldServer.Start(options);
    Console.WriteLine($"{world.ListAddress} lists one world. Log in as {world.PlayerName} with the password {world.Password}.");
    using var stop = new ManualResetEventSlim();
    using var interrupted = PosixSignalRegistration.Create(PosixSignal.SIGINT, Stop);
    using var terminated = PosixSignalRegistration.Create(PosixSignal.SIGTERM, Stop);
    stop.Wait();
    return 0;

    void Stop(PosixSignalContext signal)
    {
        // Without this the signal would end the process at once, before the world is disposed.
        signal.Cancel = true;
        stop.Set();
    }
}
catch (IOException taken) when (taken.InnerException is AddressInUseException)
{
    Console.WriteLine($"Another program already uses port {port}.");
    return 1;
}
