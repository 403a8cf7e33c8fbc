using RADadedudev;
using Velmora.Rules;

namespace DODezade.VillageView;

/// <summary>A building slot as the views of a village show it.</summary>
public class BuildingInfo : ObservableModel
{
    /// <summary>The number of the picture for a building of this tribe, type and level.</summary>
    public static int GetSpriteIndex(int tribeId, int buildingTypeId, int level) => BuildingPicture.Number(tribeId, buildingTypeId, level);
}
