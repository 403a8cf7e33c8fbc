using System.Threading;
using System.Threading.Tasks;
using Microsoft.Extensions.Hosting;

namespace Velmora.LocalWorld.Server;

/// <summary>The world is a guest in somebody else's program: it leaves that program's signals alone.</summary>
internal sealed class GuestLifetime : IHostLifetime
{
    public Task WaitForStartAsync(CancellationToken cancellationToken) => Task.CompletedTask;

    public Task StopAsync(CancellationToken cancellationToken) => Task.CompletedTask;
}
