using System.Threading;

namespace Velmora.LocalWorld;

/// <summary>How the world misbehaves when it is told to. Each fault strikes some requests, then all is well again.</summary>
public sealed class Faults
{
    private readonly Lock gate = new();
    private readonly List<Fault> open = [];

    internal enum Kind
    {
        /// <summary>Another status instead of the answer; nothing is done.</summary>
        Status,

        /// <summary>The command is done, but its answer never arrives.</summary>
        Lost,

        /// <summary>The command is done, but its answer breaks off in the middle.</summary>
        Broken,
    }

    /// <param name="to">Only requests whose path begins so, such as "building/build"; queries have an empty path.</param>
    public void AnswerWith(int status, int times = 1, string? to = null) => Add(new Fault(Kind.Status, status, times, to));

    public void LoseAnswers(int times = 1, string? to = null) => Add(new Fault(Kind.Lost, 0, times, to));

    public void BreakAnswers(int times = 1, string? to = null) => Add(new Fault(Kind.Broken, 0, times, to));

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

    internal sealed class Fault(Kind kind, int status, int times, string? to)
    {
        public Kind Kind => kind;
        public int Status => status;
        public string? To => to;
        public int Times { get; set; } = times;
    }
}
