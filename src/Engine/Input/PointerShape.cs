namespace Velmora.Engine;

/// <summary>What the mouse pointer looks like.</summary>
public enum PointerShape
{
    Arrow,

    /// <summary>A click does something here.</summary>
    Hand,

    /// <summary>This can be pushed.</summary>
    Push,

    /// <summary>One can write here.</summary>
    Text,
}
