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
        Preferences.Open(dataFolder);
    }

    /// <summary>Everything of one frame but its picture.</summary>
    public void Frame()
    {
        Clock.Advance();
        Http.CheckTimeouts();
        Later.Run();
        InputState.Advance();
        Interaction.Dispatch();
        Stage.Update();
        Tweens.Update();
        Stage.LateUpdate();
        Stage.EndFrame();
        Screen.Layout();
        Preferences.SaveAll();
    }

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
    }
}
