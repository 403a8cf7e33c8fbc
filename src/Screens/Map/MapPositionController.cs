/*
 * Backs the window that takes the player to a chosen place on the map. The chosen cell lives in
 * selectedX and selectedY, whose setters go through Select: it clamps the value, has the map id
 * renewed a frame later and sorts the listed villages anew. A player search fills that list
 * asynchronously, and searchedPlayer decides whether an answer still counts. GoToCell moves the
 * camera, puts up the marker and listens to the camera until CheckMaxTranslation takes the marker
 * down. OnEnabled resets the choice, and OnDestroyed drops the subscriptions.
 */
using DODezade.UIComponents.Popups.Search;
using DODezade.UIComponents.Windows;
using DODezade.Utilities;
using Velmora.Screens.Map;

namespace DODezade.Map.UI;

/// <summary>Leads the map to a place: by its coordinates, to a village, or to one of a player's villages.</summary>
public class MapPositionController : DetailWindowController
{
    private SpawnAnimator? centerMap;
    /// <summary>
    /// Id of the player asked for last. ClearSearchResults sets it to 0, so that an answer still
    /// under way no longer matches and is dropped.
    /// </summary>
    private int searchedPlayer;

    public enum SearchType
    {
        Location = 0,
        Player = 1,
    }

    /// <summary>How far the camera may go until the marker disappears; with 0 its first move is enough.</summary>
    [Stored] public float maxDistanceBeforeCenterMapDisables { get; set; }

    /// <summary>The chosen player has no village.</summary>
    [ObservableValue] public bool hasError { get; private set => Set(ref field, value); }

    [ObservableValue] public int? mapId { get; private set => Set(ref field, value); }

    [ObservableValue] public Player? player { get; private set => Set(ref field, value); }

    [ObservableValue] public string searchInput { get; set => Set(ref field, value); } = "";

    [ObservableValue] public SearchType searchType { get; set => Set(ref field, value); }

    /// <summary>Always within the world, like the one below.</summary>
    [ObservableValue] public int selectedX { get; set => Select(ref field, value, Map?.width); }

    [ObservableValue] public int selectedY { get; set => Select(ref field, value, Map?.height); }

    [ObservableValue] public Village? village { get; private set => Set(ref field, value); }

    /// <summary>Of the chosen player, those nearest to the chosen place first.</summary>
    [ObservableValue] public ObservableList<NotOwnVillageWithDistance> villages { get; } = [];

    /// <summary>To go to as long as no other player is chosen.</summary>
    [ObservableValue] public ObservableList<Village> ownVillages { get; private set => Set(ref field, value); } = [];

    /// <summary>
    /// While this is null, Select takes the size as 0 and clamps each coordinate to 0.
    /// </summary>
    private static MapConfiguration? Map => BootstrapData.Get().mapConfiguration;

    [UICallable]
    public void SetSearchType(SearchType type) => searchType = type;

    public void SetSelectedCellObservableValues(int x, int y) => (selectedX, selectedY) = (x, y);

    [UICallable]
    public void GoToCell()
    {
        GoToCell(selectedX, selectedY);
        Hide();
    }

    public void GoToCell(int x, int y)
    {
        var cameras = StageServiceProvider.Get<ICameraService>();
        // Taking the handler off first keeps it subscribed once, however many places are visited
        // in a row.
        cameras.OnCameraTranslation -= CheckMaxTranslation;
        cameras.OnCameraTranslation += CheckMaxTranslation;
        StageServiceProvider.Get<IMapPositionService>().GoToCell(x, y);
        // Callers may pass another cell than the chosen one, and CheckMaxTranslation measures from
        // selectedX and selectedY.
        SetSelectedCellObservableValues(x, y);
        // The marker is made on first use, then moved and shown again, and made anew only if it
        // has gone missing.
        if (IsMissing(centerMap))
            centerMap = CellMarker.Make();
        if (centerMap is not null)
            CellMarker.Show(centerMap, new(x, y, 0));
    }

    [UICallable]
    public void OpenVillageSelection() =>
        Opener.ShowPopup<VillageSearchPopupController>(DetailWindows.VillageSearchPopup, popup => popup.Setup(SelectVillage));

    [UICallable]
    public void OpenPlayerSelection()
    {
        ClearSearchResults();
        Opener.ShowPopup<PlayerSearchPopupController>(DetailWindows.PlayerSearchPopup, popup =>
        {
            popup.Setup(SelectPlayer);
            // Before the answer about the next one's villages.
            popup.OnHide += villages.Clear;
        });
    }

    [UICallable]
    public void SelectVillage(Village chosen)
    {
        village = chosen;
        SetSelectedCellObservableValues(chosen.x, chosen.y);
        // Set at once, because Select renews the id only in the next frame, and not at all if the
        // coordinates stay the same.
        mapId = chosen.mapId;
        GoToCell(chosen.x, chosen.y);
        // The sheet would cover the place.
        Hide();
    }

    public void SelectPlayer(Player chosen)
    {
        player = chosen;
        DoBackendSearchGetPlayerVillages(chosen.id).Done();
    }

    [UICallable]
    public void ClearSearchResults()
    {
        (player, searchedPlayer, hasError) = (null, 0, false);
        villages.Clear();
    }

    public void SelectMapId() => mapId = MapIdUtility.CoordinatesToId((selectedX, selectedY));

    public async Promise DoBackendSearchGetPlayerVillages(int playerId)
    {
        (hasError, searchedPlayer) = (false, playerId);
        var found = await Village.PromiseCollectionGetFromPlayerVillages(playerId);
        // An answer that was lost comes again, and by then he may have chosen somebody else.
        if (searchedPlayer != playerId)
            return;
        // The village chosen before doesn't belong to this search. If nothing was found, only
        // hasError tells so, and the list stays as it is.
        village = null;
        hasError = found.Count == 0;
        if (!hasError)
            Measure(found);
    }

    /// <summary>
    /// Expects the rows sorted already. The list object stays the same and only its content
    /// changes.
    /// </summary>
    public void SyncVillages(List<NotOwnVillageWithDistance> resultByDistance)
    {
        villages.Clear();
        villages.AddRange(resultByDistance);
    }

    /// <summary>The marker goes when the camera has left its place.</summary>
    public void CheckMaxTranslation()
    {
        var cameras = StageServiceProvider.Get<ICameraService>();
        // With a limit of 5 and 10|10 chosen, a camera at 12|10 and height 0 is 2 away and the
        // marker stays; at 13|14 it is exactly 5 away and the marker goes. The camera's height
        // counts in the distance too.
        if (maxDistanceBeforeCenterMapDisables > 0 && cameras.CurrentCamera is { } camera
            && (camera.Node.WorldPosition - new System.Numerics.Vector3(selectedX, selectedY, 0)).Length() < maxDistanceBeforeCenterMapDisables)
            return;
        if (!IsMissing(centerMap))
            centerMap.Node.SetActive(false);
        // Nothing is left to watch until GoToCell subscribes again.
        cameras.OnCameraTranslation -= CheckMaxTranslation;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        // Subscribed from creation to destruction, also while the window is closed, which is why
        // HideWithView checks whether the node is active.
        StageServiceProvider.Get<ISceneService>().ViewChanged += HideWithView;
    }

    protected override void OnEnabled()
    {
        // Comes before the coordinates are set: with the list empty, Select has nothing to
        // measure.
        ClearSearchResults();
        searchInput = "";
        searchType = SearchType.Location;
        var (x, y) = StageServiceProvider.Get<IMapPositionService>().GetCenterOfTheScreenCellPosition();
        SetSelectedCellObservableValues(x, y);
        // The answer comes later; until then ownVillages keeps what it held before.
        this.AskUntilAnswered(static () => Village.PromiseCollectionGetFromPlayerVillages(OwnPlayer.Get().id)).Then(found => ownVillages = [.. found]).Done();
        base.OnEnabled();
        // Called directly, because Select asks for it only when a coordinate has changed, and the
        // centre may be the same as last time.
        SelectMapId();
    }

    protected override void OnDestroyed()
    {
        // The services may be gone by now, so each is looked up in a way that allows for its
        // absence.
        if (StageServiceProvider.Instance is { } services)
        {
            if (services.TrySibling<ISceneService>(out var scenes))
                scenes.ViewChanged -= HideWithView;
            if (services.TrySibling<ICameraService>(out var cameras))
                cameras.OnCameraTranslation -= CheckMaxTranslation;
        }

        base.OnDestroyed();
    }

    [WindowSample(DetailWindows.MapPositionPopup)]
    private static void ShowSample()
    {
        var (village, scenes) = (OwnVillage.GetCurrent()!, StageServiceProvider.Get<ISceneService>());
        // Where the map has been shown before, it is there before the call returns.
        scenes.ViewChanged += Open;
        // If the switch is refused, no change of view is waited for and the popup opens directly;
        // Open takes itself off the event in both cases.
        if (!scenes.SwitchToMapView(village.x, village.y))
            Open("");

        // A change of view closes it, so it comes after the map.
        void Open(string view)
        {
            scenes.ViewChanged -= Open;
            Opener.ShowPopup(DetailWindows.MapPositionPopup);
        }
    }

    private void HideWithView(string view)
    {
        if (Node.Active)
            Hide();
    }

    /// <summary>
    /// Half the size bounds the value on both sides of zero: a width of 401 gives -200 to 200. The
    /// name comes from the property's setter and is handed on, so that the change is reported for
    /// that property and not for Select.
    /// </summary>
    private void Select(ref int field, int value, int? size, [System.Runtime.CompilerServices.CallerMemberName] string name = "")
    {
        var half = (size ?? 0) / 2;
        if (!Set(ref field, Math.Clamp(value, -half, half), name))
            return;
        // By the next frame both coordinates are set, so the id isn't worked out from a new X and
        // an old Y.
        GameHelper.PleaseCallNextFrame(SelectMapId);
        if (villages.Count > 0)
            Measure(villages.Select(static row => row.village!));
    }

    /// <summary>
    /// The sorted rows are complete before SyncVillages clears the list. Select passes a lazy query
    /// over that same list, which would yield nothing if it were read after the clearing.
    /// </summary>
    private void Measure(IEnumerable<Village> places) =>
        SyncVillages([.. places.Select(place => new NotOwnVillageWithDistance { village = place, distance = DistanceTo(place) }).OrderBy(static row => row.distance)]);

    private float DistanceTo(Village place) =>
        StageServiceProvider.Get<IMapPositionService>().GetDistance((selectedX, selectedY), (place.x, place.y), BootstrapData.Get());
}
