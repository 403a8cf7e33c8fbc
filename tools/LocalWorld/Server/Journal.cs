/*
 * Keeps requests and refusals in memory under one lock that writers and readers share; new
 * requests push out the oldest, while refusals stay until cleared.
 */
using System.Threading;

namespace Velmora.LocalWorld.Server;

/// <summary>The last requests, for whoever wants to know what a client has really sent.</summary>
internal sealed class Journal
{
    private const int Most = 2000;
    private readonly Lock gate = new();
    private readonly Queue<ReceivedRequest> requests = [];
    private readonly List<string> refusals = [];

    public void Write(string method, string path, string body, DateTimeOffset at)
    {
        // Such a request is still listed, but with an empty body, so that no password is kept
        // here.
        var hasSecret = path.StartsWith("auth", StringComparison.Ordinal) || body.Contains("\"password\"", StringComparison.OrdinalIgnoreCase);
        lock (gate)
        {
            requests.Enqueue(new ReceivedRequest(method, path, hasSecret ? "" : body, at));
            // The 2001st request pushes out the first.
            if (requests.Count > Most)
                requests.Dequeue();
        }
    }

    public void Refuse(string path, string answer)
    {
        lock (gate)
            refusals.Add($"{path}: {answer}");
    }

    public IReadOnlyList<string> Refusals
    {
        get
        {
            lock (gate)
                return [.. refusals];
        }
    }

    public IReadOnlyList<ReceivedRequest> Where(Func<ReceivedRequest, bool> wanted)
    {
        // The filter runs lazily, so the list must be filled before the lock is released; a slow
        // filter holds up writers.
        lock (gate)
            return [.. requests.Where(wanted)];
    }

    public void Clear()
    {
        lock (gate)
        {
            requests.Clear();
            refusals.Clear();
        }
    }
}
