namespace DODezade.Enums;

/// <summary>What the player wants to do with a thing of his hero's.</summary>
public enum Purpose
{
    Use,

    /// <summary>To wear it, or to put it into the bag.</summary>
    Equip,

    /// <summary>To take it off.</summary>
    Move,

    /// <summary>To unload it into the stores.</summary>
    Transfer,
    Consume,
}
