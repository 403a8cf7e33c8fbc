using Velmora.LocalWorld.Data;
using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Answers;

/// <summary>Which levels of the residence, palace or command centre open a place for one more village.</summary>
internal sealed class ExpansionView(Village village)
{
    private static readonly int[] Residence = [10, 20];
    private static readonly int[] Palace = [10, 15, 20];

    public IEnumerable<int> levels => village.LevelOf(BuildingIds.Palace) > 0 ? Palace : Residence;
}
