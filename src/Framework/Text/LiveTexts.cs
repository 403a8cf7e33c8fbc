using RADadedudev;
using Velmora.Engine;

namespace Velmora.Framework;

/// <summary>
/// Texts with a clock in them, each written anew every so many sixtieths of a second. They follow the server's clock and not the
/// frames: a calm window draws fewer of those, and all countdowns are to change together when a second begins.
/// </summary>
internal static class LiveTexts
{
    private const int FramesInASecond = 60;

    private static readonly List<LiveText> texts = [];

    static LiveTexts()
    {
        GameHelper.AddOnNewFrameCallback(RefreshDue);
        ProcessState.OnReset(texts.Clear);
    }

    /// <summary>Takes the place of what was wanted for the same callback before; 0 frames end it, and so does the end of its node.</summary>
    public static void RefreshEvery(int frames, Action refresh, Node node)
    {
        texts.Find(text => !text.IsOver && text.Refresh == refresh)?.IsOver = true;
        if (frames > 0)
            texts.Add(new(refresh, node, frames) { Step = StepOf(frames) });
    }

    private static long StepOf(int frames) => (long)(GameHelper.GetExactTimestamp() * FramesInASecond / frames);

    private static void RefreshDue()
    {
        for (var i = 0; i < texts.Count; i++)
        {
            var text = texts[i];
            text.IsOver |= text.Node.IsDestroyed;
            if (text.IsOver || text.Step == StepOf(text.Frames))
                continue;
            text.Step = StepOf(text.Frames);
            Guard.Run(text.Refresh, text.Node);
        }

        texts.RemoveAll(static text => text.IsOver);
    }

    private sealed record LiveText(Action Refresh, Node Node, int Frames)
    {
        public long Step { get; set; }

        public bool IsOver { get; set; }
    }
}
