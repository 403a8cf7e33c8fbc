/*
 * Brings a headless, logged-in client to a chosen state and saves a picture of it. Moments maps a
 * name to the steps that lead there, and Find also accepts the name or number of a detail window.
 * Shoot takes one picture, while ShootAll goes through the moments and then the windows with their
 * tabs. The steps reach the game through global lookups, not through the client alone, so a client
 * has to exist before they run. Each client is disposed before the next is made, and the number of
 * logged errors is passed up as the result.
 */
using System.Globalization;
using System.IO;
using DODezade.Enums;
using DODezade.Generated.GraphQL;
using DODezade.Interfaces;
using DODezade.Interfaces.Services;
using DODezade.MainUI;
using DODezade.MainUI.SwipeableMenus;
using DODezade.Services;
using DODezade.UIComponents;
using DODezade.VillageView;
using RADadedudev;
using Velmora.Screens.Kit;
using Velmora.Screens.Shell;

namespace Velmora.Desktop;

/// <summary>Pictures of windows with the data of a local world.</summary>
internal static class Gallery
{
    /// <summary>What comes and goes over the screen.</summary>
    private static readonly Dictionary<string, Action<HeadlessClient>> Moments = new(StringComparer.OrdinalIgnoreCase)
    {
        ["village"] = static client =>
        {
            // The upgrade is ordered before the panel opens, so the picture shows the village with
            // it under way.
            Build(client, Building.TypeId.Barracks);
            ViewModel.GetInstanceOf<TroopsMovementMainUI>()!.ToggleExpanded();
            client.Run(seconds: 3);
        },
        ["stocks"] = static client =>
        {
            // ToggleExpanded flips the panel, so this relies on a client on which nobody has
            // opened it yet; a second run on the same client would close it again.
            ViewModel.GetInstanceOf<TopMenuController>()!.Node.GetInParents<SwipeablePanel>()!.ToggleExpanded();
            client.Run(seconds: 3);
        },
        ["ring"] = static client =>
        {
            var village = ViewModel.GetInstanceOf<VillageController>()!;
            // First throws when the village has no workshop, so the local world has to bring one.
            village.OpenRing(village.buildings.First(static slot => slot.building!.typeIdEnum == Building.TypeId.Workshop));
            client.Run(seconds: 3);
        },
        ["news"] = static client =>
        {
            ViewModel.GetInstanceOf<LeftMenuController>()!.swipeablePanel!.ToggleExpanded();
            client.Run(seconds: 3);
        },
        ["villages"] = static client =>
        {
            ViewModel.GetInstanceOf<VillageOverviewMenuController>()!.SwitchRenaming();
            ViewModel.GetInstanceOf<VillageOverviewMenuController>()!.swipeablePanel!.ToggleExpanded();
            client.Run(seconds: 3);
        },
        ["fields"] = static client =>
        {
            Build(client, Building.TypeId.Cropland);
            StageServiceProvider.Get<ISharedUIService>().MainUIStateController!.SwitchToResourcesView();
            client.Run(seconds: 3);
        },
        ["main"] = static _ => { },
        ["map"] = static client => OpenMap(client),
        ["map-far"] = static client =>
        {
            // The map has to be there before the camera is set. The two seconds at the end let the
            // new view fill after the zoom and the move.
            OpenMap(client);
            StageServiceProvider.Get<ICameraService>().SafeSetNewOrthoSize(30);
            StageServiceProvider.Get<IMapPositionService>().MoveCamera(35, -20);
            client.Run(seconds: 2);
        },
        ["map-unknown"] = static client =>
        {
            // The world answers after nine seconds, but OpenMap runs for only two, so the picture
            // is taken while the map still waits for its data.
            client.World.AnswerAfter(seconds: 9);
            OpenMap(client);
        },
        ["village-night"] = static client => AtNight(client, "village"),
        ["fields-night"] = static client => AtNight(client, "fields"),
        ["map-night"] = static client => AtNight(client, "map"),
        ["map-unknown-night"] = static client => AtNight(client, "map-unknown"),
        ["map-far-night"] = static client => AtNight(client, "map-far"),
        ["toasts"] = static client =>
        {
            ViewModel.GetInstanceOf<TopMenuController>()!.Node.GetInParents<SwipeablePanel>()!.ToggleExpanded();
            ViewModel.GetInstanceOf<TroopsMovementMainUI>()!.ToggleExpanded();
            client.Run(seconds: 1);
            // The panels have had a second to open before the messages come, and the picture
            // follows one second after them.
            var toasts = StageServiceProvider.Get<ISharedUIService>().ToastMessageController!;
            toasts.ShowMessage("No connection. Trying again ...", ToastMessageType.Error);
            toasts.ShowMessage("Your warehouse will be full in 00:21:00", ToastMessageType.Warning);
            toasts.ShowMessage("50 swordsmen are in training", ToastMessageType.Success);
            client.Run(seconds: 1);
        },
        ["wait"] = static client =>
        {
            // Shown at once, without the usual delay, so half a second is enough to have it in the
            // picture.
            StageServiceProvider.Get<ISharedUIService>().WaitForBackendScreenController!.Show(client, showImmediately: true, shouldBlockInteractions: true);
            client.Run(seconds: 0.5);
        },
        ["clouds"] = static client =>
        {
            StageServiceProvider.Get<IAnimationsToolboxService>().CloudsController!.SetClouding(scaled: true);
            client.Run(seconds: 0.5);
        },
        ["loading"] = static client =>
        {
            StageServiceProvider.Get<IAnimationsToolboxService>().SetLoadingAnimationState(visible: true);
            client.Run(seconds: 2);
        },
    };

    /// <summary>
    /// Only the moments are listed; the windows that Find also accepts are not among them.
    /// </summary>
    public static IEnumerable<string> Names => Moments.Keys;

    /// <summary>What opens a window, by its name or number, or shows another moment of the game; null when there is none.</summary>
    public static Action<HeadlessClient>? Find(string screen) =>
        Moments.GetValueOrDefault(screen)
        ?? (Enum.TryParse<DetailWindows>(screen, ignoreCase: true, out var window) && Enum.IsDefined(window) ? client => client.Open(window) : null);

    /// <summary>Returns the number of errors that were logged.</summary>
    public static int Shoot(Action<HeadlessClient> show, string path, Options options)
    {
        // Two pixels for each canvas unit: a height of 960 gives a picture 1,920 pixels high. The
        // client is disposed on return, which the next one depends on, as there is one game at a
        // time.
        using var client = new HeadlessClient(scale: 2, drawsWorld: true, language: options.Language, height: options.Height);
        show(client);
        client.Program.Shot(path);
        return Report(client);
    }

    /// <summary>Each window with a client of its own, so that none sees what another left.</summary>
    public static int ShootAll(string folder, Options options)
    {
        // Sum works through the entries one after another, so two clients never overlap. Nothing
        // is caught here: an exception in one moment or window ends the whole run.
        return Moments.Sum(moment => Shoot(moment.Value, Path.Combine(folder, moment.Key + ".png"), options))
            + DetailWindowToBlueprint.All.Sum(window => ShootPages(window, Path.Combine(folder, "windows"), options));
    }

    /// <summary>The window as it opens, then its other pages.</summary>
    private static int ShootPages(DetailWindows window, string folder, Options options)
    {
        using var client = new HeadlessClient(scale: 2, drawsWorld: true, language: options.Language, height: options.Height);
        // Five digits keep the files in the order of the window numbers: window 42 begins with
        // "00042".
        var name = string.Create(CultureInfo.InvariantCulture, $"{(int)window:00000} {window}");
        var opened = client.Open(window).Node;
        client.Program.Shot(Path.Combine(folder, $"{name}.png"));
        // Only the first set of tabs counts. A window without one is done after its single
        // picture.
        if (opened.GetInChildren<Tabs>().FirstOrDefault() is { } tabs)
        {
            // Kept in a variable because the loop changes Chosen while the filter below is still
            // being evaluated, page by page.
            var first = tabs.Chosen;
            // Hidden tabs and children that are no tabs are left out, so no picture is taken for
            // them.
            var count = tabs.Node.Children.Count(static child => child.ActiveSelf && child.Get<Tab>() is not null);
            foreach (var page in Enumerable.Range(0, count).Where(page => page != first))
            {
                tabs.Chosen = page;
                client.Run(seconds: 1);
                // Pages count from 0, file names from 1. With three tabs and page 0 open at first,
                // the others become "2" and "3"; the page that was open has no number.
                client.Program.Shot(Path.Combine(folder, $"{name} {page + 1}.png"));
            }
        }

        return Report(client);
    }

    private static int Report(HeadlessClient client)
    {
        // Called after the last picture, so errors raised while drawing count too, and before the
        // client is disposed.
        foreach (var error in client.Program.Errors)
            Console.Error.WriteLine(error);
        return client.Program.Errors.Count;
    }

    private static void AtNight(HeadlessClient client, string moment)
    {
        // Night is set before the moment's own steps, so their running time also lets the change
        // take effect. The moment is looked up only when this runs, when Moments is complete; an
        // unknown name throws.
        ViewModel.GetInstanceOf<DayNightController>()!.ForceDayNightMode(isNight: true);
        Moments[moment](client);
    }

    private static void OpenMap(HeadlessClient client)
    {
        // The map opens at the player's current village, so the pictures have a known place in
        // view.
        var village = OwnVillage.GetCurrent()!;
        StageServiceProvider.Get<ISceneService>().SwitchToMapView(village.x, village.y);
        client.Run(seconds: 2);
    }

    private static void Build(HeadlessClient client, Building.TypeId type)
    {
        // UpgradeBuilding takes no building: it acts on the one the ring was opened with, so Open
        // comes first. The second afterwards gives the world time to answer.
        var ring = StageServiceProvider.Get<ISharedUIService>().BuildingRadialMenuController!;
        ring.Open(default, OwnVillage.GetCurrent()!.GetBuilding(type));
        ring.UpgradeBuilding();
        client.Run(seconds: 1);
    }
}
