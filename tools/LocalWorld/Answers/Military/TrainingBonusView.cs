using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Answers;

/// <summary>The share of the usual time that a building needs for training.</summary>
internal sealed class TrainingBonusView(GameWorld world, Village village, int buildingId)
{
    public double value => village.OnSlot(BuildingView.SlotOf(buildingId)) is { Type: > 0 } building
        ? world.Training.Factor(village, building)
        : 1;
}
