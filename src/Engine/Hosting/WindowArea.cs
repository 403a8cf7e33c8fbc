using System.Globalization;

namespace Velmora.Engine;

public enum WindowState
{
    Ordinary,
    Maximized,
    FullScreen,
}

/// <summary>Where a window stands, in units of the desktop; the next start opens it there.</summary>
/// <param name="Rim">The height of its title bar, which lies above it.</param>
/// <param name="Density">How many of these units the desktop takes for what is one unit elsewhere.</param>
public readonly record struct WindowArea(int X, int Y, int Width, int Height, int Rim, float Density)
{
    private const string Key = "window";
    private const int Least = 100;

    /// <summary>None at the first start.</summary>
    public static (WindowArea Area, WindowState State)? Stored
    {
        get
        {
            var numbers = new List<int>();
            foreach (var text in Preferences.Plain.GetText(Key).Split(' '))
            {
                if (int.TryParse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var number))
                    numbers.Add(number);
            }

            return numbers is [var x, var y, >= Least and var width, >= Least and var height, >= 0 and <= (int)WindowState.FullScreen and var state, .. var more]
                ? (new(x, y, width, height, more is [>= 0 and var rim, ..] ? rim : 0, more is [_, > 0 and var percent] ? percent / 100f : 1), (WindowState)state)
                : null;
        }
    }

    /// <param name="state">How the window looks now; the area is the one that it has when it is made smaller again.</param>
    public void Store(WindowState state) => Preferences.Plain.SetText(
        Key, string.Create(CultureInfo.InvariantCulture, $"{X} {Y} {Width} {Height} {(int)state} {Rim} {MathF.Round(Density * 100)}"));

    /// <summary>What the next start should find: a window that only its display has made smaller is as large again where there is room.</summary>
    /// <param name="opened">How it looked before the player could change it.</param>
    /// <param name="chosen">How he had left the one before.</param>
    public WindowArea ToKeep(WindowArea opened, WindowArea chosen) =>
        (Width, Height) == (opened.Width, opened.Height) && opened.Width / opened.Density < (chosen.Width - 1) / chosen.Density ? chosen with { X = X, Y = Y } : this;

    /// <summary>As large as it was for the eye, unless the display has less room; whole, and of the same shape.</summary>
    /// <param name="left">Of the room that the display has for windows.</param>
    public WindowArea FitInto(int left, int top, int width, int height, float density)
    {
        var scale = density / Density;
        var rim = (int)MathF.Round(Rim * scale);
        scale = MathF.Min(scale, MathF.Min((float)width / Width, (float)(height - rim) / Height));
        var (ownWidth, ownHeight) = (Math.Min((int)MathF.Round(Width * scale), width), Math.Min((int)MathF.Round(Height * scale), height - rim));
        return new(Math.Clamp(X, left, left + width - ownWidth), Math.Clamp(Y, top + rim, top + height - ownHeight), ownWidth, ownHeight, rim, density);
    }
}
