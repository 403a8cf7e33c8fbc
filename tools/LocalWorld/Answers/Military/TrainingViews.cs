/*
 * Turns the village's training batches, studies, wounded and traps into the read-only shapes that
 * the answers give out. TrainingBatchView.Of is the shared way to batches: it filters them, sorts
 * them by start and wraps each one, and HospitalView uses it for healing. The academy and the
 * smithy both read the village's studies and split them by IsResearch.
 */
using System.Globalization;
using Velmora.LocalWorld.Data;
using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Answers;

internal sealed class TrainingBatchView(GameWorld world, Village village, TrainingBatch batch)
{
    /// <summary>
    /// The slot must still hold a building while the batch exists, since the null check is waived
    /// here.
    /// </summary>
    public BuildingView building => new(village, village.OnSlot(batch.Slot)!);
    public UnitView unit => new(Catalogue.Unit(village.Tribe, batch.Unit), world.Speed);
    public int unitsLeft => batch.Left;
    /// <summary>
    /// Rounds up to whole units of time, so 12.3 becomes 13.
    /// </summary>
    public int timePerUnit => (int)Math.Ceiling(batch.SecondsEach);
    public long nextUnitReadyAt => batch.NextAt;
    public long lastUnitReadyAt => batch.EndsAt;

    public static IEnumerable<TrainingBatchView> Of(GameWorld world, Village village, Func<TrainingBatch, bool> which) =>
        village.Batches.Where(which).OrderBy(batch => batch.StartsAt).Select(batch => new TrainingBatchView(world, village, batch));
}

internal sealed class AcademyView(Village village)
{
    /// <summary>
    /// Takes the first research found, or null when there is none; smithy studies are passed over.
    /// </summary>
    public UnitInDevelopmentView? unitInDevelopment =>
        village.Studies.Find(study => study.IsResearch) is { } study ? new UnitInDevelopmentView(study) : null;
}

internal sealed class SmithyView(Village village)
{
    public IEnumerable<UnitInDevelopmentView> unitsUnderResearch =>
        village.Studies.Where(study => !study.IsResearch).OrderBy(study => study.EndsAt).Select(study => new UnitInDevelopmentView(study));
}

internal sealed class UnitInDevelopmentView(Study study)
{
    public int eventId => study.Id;
    public string unitId => "t" + study.Unit.ToString(CultureInfo.InvariantCulture);
    public long finishedAt => study.EndsAt;
}

internal sealed class HospitalView(GameWorld world, Village village)
{
    /// <summary>
    /// Pads the wounded with four zeros for the unit places behind them.
    /// </summary>
    public UnitsAmountView woundedTroops => new([.. village.Wounded, 0, 0, 0, 0]);
    public IEnumerable<TrainingBatchView> healingTroops => TrainingBatchView.Of(world, village, batch => batch.IsHealing);
}

internal sealed class TrapperView(Village village)
{
    /// <summary>
    /// Copied and sorted once, so that the list and the next trap's time agree.
    /// </summary>
    private readonly List<TrainingBatch> batches = [.. village.Batches.Where(batch => batch.Unit == UnitType.Trap).OrderBy(batch => batch.StartsAt)];

    public int total => village.Traps;
    public int occupied => village.Captives;
    public IEnumerable<TrapInProductionEntryView> inProduction => batches.Select(batch => new TrapInProductionEntryView(batch));
    /// <summary>
    /// The batch that started first gives the time; without batches there is none.
    /// </summary>
    public long? nextTrapIsReadyAt => batches.Count > 0 ? batches[0].NextAt : null;
}

internal sealed class TrapInProductionEntryView(TrainingBatch batch)
{
    public int trapsAmount => batch.Left;
    public long finishedAt => batch.EndsAt;
}
