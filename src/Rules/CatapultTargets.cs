namespace Velmora.Rules;

/// <summary>Which buildings catapults can aim at.</summary>
public static class CatapultTargets
{
    private const int Romans = 1;
    private const int Germans = 2;
    private const int Egyptians = 6;
    private const int Huns = 7;

    public static bool CanBeHit(int building, int tribe, bool isOasis, bool isCapital, bool hasWonder) => !isOasis && building switch
    {
        // Crannies, walls, the stonemason and traps stand whatever falls on them; nothing has number 12.
        12 or 23 or (>= 31 and <= 34) or 36 or 42 or 43 => false,
        29 or 30 => !isCapital,
        35 => tribe == Germans && isCapital,
        >= 38 and <= 40 => hasWonder,
        41 => tribe == Romans,
        44 => tribe == Huns,
        45 => tribe == Egyptians,
        _ => true,
    };
}
