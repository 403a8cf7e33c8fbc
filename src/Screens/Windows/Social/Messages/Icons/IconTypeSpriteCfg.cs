namespace DODezade.UIComponents.Windows.Messages;

/// <summary>What the pictures for texts are sorted by.</summary>
public enum IconTypeSpriteCfg
{
    ResourceAndHero = 0,
    Teuton = 1,
    Roman = 2,
    Gauls = 3,
    Egyptians = 4,
    Huns = 5,
    Spartans = 6,
    Nature = 7,
}

public static class IconTypeSpriteCfgExtenstion
{
    /// <summary>The number of the tribe; 0 for none.</summary>
    public static int GetPlayerTribeType(this IconTypeSpriteCfg type) => type switch
    {
        IconTypeSpriteCfg.Roman => 1,
        IconTypeSpriteCfg.Teuton => 2,
        IconTypeSpriteCfg.Gauls => 3,
        IconTypeSpriteCfg.Nature => 4,
        IconTypeSpriteCfg.Egyptians => 6,
        IconTypeSpriteCfg.Huns => 7,
        IconTypeSpriteCfg.Spartans => 8,
        _ => 0,
    };
}
