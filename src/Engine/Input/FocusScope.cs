namespace Velmora.Engine;

/// <summary>A window or popup: while it is the topmost, Tab, Enter and Escape stay inside it.</summary>
public sealed class FocusScope : Component;
