/*
 * Gives access to the log broadcast through the service registry.
 */
using RADadedudev.Backend.GraphQL.LogsHandling;

namespace DODezade.Interfaces.Services;

public interface IExternalLogsService : IService
{
    LogsBroadcast LogsBroadcast { get; }
}
