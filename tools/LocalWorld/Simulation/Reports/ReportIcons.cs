/*
 * Gives the numbers of report pictures, either from a filter's name or from how an event went. The
 * methods for battles and scouting write their numbers out once more, so they and the table have
 * to be changed together.
 */
namespace Velmora.LocalWorld.Simulation.Reports;

/// <summary>The numbers of the pictures, as commands and reports use them.</summary>
internal static class ReportIcons
{
    public const int Reinforcement = 8;

    /// <summary>Lumber; clay, iron and crop follow.</summary>
    public const int Trade = 11;

    public const int Animals = 20;
    public const int Adventure = 21;
    public const int Founded = 22;
    public const int NotFounded = 23;
    public const int Greeting = 24;

    /// <summary>What filters call them, by their numbers.</summary>
    private static readonly Dictionary<string, int> ByName = new()
    {
        ["VILLAGE_FOUNDED"] = Founded,
        ["VILLAGE_NOT_FOUNDED"] = NotFounded,
        ["ATTACKER_WON_WITHOUT_LOSSES"] = 1,
        ["ATTACKER_WON_WITH_LOSSES"] = 2,
        ["ATTACKER_LOST"] = 3,
        ["DEFENDER_WON_WITHOUT_LOSSES"] = 4,
        ["DEFENDER_WON_WITH_LOSSES"] = 5,
        ["DEFENDER_LOST_WITH_LOSSES"] = 6,
        ["DEFENDER_LOST_WITHOUT_LOSSES"] = 7,
        ["REINFORCEMENT"] = Reinforcement,
        ["TRADER_DELIVERED_LUMBER"] = Trade,
        ["TRADER_DELIVERED_CLAY"] = Trade + 1,
        ["TRADER_DELIVERED_IRON"] = Trade + 2,
        ["TRADER_DELIVERED_CROP"] = Trade + 3,
        ["SPY_NO_SCOUTS_LOST"] = 15,
        ["SPY_SOME_SCOUTS_LOST"] = 16,
        ["SPY_ALL_SCOUTS_LOST"] = 17,
        ["SPY_ALL_SCOUTS_DEFEATED"] = 18,
        ["SPY_SOME_SCOUTS_DEFEATED"] = 19,
        ["ANIMALS_IN_CAGE"] = Animals,
        ["HERO_ADVENTURE"] = Adventure,
        ["GREETING"] = Greeting,
    };

    /// <summary>
    /// An unknown name gives 0, which no entry of the table uses.
    /// </summary>
    public static int Number(string name) => ByName.GetValueOrDefault(name);

    /// <summary>
    /// A lost attack is 3 whatever the losses; they matter just for a victory.
    /// </summary>
    public static int Attacker(bool won, bool lostAny) => !won ? 3 : lostAny ? 2 : 1;

    /// <summary>
    /// Here won is meant from the defender's side, so callers pass the attacker's result negated.
    /// </summary>
    public static int Defender(bool won, bool lostAny) => (won, lostAny) switch
    {
        (true, false) => 4,
        (true, true) => 5,
        (false, true) => 6,
        _ => 7,
    };

    /// <summary>
    /// Of 5 scouts sent, 0 caught gives 15, 2 give 16 and all 5 give 17.
    /// </summary>
    public static int Scouts(int sent, int caught) => caught == 0 ? 15 : caught < sent ? 16 : 17;

    /// <summary>
    /// Heralds asks for this after at least one scout was caught, so there is no number for none.
    /// </summary>
    public static int Catchers(int sent, int caught) => caught < sent ? 19 : 18;
}
