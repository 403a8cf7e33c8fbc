/*
 * Searches croplands round a place on the map and lists them page by page. Place, type, bonus and
 * the wish for free ones only are properties whose setters, on a real change, lead to
 * SearchInputChanged. That starts the pause again, and SearchSoon then builds a CroplandsQuery
 * from the values of that moment. A change of place goes through PlaceChanged, which waits a frame
 * and also looks up the village there. Until OnStarted has set isStarted, setters only store their
 * values.
 */
using System.Collections;
using DODezade.Scripts.DataManagementHelpers;
using DODezade.UIComponents.Popups.Search;
using DODezade.Utilities;
using Velmora.Game.Backend;
using Velmora.Screens.Texts;

namespace DODezade.UIComponents.Windows.CropFinder;

/// <summary>The places with many crop fields round a point of the map, the nearest first.</summary>
public sealed class CropFinderTabController : DetailWindowTabControllerWithPagination<Cropland>
{
    private const float Pause = 0.5f;

    // Before the start nothing is searched: the first place is set by opening the window.
    private bool isStarted;
    private readonly LastOnly lookups = new();

    /// <summary>The window that holds the page.</summary>
    [Stored] public DetailWindowController? detailWindowController { get; set; }

    /// <summary>
    /// The value is clamped before it is compared, so one beyond the edge that ends up at the
    /// present place changes nothing and starts no search.
    /// </summary>
    [ObservableValue] public int x { get; set { if (Set(ref field, Inside(value, Map?.width))) PlaceChanged(); } }

    [ObservableValue] public int y { get; set { if (Set(ref field, Inside(value, Map?.height))) PlaceChanged(); } }

    /// <summary>
    /// chosenType stores nothing itself, so its observers have to be told from here.
    /// </summary>
    [ObservableValue] public CroplandType? croplandType { get; private set { if (Set(ref field, value)) { NotifyObservers(nameof(chosenType)); SearchInputChanged(); } } }

    [ObservableValue] public CroplandBonus? croplandBonus { get; private set { if (Set(ref field, value)) { NotifyObservers(nameof(chosenBonus)); SearchInputChanged(); } } }

    /// <summary>In per cent; 0 for any.</summary>
    [ObservableValue] public int croplandBonusInt { get; private set => Set(ref field, value); }

    [ObservableValue] public bool onlyShowUnoccupied { get; set { if (Set(ref field, value)) SearchInputChanged(); } }

    [ObservableValue] public Cropland? selectedCropland { get; private set => Set(ref field, value); }

    /// <summary>What stands where the search begins.</summary>
    [ObservableValue] public Village? targetVillage { get; private set { if (Set(ref field, value)) SearchInputChanged(); } }

    [ObservableValue] public string villageFetchServerError { get; private set => Set(ref field, value); } = "";

    /// <summary>The place of the kind in a list that begins with "any".</summary>
    [ObservableValue]
    public int chosenType { get => croplandType is { } type ? (int)type + 1 : 0; set => SetCropFinderOption(value > 0 ? (CroplandType)(value - 1) : null); }

    /// <inheritdoc cref="chosenType"/>
    [ObservableValue]
    public int chosenBonus { get => croplandBonus is { } bonus ? (int)bonus + 1 : 0; set => UpdateCropLandBonus(value - 1); }

    private static MapConfiguration? Map => BootstrapData.Get().mapConfiguration;

    [UICallable]
    public void SetCropFinderOption(CroplandType? type) => croplandType = type;

    [UICallable]
    public void ToggleShowOnlyUnoccupied() => onlyShowUnoccupied = !onlyShowUnoccupied;

    [UICallable]
    public void OpenVillageSelection() => Opener.ShowPopup<VillageSearchPopupController>(DetailWindows.VillageSearchPopup, popup => popup.Setup(village => (x, y) = (village.x, village.y)));

    [UICallable]
    public void SelectCropland(Cropland cropland)
    {
        selectedCropland = cropland;
        (x, y) = (cropland.x, cropland.y);
        detailWindowController?.Hide();
        MapPlace.Show(MapIdUtility.CoordinatesToId((cropland.x, cropland.y)));
    }

    /// <summary>Searches when nothing has changed for a moment.</summary>
    [UICallable]
    public void SearchInputChanged()
    {
        if (!isStarted)
            return;
        // Drops a search that is still waiting: with changes at 0 and 0.3 seconds only one goes
        // out, at 0.8.
        StopRoutines();
        if (IsRunning)
            StartRoutine(SearchSoon());
    }

    /// <summary>
    /// Setting the place starts a search only if it differs from the last one, hence the call of
    /// its own at the end.
    /// </summary>
    protected override void OnEnabled()
    {
        base.OnEnabled();
        selectedCropland = null;
        (x, y) = StageServiceProvider.Get<IMapPositionService>().GetCenterOfTheScreenCellPosition();
        // The list may be that of another centre.
        SearchInputChanged();
    }

    protected override void OnStarted()
    {
        base.OnStarted();
        // Set before the call below, which would otherwise return at once. That call makes up for
        // those ignored until now.
        isStarted = true;
        SearchInputChanged();
    }

    /// <summary>
    /// Half the size to each side of 0: a size of 401 allows -200 to 200, as integer division cuts
    /// the rest. While the size is unknown the value passes unchanged.
    /// </summary>
    private static int Inside(int value, int? size) => size is { } all ? Math.Clamp(value, -all / 2, all / 2) : value;

    /// <summary>
    /// Takes the place in the list less one: "any" arrives as -1 and gives null, the entry after it
    /// as 0 and gives the bonus with value 0.
    /// </summary>
    private void UpdateCropLandBonus(int option)
    {
        croplandBonus = option < 0 ? null : (CroplandBonus)option;
        croplandBonusInt = Cropland.CropLandBonusToInt(croplandBonus);
    }

    private void PlaceChanged()
    {
        if (!isStarted)
            return;
        // A pair is set one coordinate after the other. Going from (1, 2) to (5, 6), a lookup made
        // at once would ask for (5, 2); by the next frame both are set.
        GameHelper.PleaseCallNextFrame(RequestVillageInfo);
        GameHelper.PleaseCallNextFrame(SearchInputChanged);
    }

    private void RequestVillageInfo()
    {
        (targetVillage, villageFetchServerError) = (null, "");
        // Begun anew for each place, so that a late answer or error for an earlier place is
        // ignored.
        var question = lookups.Begin();
        Village.PromiseGetByCoordinates(new Coordinate { x = x, y = y }, forceFetch: false).Then(village =>
        {
            if (question.IsLast)
                targetVillage = village;
        }).Catch(error =>
        {
            if (question.IsLast)
                villageFetchServerError = Failures.Sentence(error);
        });
    }

    private IEnumerator SearchSoon()
    {
        yield return Wait.Seconds(Pause);
        // The query keeps the values it gets here. Later pages thus belong to the same search,
        // even if the player has changed an input since.
        SetPaginatedDataWithQuery(new CroplandsQuery
        {
            croplandsFirst = pageSize,
            startPosition = new() { x = x, y = y },
            croplandType = croplandType,
            croplandBonus = croplandBonus,
            onlyShowUnoccupied = onlyShowUnoccupied,
        });
    }
}

/// <summary>What is searched, page by page.</summary>
public sealed class CroplandsQuery : IPaginatedDataQuery<Cropland>
{
    /// <summary>
    /// The size of each page: GetPaginationPage uses this and not its amount.
    /// </summary>
    public int croplandsFirst { get; init; }

    public StartPosition? startPosition { get; init; }

    public CroplandType? croplandType { get; init; }

    public CroplandBonus? croplandBonus { get; init; }

    public bool onlyShowUnoccupied { get; init; }

    /// <summary>
    /// Asks for fresh data whatever forceRefresh says. A null type or bonus is passed on as it is.
    /// </summary>
    public IPaginatedObject<Cropland> GetPaginationPage(string? cursor, int amount, bool forceRefresh) => CroplandPagination.Get(
        forceRefresh: true, croplandsFirst, cursor, new() { startPosition = startPosition, type = croplandType, minBonus = croplandBonus, onlyFree = onlyShowUnoccupied });

    /// <summary>
    /// The list can only grow forwards from its first page; asking for an earlier one throws.
    /// </summary>
    public IPaginatedObject<Cropland> GetPaginationPageBefore(string? cursor, int amount, bool forceRefresh) =>
        throw new NotImplementedException("Croplands have no pages before the first one.");

    public IPaginatedObject<Cropland> GetPageForResult(ServerObject obj) => (CroplandPagination)obj;
}
