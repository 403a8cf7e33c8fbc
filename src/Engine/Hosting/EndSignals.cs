using System.Runtime.InteropServices;

namespace Velmora.Engine;

/// <summary>Ctrl+C and the end of a session end the program as it ends by itself, so that it remembers what it should. The second one ends it at once.</summary>
internal sealed class EndSignals : IDisposable
{
    private readonly PosixSignalRegistration[] registrations =
        [.. new[] { PosixSignal.SIGINT, PosixSignal.SIGTERM, PosixSignal.SIGHUP }.Select(static signal => PosixSignalRegistration.Create(signal, End))];

    public void Dispose()
    {
        foreach (var registration in registrations)
            registration.Dispose();
    }

    private static void End(PosixSignalContext signal)
    {
        signal.Cancel = !Device.IsQuitting;
        Device.Quit();
    }
}
