namespace DODezade.Enums;

/// <summary>The lists of the best of a week.</summary>
public enum TopStatisticsType
{
    Climber = 1,
    Attacker,
    Defender,
    Robber,
    Trader,
    Hero,
    Pve,
}

public static class TopStatisticsTypeExtension
{
    /// <summary>The title of the list; empty for one that has none.</summary>
    public static string GetTranslatedName(this TopStatisticsType type) => type switch
    {
        TopStatisticsType.Climber => Translate.DoTranslate("statistiken.aufsteiger_der_woche"),
        TopStatisticsType.Attacker => Translate.DoTranslate("statistiken.pvpOfTheWeek"),
        TopStatisticsType.Defender => Translate.DoTranslate("statistiken.verteidiger_der_woche"),
        TopStatisticsType.Robber => Translate.DoTranslate("statistiken.raeuber_der_woche"),
        TopStatisticsType.Pve => Translate.DoTranslate("statistiken.pveOfTheWeek"),
        _ => "",
    };
}
