namespace Velmora.Game.Backend;

/// <summary>
/// For questions of which only the last one counts: whoever asks again, or has gone on to something else, no longer wants the
/// answers before. Keep one of these beside what the answers fill.
/// </summary>
/// <example><code>
/// var question = questions.Begin();
/// var answer = await Ask();
/// if (question.IsLast)
///     Show(answer);
/// </code></example>
public sealed class LastOnly
{
    private int begun;

    /// <summary>For several that count or drop out together.</summary>
    public Turn Last => new(this, begun);

    /// <summary>From now on all earlier ones come too late.</summary>
    public Turn Begin() => new(this, ++begun);

    /// <summary>What is under way is no longer wanted.</summary>
    public void Drop() => begun++;

    public readonly record struct Turn
    {
        private readonly LastOnly owner;
        private readonly int number;

        internal Turn(LastOnly owner, int number) => (this.owner, this.number) = (owner, number);

        public bool IsLast => owner.begun == number;
    }
}
