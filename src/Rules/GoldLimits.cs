namespace Velmora.Rules;

/// <summary>How much more Plus, the gold club and other things that gold buys allow.</summary>
public static class GoldLimits
{
    /// <summary>Orders that a smithy, a town hall or the builders accept at the same time.</summary>
    public static int MostOrders(bool hasPlus) => hasPlus ? 2 : 1;

    /// <summary>How often merchants go for one order.</summary>
    public static int MostRuns(bool hasPlus, bool isInClub) => isInClub ? 3 : hasPlus ? 2 : 1;

    /// <summary>How many waves leave together.</summary>
    public static int MostWaves(bool hasWaveBuilder) => hasWaveBuilder ? 12 : 4;

    /// <summary>How long something lasts that is bought for some days.</summary>
    public static int Days(int speed) => speed > 1 ? 3 : 7;
}
