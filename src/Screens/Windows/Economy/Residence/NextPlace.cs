using System.Globalization;
using Velmora.Rules;

namespace Velmora.Screens.Windows;

/// <summary>What makes room for one more village that is founded or taken from another.</summary>
internal static class NextPlace
{
    /// <summary>The seat that stands in a village, or the one that its tribe builds first.</summary>
    public static int SeatOf(OwnVillage village) => village.GetSeat()?.buildingTypeId
        ?? (BootstrapData.Get().GetBuilding(BuildingTypes.CommandCenter)?.validTribes?.Contains(village.tribeId) == true ? BuildingTypes.CommandCenter : BuildingTypes.Residence);

    /// <summary>Tells up to which level its seat has to grow, or that this won't help.</summary>
    public static string Say(OwnVillage village)
    {
        var (seat, level) = (SeatOf(village), village.GetSeat()?.level ?? 0);
        return Settling.Levels(seat).FirstOrDefault(needed => needed > level) is > 0 and var next
            ? Translate.DoTranslate("residence_nextPlace", new Dictionary<string, string?> { ["building"] = Write(seat), ["level"] = Write(next) })
            : Translate.DoTranslate("residence_noNextPlace");
    }

    private static string Write(int number) => number.ToString(CultureInfo.InvariantCulture);
}
