namespace Velmora.Rules;

/// <summary>What Plus and the gold club open besides what their pages sell.</summary>
public static class GoldFeatures
{
    /// <summary>How often merchants go for one order.</summary>
    public static int MostRuns(bool hasPlus, bool isInClub) => isInClub ? 3 : hasPlus ? 2 : 1;

    /// <summary>How many waves leave together.</summary>
    public static int MostWaves(bool hasWaveBuilder) => hasWaveBuilder ? 12 : 4;
}
