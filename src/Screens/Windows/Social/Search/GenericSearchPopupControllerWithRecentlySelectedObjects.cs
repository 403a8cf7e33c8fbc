/*
 * Keeps the ids of chosen objects in the preferences and offers those objects again when the popup
 * is next set up. Setup starts LoadRecent, which fetches every stored id through GetPromise and
 * shows the list once all have been answered. Confirming a choice moves it to the front of both
 * the shown and the stored list.
 */
using DODezade.Utilities;
using RADadedudev.GraphQL;
using Velmora.Game.Backend;

namespace DODezade.UIComponents.Popups.Search;

/// <summary>Also offers what was chosen lately in this game world.</summary>
public abstract class GenericSearchPopupControllerWithRecentlySelectedObjects<T> : GenericSearchPopupController<T> where T : ServerObject
{
    private const string RecentPrefix = "Recent";

    private readonly LastOnly questions = new();

    [ObservableValue] public ObservableList<T> recentlySelectedObjects { get; private set => Set(ref field, value); } = [];

    /// <summary>How many are remembered; 0 for all.</summary>
    [Stored] public int showRecentAmount { get; set; } = 5;

    private string Key => RecentPrefix + searchType + StageServiceProvider.Get<IAuthorizationService>().CurrentServerUuid;

    public override void Setup(
        Action<T>? whenChosen, string searchTypeSuffix = "", bool hideAfterwards = true, Predicate<T>? filter = null, string? additionalEmptyResultInfo = null)
    {
        // Must come first: it sets the Filter that the recent objects are tested with.
        base.Setup(whenChosen, searchTypeSuffix, hideAfterwards, filter, additionalEmptyResultInfo);
        LoadRecent();
    }

    protected abstract Promise<T> GetPromise(int id);

    protected abstract int Id(T thing);

    protected override void DoConfirmSelection(bool hide)
    {
        // Held here because the callback run by the base may set the popup up again, which clears
        // selectedObject. Below, with 4, 7, 9 stored and 7 chosen, Prepend gives 7, 4, 7, 9 and
        // Distinct leaves 7, 4, 9 before the cut.
        var chosen = selectedObject!;
        base.DoConfirmSelection(hide);
        recentlySelectedObjects.Remove(chosen);
        recentlySelectedObjects.Insert(0, chosen);
        // The others may still be on their way.
        PrefStoreHelper.SetInts(Key, [.. PrefStoreHelper.GetInts(Key).Prepend(Id(chosen)).Distinct().Take(showRecentAmount > 0 ? showRecentAmount : int.MaxValue)]);
    }

    private void LoadRecent()
    {
        recentlySelectedObjects = [];
        var ids = PrefStoreHelper.GetInts(Key);
        // The full number is set before the first request, so an answer that comes at once can't
        // end the count early.
        var (question, missing) = (questions.Begin(), ids.Length);
        var found = new Dictionary<int, T>();
        foreach (var id in ids)
        {
            Find(id).Done();
        }

        async Promise Find(int id)
        {
            try
            {
                found[id] = await GetPromise(id);
            }
            catch (Exception failure)
            {
                // What is gone isn't offered any more, and makes room for others.
                if (failure is GraphQLException { IsAnswer: true })
                    PrefStoreHelper.SetInts(Key, [.. PrefStoreHelper.GetInts(Key).Where(stored => stored != id)]);
            }

            // Reached after a failure too; otherwise one failed id would keep the whole list from
            // showing.
            Count();
        }

        // Builds the list in the stored order, not that of the answers, and only if no later Setup
        // has begun another load.
        void Count()
        {
            if (--missing == 0 && question.IsLast)
                recentlySelectedObjects = [.. ids.Distinct().Where(found.ContainsKey).Select(id => found[id]).Where(thing => Filter?.Invoke(thing) != false)];
        }
    }
}
