using System.Threading;

namespace Velmora.Engine;

/// <summary>
/// One request, which can be sent again once it has ended. It brings no cookies of its own and follows no redirects.
/// Everything here belongs to the main thread.
/// </summary>
public sealed class HttpRequest(string method, Uri address)
{
    private readonly Dictionary<string, string> headers = new(StringComparer.OrdinalIgnoreCase);
    private Action<HttpRequest, HttpAnswer?>? completed;
    private bool wasSilent;
    private CancellationTokenSource? stop;

    public string Method { get; } = method;

    public Uri Address { get; } = address;

    /// <summary>One value for each name. Without a body too, "Content-Type" is sent.</summary>
    public IReadOnlyDictionary<string, string> Headers => headers;

    public byte[]? Body { get; set; }

    /// <summary>Seconds until the server must have picked up.</summary>
    public double ConnectTimeout { get; set; } = Http.ConnectTimeout;

    /// <summary>Seconds until the whole answer must be there.</summary>
    public double Timeout { get; set; } = Http.Timeout;

    public HttpState State { get; private set; }

    /// <summary>Why there is no answer.</summary>
    public string? Failure { get; private set; }

    public HttpAnswer? Answer { get; private set; }

    /// <summary>
    /// An attempt ended without an answer, and the next one failed: the server may have done what was asked at the first. It may even refuse the
    /// second for that reason, as when the goods are spent.
    /// </summary>
    public bool MayBeDone => wasSilent && Answer is { IsSuccess: false };

    /// <summary>The session in which the request was sent last; see <see cref="Http.BeginSession"/>.</summary>
    public int Session { get; private set; }

    internal double SentAt { get; private set; }

    /// <summary>Those that the last attempt was sent through.</summary>
    internal Connections? Connections { get; set; }

    /// <summary>When the search for a connection began; 0 while none is sought.</summary>
    internal double ConnectingSince;

    private bool IsUnderWay => State is HttpState.Queued or HttpState.Processing;

    public void SetHeader(string name, string value)
    {
        if (value.AsSpan().ContainsAny('\r', '\n', '\0'))
            throw new ArgumentException($"The value of the header \"{name}\" holds a line break.", nameof(value));
        headers[name] = value;
    }

    /// <summary>The callback comes in a later frame, with the answer or with null; <see cref="State"/> says why there is none.</summary>
    public void Send(Action<HttpRequest, HttpAnswer?> whenCompleted)
    {
        if (IsUnderWay)
            throw new InvalidOperationException("The request is still under way.");
        completed = whenCompleted;
        Answer = null;
        Failure = null;
        State = HttpState.Queued;
        Session = Http.Session;
        SentAt = Clock.RealTime;
        Volatile.Write(ref ConnectingSince, 0);
        stop = new();
        Http.Start(this, stop.Token);
    }

    /// <summary>The callback is told at once, without an answer.</summary>
    public void Abort() => End(HttpState.Aborted, "The request was aborted.");

    internal void Begin()
    {
        if (State == HttpState.Queued)
            State = HttpState.Processing;
    }

    /// <summary>Stops without a word to the caller, who is gone.</summary>
    internal void Drop()
    {
        completed = null;
        Abort();
    }

    internal void End(HttpState state, string failure)
    {
        if (!IsUnderWay)
            return;
        State = state;
        Failure = failure;
        wasSilent = true;
        Complete();
    }

    internal void End(HttpAnswer answer)
    {
        if (!IsUnderWay)
            return;
        State = HttpState.Finished;
        Answer = answer;
        Complete();
    }

    internal bool IsAttempt(CancellationToken token) => stop is not null && stop.Token == token;

    private void Complete()
    {
        Http.Forget(this);
        stop?.Cancel();
        stop = null;
        var callback = completed;
        completed = null;
        if (callback is not null)
            Guard.Run(() => callback(this, Answer), $"the callback of {Method} {Address.AbsolutePath}");
    }
}
