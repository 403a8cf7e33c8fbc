using Velmora.LocalWorld.Data;
using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Answers;

/// <summary>The share of the usual time that a building needs for training.</summary>
internal sealed class TrainingBonusView(Village village, int buildingId)
{
    public double value => village.OnSlot(BuildingView.SlotOf(buildingId)) is { Type: > 0 } building
        ? Catalogue.Building(building.Type).Effect(building.Level) / 100
        : 1;
}
