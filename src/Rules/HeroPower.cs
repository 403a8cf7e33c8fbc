namespace Velmora.Rules;

/// <summary>What a hero's points are worth in a battle.</summary>
public static class HeroPower
{
    /// <summary>Fighting strength without any point.</summary>
    public const int Bare = 100;

    /// <summary>What a point adds to the attack or the defence of his army, in per cent.</summary>
    public const double BonusOfPoint = 0.2;

    /// <summary>What a point adds to fighting strength.</summary>
    public static int OfPoint(int tribe) => tribe == Tribes.Romans ? 100 : 80;
}
