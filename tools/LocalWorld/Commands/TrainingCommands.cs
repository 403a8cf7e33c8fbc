/*
 * Maps requests for training, healing, traps and research onto the world's Training and Studies.
 * Most handlers choose the village with VillageOf, but Train reads both village and slot out of
 * the building id in the path. Cancelling a study takes two steps, and each finds the study anew
 * through StudyOf.
 */
using System.Globalization;
using Velmora.LocalWorld.Answers;
using Velmora.LocalWorld.Data;
using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Commands;

/// <summary>Recruits, wounded, traps, research and better weapons.</summary>
internal static class TrainingCommands
{
    public static void AddTo(CommandTable table)
    {
        table.On("POST building/{id}/trainUnits", Train);
        table.On("POST hospital/heal", call => call.World.Training.Heal(VillageOf(call), call.Part("troops").Units(6)));
        table.On("POST trapper/build-traps", call => call.World.Training.BuildTraps(VillageOf(call), call.Int("amount")));
        table.On("POST units/research", call => call.World.Studies.Research(VillageOf(call), UnitOf(call)));
        table.On("POST units/improve", call => call.World.Studies.Improve(VillageOf(call), UnitOf(call)));
        table.InTwoSteps("units/cancel-research", OfferCancelling, call =>
        {
            var (village, study) = StudyOf(call);
            call.World.Studies.Cancel(village, study);
        });
    }

    private static object Train(Call call)
    {
        var village = call.Own(BuildingView.VillageOf(call.Number(0)));
        var building = village.OnSlot(BuildingView.SlotOf(call.Number(0))) ?? throw new RefusedException("You have no such building.");
        var amounts = call.Part("units").Units(10);
        call.World.Training.Train(village, building, amounts);
        // Array positions become unit keys counted from one, so index 0 is answered as "t1".
        return new { data = new { trainedUnits = amounts.Select((amount, i) => (i, amount)).ToDictionary(entry => "t" + (entry.i + 1), entry => entry.amount) } };
    }

    private static object OfferCancelling(Call call)
    {
        var (village, study) = StudyOf(call);
        var back = Studies.Refund(village, study);
        // For research the refund itself serves as the cost, so any clay back reads as 100
        // percent. For an upgrade, 45 clay back out of 60 gives 75.
        var cost = study.IsResearch ? back : Catalogue.Unit(village.Tribe, study.Unit).UpgradeCost(study.Level);
        return new { refund = new { percent = 100 * back.Clay / Math.Max(1, cost.Clay), resources = new { wood = back.Wood, clay = back.Clay, iron = back.Iron, crop = back.Crop } } };
    }

    /// <summary>
    /// The cast to a nullable tuple makes "nothing found" a real null. A plain tuple would default
    /// to a pair of nulls, and the refusal would never fire.
    /// </summary>
    private static (Village Village, Study Study) StudyOf(Call call) => call.World.VillagesOf(call.Player)
        .SelectMany(village => village.Studies.Select(study => (village, study)))
        .Where(found => found.study.Id == call.Int("id")).Select(found => ((Village, Study)?)found).FirstOrDefault()
        ?? throw new RefusedException("Nobody works on this any more.");

    private static Village VillageOf(Call call) => call.Int("villageId") is > 0 and var id ? call.Own(id) : call.Village;

    /// <summary>
    /// "t4" gives 4. Text that is not plain digits after the "t", signs and spaces included, gives
    /// 0.
    /// </summary>
    private static int UnitOf(Call call) =>
        int.TryParse(call.Text("unit").TrimStart('t'), NumberStyles.None, CultureInfo.InvariantCulture, out var unit) ? unit : 0;
}
