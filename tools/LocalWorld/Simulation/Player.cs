namespace Velmora.LocalWorld.Simulation;

/// <summary>Somebody who owns villages here: the one who plays, or a neighbour.</summary>
public sealed class Player
{
    public int Id { get; set; }
    public string Name { get; set; } = "";
    public int Tribe { get; set; }
    public int? AllianceId { get; set; }
    public int CurrentVillageId { get; set; }

    /// <summary>The village that he lost while he was in it, until he knows where he is now.</summary>
    public string? LostVillage { get; set; }

    public int Gold { get; set; }
    public int Silver { get; set; }

    /// <summary>Culture points in all, as they were at <see cref="CultureAt"/>.</summary>
    public double Culture { get; set; }

    public long CultureAt { get; set; }
    public long ProtectedUntil { get; set; }
    public long PlusUntil { get; set; }

    /// <summary>Until then the news also show one notice of each kind.</summary>
    public long NoticeSamplesUntil { get; set; }

    /// <summary>Until when gold makes wood, clay, iron and crop grow faster.</summary>
    public long[] BonusUntil { get; set; } = new long[4];

    public bool GoldClub { get; set; }
    public int HeroExperience { get; set; }
    public HeroState Hero { get; set; } = new();
    public Deeds Deeds { get; set; } = new();
    public List<AdventureSpot> Adventures { get; set; } = [];

    /// <summary>The number of the last adventure that there was news of.</summary>
    public int LastAdventure { get; set; }

    /// <summary>Troops slip away from the capital before a battle.</summary>
    public bool Evades { get; set; }

    /// <summary>Until when a brewery's festival gives attackers courage, and how much in per cent.</summary>
    public long FestivalUntil { get; set; }

    public double FestivalBonus { get; set; }

    /// <summary>How things stood when the week began.</summary>
    public Deeds DeedsBefore { get; set; } = new();

    public int PeopleBefore { get; set; }
    public List<Medal> Medals { get; set; } = [];
    public PlayerProfile Profile { get; set; } = new();
    public List<RaidList> RaidLists { get; set; } = [];
    public List<SilverRecord> SilverRecords { get; set; } = [];
    public List<LetterTemplate> Templates { get; set; } = [];
    public QuestDay Today { get; set; } = new();

    /// <summary>Steps of tasks whose reward is taken.</summary>
    public HashSet<string> Collected { get; set; } = [];

    /// <summary>What the pretended store has given for gold that was bought there.</summary>
    public HashSet<string> Receipts { get; set; } = [];

    /// <summary>What is bought again by itself when it ends.</summary>
    public List<string> Prolongs { get; set; } = [];

    /// <summary>What ended until this moment has been bought again, if it should be.</summary>
    public long RenewedUntil { get; set; }

    public List<int> ReadNotifications { get; set; } = [];
    public int Accusations { get; set; }

    /// <summary>Resources given to the alliance, and gold spent on merging, on the last day of each.</summary>
    public int GiftsToday { get; set; }

    public int GiftsDay { get; set; }
    public int MergeGold { get; set; }
    public int MergeDay { get; set; }
}
