/*
 * Numbers the places of a village, without a gap from 1 to 44, so that other code can name the one
 * it means. Some constants carry the name of a building, the others just their number. The list at
 * the end adds the further places that a wonder covers.
 */
namespace DODezade.Utilities;

/// <summary>The places of a village: 1 to 18 are its fields, the others its buildings.</summary>
public static class VillageSlotIds
{
    public const int Slot1 = 1;
    public const int Slot2 = 2;
    public const int Slot3 = 3;
    public const int Slot4 = 4;
    public const int Slot5 = 5;
    public const int Slot6 = 6;
    public const int Slot7 = 7;
    public const int Slot8 = 8;
    public const int Slot9 = 9;
    public const int Slot10 = 10;
    public const int Slot11 = 11;
    public const int Slot12 = 12;
    public const int Slot13 = 13;
    public const int Slot14 = 14;
    public const int Slot15 = 15;
    public const int Slot16 = 16;
    public const int Slot17 = 17;
    public const int Slot18 = 18;
    public const int Slot19 = 19;
    public const int Slot20 = 20;
    public const int Slot21 = 21;
    public const int Slot22 = 22;
    public const int Slot23 = 23;
    public const int Slot24 = 24;
    public const int Slot25 = 25;
    /// <summary>
    /// A named place takes its number out of the row, so there is no Slot26.
    /// </summary>
    public const int MainBuilding = 26;
    public const int Slot27 = 27;
    public const int Slot28 = 28;
    public const int Slot29 = 29;
    public const int Slot30 = 30;
    public const int Slot31 = 31;
    public const int Slot32 = 32;
    public const int Slot33 = 33;
    public const int Slot34 = 34;
    /// <summary>
    /// This place isn't in WonderOfWorldOccupiedSlots. Whoever asks for all the ground of a wonder
    /// has to take both together: 21, 29, 31, 32 and 35.
    /// </summary>
    public const int WonderOfTheWorld = 35;
    public const int Slot36 = 36;
    public const int Slot37 = 37;
    public const int Slot38 = 38;
    public const int RallyPoint = 39;
    public const int CityWall = 40;
    public const int Slot41 = 41;
    public const int Slot42 = 42;
    public const int Slot43 = 43;
    public const int Harbour = 44;

    /// <summary>A wonder of the world stands on these too.</summary>
    public static IReadOnlyList<int> WonderOfWorldOccupiedSlots { get; } = [Slot21, Slot29, Slot31, Slot32];
}
