/*
 * Lists the player's stored artefacts, if wanted just the active ones. Opening the tab fetches the
 * full list and observes it; each change there, or of the filter, runs Show, which copies the
 * matching entries into displayedArtefacts. The fetched list itself stays unfiltered, so switching
 * the filter needs no new request.
 */
using DODezade.UIComponents.Windows;
using RADadedudev.GraphQL;

namespace DODezade.Scripts.UIComponents.Windows.Treasury;

/// <summary>The player's own artefacts.</summary>
public class ArtefactStoredTabController : DetailWindowTabController
{
    [ObservableValue] public ObservableList<Artefact> displayedArtefacts { get; } = [];

    [ObservableValue] public GraphQLFetchableList<Artefact>? storedArtefacts { get; private set => Set(ref field, value); }

    [ObservableValue]
    public bool showArtefactsActiveOnly
    {
        get;
        set
        {
            if (Set(ref field, value))
                Show();
        }
    }

    [UICallable]
    public void ShowDetails(Artefact artefact) => Opener.ShowArtefactPopup(DetailWindows.ArtefactDetailsPopup, artefact);

    public override void OnOpen(int tabNumber)
    {
        // The hero may have brought one home just now.
        storedArtefacts = Artefact.CollectionGetFromOwnPlayerStoredArtefacts(forceRefresh: true);
        ObserveWholeOnly(storedArtefacts, Show);
    }

    [UICallable]
    public void ToggleActiveArtefactsOnly(bool value) => showArtefactsActiveOnly = value;

    private void Show()
    {
        // The filter can be switched before the tab was opened and the list fetched.
        if (storedArtefacts is null)
            return;
        // With the filter off each artefact passes; with it on, an inactive one drops out.
        displayedArtefacts.SyncWith(storedArtefacts, artefact => artefact.isActive || !showArtefactsActiveOnly);
        StageServiceProvider.Get<IServerObjectUpdatingService>().RegisterEarliest(storedArtefacts, storedArtefacts, (int)Artefact.Query.All);
    }
}
