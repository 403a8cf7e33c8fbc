/*
 * Shows one artefact in either of two popups, the details or the former owners, which share a
 * controller and differ in the window id. Callers go through ShowArtefactPopup, which sets the
 * artefact while the popup is being opened; the buttons then work on that artefact. The samples
 * open both popups with the first small artefact found.
 */
using DODezade.UIComponents.Windows;
using DODezade.Utilities;
using Velmora.Screens.Texts;

namespace DODezade.Scripts.UIComponents.Windows.Treasury;

/// <summary>One artefact: what it does and whose it is, or who had it before.</summary>
public class ArtefactPopupController : DetailWindowController
{
    [ObservableValue] public Artefact? artefact { get; set => Set(ref field, value); }

    /// <summary>
    /// Needs an artefact to be set, which opening through ArtefactOpener sees to.
    /// </summary>
    [UICallable]
    public void ShowFormerOwners() => Opener.ShowArtefactPopup(DetailWindows.ArtefactFormerOwnersPopup, artefact!);

    [UICallable]
    public void ShowPlace()
    {
        // An artefact without a village has no place on the map, so nothing happens.
        if (artefact?.village is { } place)
            MapPlace.Show(MapIdUtility.CoordinatesToId((place.x, place.y)));
    }
}

public static class ArtefactOpener
{
    /// <param name="id">That of the details or of the former owners.</param>
    public static void ShowArtefactPopup(this DetailWindowsShowController opener, DetailWindows id, Artefact selectedArtefact) =>
        opener.ShowPopup<ArtefactPopupController>(id, popup => popup.artefact = selectedArtefact);

    [WindowSample(DetailWindows.ArtefactDetailsPopup)]
    private static void ShowDetails() => ShowFirst(DetailWindows.ArtefactDetailsPopup);

    [WindowSample(DetailWindows.ArtefactFormerOwnersPopup)]
    private static void ShowOwners() => ShowFirst(DetailWindows.ArtefactFormerOwnersPopup);

    private static void ShowFirst(DetailWindows id) => Artefact.PromiseCollectionGetBySmallArtefacts().Then(found =>
    {
        // An empty answer opens no popup.
        if (found is [var first, ..])
            Opener.ShowArtefactPopup(id, first);
    }).Done();
}
