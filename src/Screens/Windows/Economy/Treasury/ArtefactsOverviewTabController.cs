/*
 * Shows the world's artefacts in three lists, nearby, small and large, each grouped by type and
 * with distances from the current village. Small and large come from Fetch, the nearby ones from
 * CurrentVillageChanged, and ChangeSubTab picks which list the page sees. Answers arrive in any
 * order, so each one leads to ChangeSubTab again. While the tab is enabled, all of it is asked for
 * again every 60 seconds.
 */
using DODezade.UIComponents.Windows;
using DODezade.Utilities;
using Velmora.Screens.Windows;

namespace DODezade.Scripts.UIComponents.Windows.Treasury;

/// <summary>Where the artefacts of the world are, and how far from here.</summary>
public class ArtefactsOverviewTabController : DetailWindowTabController
{
    private const double SecondsUntilOld = 60;

    /// <summary>
    /// Null until the first village arrives; until then Measure leaves distances alone.
    /// </summary>
    private OwnVillage? currentVillage;
    private ObservableDictionary<Artefact.Type, ObservableList<Artefact>>? nearbyArtefacts;
    private ObservableDictionary<Artefact.Type, ObservableList<Artefact>>? smallArtefacts;
    private ObservableDictionary<Artefact.Type, ObservableList<Artefact>>? largeArtefacts;

    public enum ArtefactSubTab
    {
        Nearby,
        Small,
        Large,
    }

    /// <summary>
    /// The page binds to subTab, which is derived from this, so its observers have to be told too.
    /// </summary>
    [ObservableValue] public ArtefactSubTab currentArtefactSubTab { get; private set { if (Set(ref field, value)) NotifyObservers(nameof(subTab)); } }

    /// <summary>The same as a number, for the choice on the page.</summary>
    [ObservableValue]
    public int subTab
    {
        get => (int)currentArtefactSubTab;
        set => ChangeSubTab((ArtefactSubTab)value);
    }

    /// <summary>None until it has been answered.</summary>
    [ObservableValue] public ObservableDictionary<Artefact.Type, ObservableList<Artefact>>? currentArtefactList { get; private set => Set(ref field, value); }

    [UICallable]
    public void ShowDetails(Artefact artefact) => Opener.ShowArtefactPopup(DetailWindows.ArtefactDetailsPopup, artefact);

    public override void OnOpen(int tabNumber)
    {
        Fetch();
        // Fetch doesn't wait for the village: artefacts grouped before it is known get their
        // distance in CurrentVillageChanged, later ones in Group.
        StageServiceProvider.Get<IVillageChangeService>().CallWithNewVillageData(CurrentVillageChanged);
    }

    private void Fetch()
    {
        Artefact.PromiseCollectionGetBySmallArtefacts().Then(found => smallArtefacts = Show(Group(found, static artefact => artefact.iconType))).Done();
        Artefact.PromiseCollectionGetByLargeArtefacts().Then(found => largeArtefacts = Show(Group(found, static artefact => artefact.iconType))).Done();
    }

    [UICallable]
    public void ChangeSubTab(ArtefactSubTab next)
    {
        currentArtefactSubTab = next;
        // A list that hasn't arrived is null, and the page then shows none. A number outside the
        // three tabs keeps the present list.
        currentArtefactList = next switch
        {
            ArtefactSubTab.Nearby => nearbyArtefacts,
            ArtefactSubTab.Small => smallArtefacts,
            ArtefactSubTab.Large => largeArtefacts,
            _ => currentArtefactList,
        };
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        RepeatedCallHelper.RepeatedCallingUnique(LookAgain, SecondsUntilOld, Node);
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        // Has to name the same method as in OnEnabled, or the calls would go on after the tab is
        // gone.
        RepeatedCallHelper.StopRepeatedCalling(LookAgain);
    }

    /// <summary>They change hands, and one of a fool has another power each day.</summary>
    private void LookAgain()
    {
        Fetch();
        // The timer starts with OnEnabled and may fire before a village is known. Passing the same
        // village again measures anew and asks for its nearby artefacts.
        if (currentVillage is not null)
            CurrentVillageChanged(currentVillage);
    }

    private void CurrentVillageChanged(OwnVillage village)
    {
        currentVillage = village;
        // The small and large lists don't depend on the village, so it is enough to measure them
        // again; either may still be null and then counts as empty.
        foreach (var artefact in new[] { smallArtefacts, largeArtefacts }.SelectMany(static groups => groups?.Values.SelectMany(static group => group) ?? []))
            Measure(artefact);
        Artefact.PromiseCollectionGetFromOwnVillageNearbyArtefacts(village.id).Then(found =>
        {
            // An answer that was lost comes again, and by then the player may be in another village.
            if (!ReferenceEquals(currentVillage, village))
                return;
            // What is near forms one group whatever its type, so each artefact gets the same key.
            nearbyArtefacts = Group(found, static _ => Artefact.Type.Other);
            ChangeSubTab(currentArtefactSubTab);
        }).Done();
    }

    // What has just arrived may be what the player looks at.
    private ObservableDictionary<Artefact.Type, ObservableList<Artefact>> Show(ObservableDictionary<Artefact.Type, ObservableList<Artefact>> groups)
    {
        // Show runs before its caller has assigned the field: in smallArtefacts = Show(...) the
        // old list is still there. Waiting a frame lets ChangeSubTab read the new one.
        GameHelper.PleaseCallNextFrame(ShowAgain);
        return groups;
    }

    private void ShowAgain() => ChangeSubTab(currentArtefactSubTab);

    private ObservableDictionary<Artefact.Type, ObservableList<Artefact>> Group(IEnumerable<Artefact> artefacts, Func<Artefact, Artefact.Type> kindOf)
    {
        ObservableDictionary<Artefact.Type, ObservableList<Artefact>> groups = [];
        // Distinct keeps an artefact that the answer names twice from getting two rows. Types
        // without an artefact get no entry at all.
        foreach (var kind in artefacts.Distinct().GroupBy(kindOf))
        {
            groups.Add(kind.Key, []);
            foreach (var artefact in kind)
            {
                // Measured before it is added, so a row appears with its distance if the village
                // is known.
                Measure(artefact);
                groups[kind.Key].Add(artefact);
            }
        }

        return groups;
    }

    private void Measure(Artefact artefact)
    {
        // Without a village at either end the distance stays as it was.
        if (currentVillage is { } from && artefact.village is { } place)
            artefact.distance = MapIdUtility.GetDistance((from.x, from.y), (place.x, place.y), BootstrapData.Get());
    }

    [WindowSample(DetailWindows.Treasury)]
    private static void ShowSample() => BuildingWindowSamples.Open(Building.TypeId.Treasury);
}
