namespace Velmora.LocalWorld.Simulation;

/// <summary>What a player has done so far, as rankings and quests count it.</summary>
public sealed class Deeds
{
    /// <summary>The upkeep of all enemies killed when attacking.</summary>
    public int Attack { get; set; }

    public int Defence { get; set; }

    /// <summary>The upkeep of his own dead.</summary>
    public int LostAttacking { get; set; }

    public int LostDefending { get; set; }
    public int Robbed { get; set; }
    public int RobbedFrom { get; set; }
    public int Hunted { get; set; }
    public int TradedIn { get; set; }
    public int TradedOut { get; set; }
    public int Trained { get; set; }
    public int Adventures { get; set; }
    public int Celebrations { get; set; }
    public int Trades { get; set; }
    public int CultureOfFeasts { get; set; }
    public int CultureOfItems { get; set; }
    public double CultureOfAllies { get; set; }

    public Deeds Copy() => (Deeds)MemberwiseClone();
}
