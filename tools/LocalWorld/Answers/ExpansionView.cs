using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Answers;

/// <summary>Which levels of the residence, palace or command centre open a place for one more village.</summary>
internal sealed class ExpansionView(Village village)
{
    public IEnumerable<int> levels => village.ExpansionLevels;
}
