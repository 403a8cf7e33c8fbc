namespace Velmora.Engine;

/// <summary>Can have the keyboard's focus: a press on it or the Tab key gives it.</summary>
public interface IFocusable
{
    bool CanFocus { get; }

    /// <summary>The Tab key leads there, too; not to what only does the same as the field beside it.</summary>
    bool IsStop => true;

    void OnFocus();

    void OnBlur();
}

/// <summary>Gets keys and typed texts while it or something below it has the focus, upwards until one is used.</summary>
public interface IKeys
{
    void OnKey(KeyEvent key);
}

/// <summary>Also gets what begins a number, a digit or a minus, where nobody with the focus wants it.</summary>
public interface IDigits : IKeys
{
    /// <summary>Of several in a window only one does.</summary>
    bool IsFirst { get; }
}

/// <summary>The main action of a window: Enter, where nobody with the focus wants it. The topmost one gets it.</summary>
public interface ISubmit
{
    void OnSubmit();
}

/// <summary>The tabs of a window: the arrows to both sides, where nobody with the focus wants them. The topmost ones get them.</summary>
public interface ISideKeys
{
    void OnSideKey(KeyEvent key);
}

/// <summary>The rows of a window's list: the arrows up and down, where nobody with the focus wants them. What the topmost list doesn't use scrolls the page.</summary>
public interface IRowKeys
{
    void OnRowKey(KeyEvent key);
}

/// <summary>Escape closes the topmost of these.</summary>
public interface ICancel
{
    void OnCancel();
}
