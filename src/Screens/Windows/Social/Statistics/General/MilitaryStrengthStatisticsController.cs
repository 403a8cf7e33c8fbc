/*
 * Compares the player's strongest village, by offence or by defence, with the others of the world
 * and draws the result as a pie. Setup starts two paths: one follows the current village, the
 * other fetches a record for each own village. Both store their results in fields and meet in
 * SetupPieChart, which does nothing until there is at least one record in the list and one for the
 * current village. ChangeView only redraws from the stored records, without a new request.
 */
using SkiaSharp;
using Velmora.Game.Backend;
using Velmora.Screens.Kit;

namespace DODezade.UIComponents.Windows.Statistics;

/// <summary>How strong the player's strongest village is among those of all others.</summary>
public sealed class MilitaryStrengthStatisticsController : BaseStatisticsController
{
    private static readonly SKColor[] Materials = [new(0xFFB84A24), new(0xFF2B70A8)];

    /// <summary>
    /// A new fetch replaces this list instead of clearing it, so the list itself tells which run it
    /// belongs to.
    /// </summary>
    private List<MilitaryRank> allMilitaryRanks = [];
    private MilitaryRank? militaryRankCurrentVillage;

    public enum MilitaryStrengthView
    {
        Offensive = 0,
        Defensive = 1,
    }

    [ObservableValue]
    public MilitaryStrengthView activeView
    {
        get;
        private set
        {
            if (Set(ref field, value))
                NotifyObservers(nameof(chosenView));
        }
    }

    [ObservableValue] public int chosenView { get => (int)activeView; set => ChangeView((MilitaryStrengthView)value); }

    [ObservableValue] public int rank { get; private set => Set(ref field, value); }

    [ObservableValue] public int rankAlliance { get; private set => Set(ref field, value); }

    /// <summary>Of the village that the player looks at.</summary>
    [ObservableValue] public int strength { get; private set => Set(ref field, value); }

    /// <summary>That village.</summary>
    [ObservableValue] public string here { get; private set => Set(ref field, value); } = "";

    /// <summary>How many villages, or players, there are.</summary>
    [ObservableValue] public int compared { get; private set => Set(ref field, value); }

    /// <summary>The defence of all villages together.</summary>
    [ObservableValue] public int strengthSum { get; private set => Set(ref field, value); }

    /// <summary>
    /// Null when the strongest village has no world rank, whereas betterPercentage is then 0.
    /// </summary>
    [ObservableValue] public int? betterValue { get; private set => Set(ref field, value); }

    [ObservableValue] public int? worseValue { get; private set => Set(ref field, value); }

    [ObservableValue] public float betterPercentage { get; private set => Set(ref field, value); }

    [ObservableValue] public float worsePercentage { get; private set => Set(ref field, value); }

    /// <summary>The strongest village.</summary>
    [ObservableValue] public int? villageId { get; private set { if (Set(ref field, value)) NotifyObservers(nameof(villageName)); } }

    /// <summary>
    /// The name is looked up by id without a fetch, and observers hear of it only when villageId
    /// changes.
    /// </summary>
    [ObservableValue] public string villageName => villageId is { } id ? OwnVillage.GetNoFetch(id).nameDecoded : "";

    [ObservableValue] public ObservableList<PieSlice>? slices { get; private set => Set(ref field, value); }

    [UICallable]
    public void ChangeView(MilitaryStrengthView view)
    {
        activeView = view;
        SetupPieChart();
    }

    public override void Setup()
    {
        StageServiceProvider.Get<IVillageChangeService>().CallWithNewVillageData(CurrentVillageChanged);
        FetchAllVillages().Done();
    }

    /// <summary>
    /// Here a record at hand may be used, while FetchAllVillages leaves forceFetch at its default.
    /// </summary>
    public void CurrentVillageChanged(OwnVillage village) =>
        MilitaryRank.PromiseGetFromOwnVillageMilitaryStatistic(village.id, forceFetch: false).Then(record =>
        {
            // An answer that was lost comes again, and by then the player may be in another village.
            if (village.id != OwnPlayer.Get().currentVillageId)
                return;
            militaryRankCurrentVillage = record;
            SetupPieChart();
        }).Catch(Forgiven.Failure);

    public void SetupPieChart()
    {
        if (allMilitaryRanks.Count == 0 || militaryRankCurrentVillage is not { } current)
            return;
        var isAttack = activeView == MilitaryStrengthView.Offensive;
        // The list isn't empty at this point, so there is a strongest record; of equals the first
        // one added wins.
        var strongest = allMilitaryRanks.MaxBy(record => isAttack ? record.offenceStrength : record.defenceStrength)!;
        var ranks = isAttack ? strongest.offenceRank : strongest.defenceRank;
        // The strength belongs to the current village, but the ranks, villageId and compared below
        // come from the strongest one. The two may be different villages.
        strength = isAttack ? current.offenceStrength : current.defenceStrength;
        // In the offensive view strengthSum keeps its last value.
        if (!isAttack)
            strengthSum = allMilitaryRanks.Sum(static record => record.defenceStrength);
        (villageId, rank, rankAlliance) = (strongest.villageId, StatisticShares.PlaceOrNone(ranks?.world), StatisticShares.PlaceOrNone(ranks?.alliance));
        (here, compared) = (OwnVillage.GetCurrent()?.nameDecoded ?? "", isAttack ? strongest.villagesAmount : strongest.playersAmount);
        // A missing rank makes this and worseValue null, and the line after next turns both into 0
        // for the pie.
        betterValue = ranks?.world - 1;
        worseValue = compared - ranks?.world;
        var (better, worse) = (betterValue ?? 0, worseValue ?? 0);
        // Rank 5 among 21 gives 4 better and 16 worse, so 20 and 80 percent of 20; the village
        // itself is not counted. If both are 0, the shares are 0 too.
        int[] shares = [StatisticShares.CalculatePercentage(better, better + worse), StatisticShares.CalculatePercentage(worse, better + worse)];
        (betterPercentage, worsePercentage) = (shares[0], shares[1]);
        slices = StatisticShares.Slices(shares, [0, 1], Materials, ("statistics_stronger", better, ""), ("statistics_weaker", worse, ""));
    }

    private async Promise FetchAllVillages()
    {
        // The local variable and the field hold the same new list. If Setup runs again, the field
        // moves on to another list, while late answers of this run still go into the old one.
        var records = allMilitaryRanks = [];
        var villages = await OwnVillage.PromiseCollectionGetFromOwnPlayerVillages(OwnVillage.Query.Name, forceFetch: false);
        // All the Fetch calls count this down together: with three villages it goes from 3 to 0,
        // and the last to finish draws the pie, whatever the order of the answers. With no
        // villages nothing is drawn.
        var open = villages.Count;
        // The ids are copied first, so the loop doesn't depend on the collection staying unchanged
        // while the fetches start.
        foreach (var id in villages.Select(static village => village.id).ToList())
            Fetch(id).Done();

        async Promise Fetch(int id)
        {
            try
            {
                var record = await MilitaryRank.PromiseGetFromOwnVillageMilitaryStatistic(id);
                // SetupPieChart publishes the villageId of the strongest record, so the id has to
                // be on it before it joins the list.
                record.villageId = id;
                records.Add(record);
                // Compared when the answer arrives, so a change of village during the fetch is
                // taken into account.
                if (id == OwnPlayer.Get().currentVillageId)
                    militaryRankCurrentVillage = record;
            }
            finally
            {
                // One that can't be had must not keep the others from being shown.
                if (--open == 0 && ReferenceEquals(records, allMilitaryRanks))
                    SetupPieChart();
            }
        }
    }
}
