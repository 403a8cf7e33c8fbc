namespace Velmora.Engine;

/// <summary>
/// Runs the program frame by frame for whoever drives it: a window, or a test that turns the clock by hand.
/// There is one at a time; its end clears everything that lives.
/// </summary>
public sealed class Host : IDisposable
{
    public Host(ITimeSource time, string? dataFolder)
    {
        Clock.Use(time);
        DataFolder = dataFolder;
        Preferences.Open(dataFolder);
    }

    /// <summary>Where things are kept between two starts; without one nothing is.</summary>
    public static string? DataFolder { get; private set; }

    /// <summary>Everything of one frame but its picture.</summary>
    public void Frame() => FrameSteps.Run();

    public void Dispose()
    {
        Device.TellQuitting();
        Stage.Clear();
        Http.Clear();
        TextAssets.Clear();
        Picture.Clear();
        Fonts.Language = "";
        Preferences.SaveAll(isLast: true);
        Preferences.Open(null);
        Device.Clear();
        FrameSteps.Clear();
    }
}
