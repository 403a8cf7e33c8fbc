namespace DODezade.Enums;

/// <summary>The units that every tribe has under the same number.</summary>
public enum UnitType
{
    None = 0,
    Ram = 7,
    Catapult = 8,
    Senator = 9,
    Settler = 10,
    Hero = 11,
}
