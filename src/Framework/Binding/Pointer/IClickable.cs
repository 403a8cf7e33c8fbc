namespace Velmora.Framework;

/// <summary>
/// A control that decides by itself when it was clicked. Bindings on its node listen to it, and lock it while what they
/// started is under way.
/// </summary>
public interface IClickable
{
    event Action? Clicked;

    /// <summary>It can be used at all.</summary>
    bool Interactable { get; set; }

    /// <summary>What the last click started is not done yet.</summary>
    bool IsBusy { get; set; }
}
