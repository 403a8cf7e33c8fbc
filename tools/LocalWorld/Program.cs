using System.Globalization;
using System.Threading;
using Velmora.LocalWorld;
using Velmora.LocalWorld.Simulation;

// Plays host until it is told to stop: dotnet run --project tools/LocalWorld [port] [speed]
var port = args.Length > 0 ? int.Parse(args[0], CultureInfo.InvariantCulture) : 8470;
var speed = args.Length > 1 ? int.Parse(args[1], CultureInfo.InvariantCulture) : 1;
using var world = WorldServer.Start(new WorldOptions { Port = port, Settings = new WorldSettings { Speed = speed } });
Console.WriteLine($"{world.ListAddress} lists one world. Log in as {world.PlayerName} with the password {world.Password}.");

using var stop = new ManualResetEventSlim();
Console.CancelKeyPress += (_, pressed) =>
{
    pressed.Cancel = true;
    stop.Set();
};
stop.Wait();
