using System.Text;
using System.Threading;
using Velmora.LocalWorld.Server;

namespace Velmora.LocalWorld;

/// <summary>
/// How the world misbehaves when it is told to. Each fault strikes some requests, then all is well again.
/// Where only some requests are meant, their path begins with the given text, such as "building/build"; that of queries is empty.
/// </summary>
public sealed class Faults
{
    private readonly Lock gate = new();
    private readonly List<Fault> open = [];

    /// <summary>Another status instead of the answer; nothing is done. Without a body of its own it brings a sentence, as refusals do.</summary>
    public void AnswerWith(int status, int times = 1, string? to = null, string? body = null)
    {
        var instead = Answer.Error(status, "The world misbehaves, as it was told to.");
        Add(new(times, to) { Instead = body is null ? instead : instead with { Body = Encoding.UTF8.GetBytes(body) } });
    }

    /// <summary>The command is done, but its answer never arrives.</summary>
    /// <param name="every">3 loses each third of them and lets the others pass.</param>
    public void LoseAnswers(int times = 1, string? to = null, int every = 1) => Add(new(times, to) { Every = every, ArrivingShare = 0 });

    /// <summary>The command is done, but the connection is cut in the middle of its answer.</summary>
    public void CutAnswers(int times = 1, string? to = null) => Add(new(times, to) { ArrivingShare = 0.5 });

    /// <summary>The command is done, but its answer breaks off in the middle, as if that were all.</summary>
    public void BreakAnswers(int times = 1, string? to = null) => ChangeAnswers(static answer => answer[..(answer.Length / 2)], times, to);

    /// <summary>The command is done, but its answer says something else.</summary>
    public void ChangeAnswers(Func<string, string> change, int times = 1, string? to = null) =>
        Add(new(times, to) { Change = answer => answer with { Body = Encoding.UTF8.GetBytes(change(Encoding.UTF8.GetString(answer.Body))) } });

    /// <summary>A "Set-Cookie" header that comes before the world's own with every answer, as a balancer's does.</summary>
    public string? CookieBefore { get; set; }

    /// <summary>Orders are carried out in the player's current village, whichever they name: as by a server that doesn't know they can.</summary>
    public bool OverlooksVillages { get; set; }

    /// <summary>Where everything that is asked for has moved to.</summary>
    public string? Redirect { get; set; }

    public void Clear()
    {
        lock (gate)
            open.Clear();
    }

    /// <summary>The fault that strikes a request, if any.</summary>
    internal Fault? Next(string path)
    {
        lock (gate)
        {
            var fault = open.Find(candidate => candidate.To is null
                || (candidate.To.Length == 0 ? path.Length == 0 : path.StartsWith(candidate.To, StringComparison.Ordinal)));
            if (fault?.Strikes() == false)
                return null;
            if (fault is not null && --fault.Times == 0)
                open.Remove(fault);
            return fault;
        }
    }

    private void Add(Fault fault)
    {
        lock (gate)
            open.Add(fault);
    }

    internal sealed class Fault(int times, string? to)
    {
        private int met;

        public string? To => to;

        public int Times { get; set; } = times;

        public int Every { get; init; } = 1;

        /// <summary>What is answered without looking at the request.</summary>
        public Answer? Instead { get; init; }

        public Func<Answer, Answer> Change { get; init; } = static answer => answer;

        /// <summary>How much of the answer arrives before the connection is cut; 1 is all.</summary>
        public double ArrivingShare { get; init; } = 1;

        /// <summary>Whether it is the turn of the request that it meets now.</summary>
        public bool Strikes() => ++met % Every == 0;
    }
}
