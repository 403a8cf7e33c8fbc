using System.Globalization;

namespace Velmora.Screens.Kit;

/// <summary>The time that is left. At the end it stays at zero beside a turning ring, until the server has said what came of it.</summary>
public sealed class Countdown : Text
{
    [Stored] private Spinner? spinner;
    private int shown = -1;

    public Countdown() => Role = TextRole.Name;

    /// <summary>In server time, seconds.</summary>
    [Stored] public int EndsAt { get; set; }

    /// <summary>Without waiting for the server, nothing is left at the end.</summary>
    [Stored] public bool Waits { get; set; } = true;

    /// <summary>What stands around the time, with # in its place: "ready in #".</summary>
    [Stored] public string Pattern { get; set; } = "#";

    /// <summary>Hours go on counting past 24.</summary>
    public static string Write(int seconds) =>
        string.Create(CultureInfo.InvariantCulture, $"{seconds / 3600:00}:{seconds / 60 % 60:00}:{seconds % 60:00}");

    protected override void OnFrame()
    {
        var left = Math.Max(0, EndsAt - GameHelper.GetTimestamp());
        if (left == shown)
            return;
        shown = left;
        Text = left == 0 && !Waits ? "" : Pattern.Replace("#", Write(left), StringComparison.Ordinal);
        this.Show(ref spinner, left == 0 && EndsAt > 0 && Waits, "waiting");
        spinner?.Box.Pin(new(0, 0.5f), new(20), new(-28, 0));
        spinner?.Color = Color;
    }
}
