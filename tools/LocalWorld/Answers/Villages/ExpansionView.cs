using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Answers;

/// <summary>Which levels of the residence, palace or command centre open a place for one more village, and who took them.</summary>
internal sealed class ExpansionView(Viewer viewer, Village village)
{
    public IEnumerable<ExpansionSlotView> slots =>
        viewer.World.State.Villages.Where(other => other.FoundedFrom == village.Id && other.PlayerId == village.PlayerId).Select(daughter => new ExpansionSlotView(viewer, daughter));

    public IEnumerable<int> levels => village.ExpansionLevels;
}

internal sealed class ExpansionSlotView(Viewer viewer, Village daughter)
{
    public VillageView village => new(viewer, daughter);
    public long date => daughter.FoundedAt;
}
