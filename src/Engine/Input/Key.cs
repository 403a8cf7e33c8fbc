namespace Velmora.Engine;

/// <summary>The keys that mean something besides the letters they type.</summary>
public enum Key
{
    None,
    Tab,
    Enter,
    KeypadEnter,
    Escape,
    Backspace,
    Delete,
    Insert,
    Left,
    Right,
    Up,
    Down,
    Home,
    End,
    PageUp,
    PageDown,
    Space,
    A,
    C,
    V,
    X,
    Y,
    Z,
    D1,
    D2,
    D3,
    F5,
    F12,
}

[Flags]
public enum Modifiers
{
    None = 0,
    Shift = 1,
    Control = 2,
    Alt = 4,
}

/// <summary>A key that went down, or repeats while it is held, or a text that was typed or is being composed.</summary>
public sealed record KeyEvent(Key Key, Modifiers Modifiers = Modifiers.None, bool IsRepeat = false, string? Text = null, bool IsComposing = false)
{
    public bool Shift => (Modifiers & Modifiers.Shift) != 0;

    /// <summary>Not with Alt: together they type a letter on many keyboards, such as the Polish ą with A.</summary>
    public bool Control => (Modifiers & (Modifiers.Control | Modifiers.Alt)) == Modifiers.Control;

    /// <summary>Somebody has dealt with it; nobody further up gets it.</summary>
    public bool Used { get; set; }
}
