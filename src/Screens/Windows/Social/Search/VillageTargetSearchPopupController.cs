/*
 * Lets the player settle on one map cell and hands it to the callback given to Setup. Enabling the
 * popup fills x and y from the centre of the screen, and a chosen village overwrites them. Both
 * setters clamp the number and rebuild target, but only SelectTarget invokes the callback, after
 * which it hides the popup.
 */
using DODezade.UIComponents.Windows;

namespace DODezade.UIComponents.Popups.Search;

/// <summary>Chooses a place of the map: by its numbers, one of the player's villages, or any other village.</summary>
public sealed class VillageTargetSearchPopupController : DetailWindowController
{
    private Action<Coordinate>? callback;

    [ObservableValue] public Coordinate target { get; private set => Set(ref field, value); } = new();

    [ObservableValue] public int x { get; set { if (Set(ref field, Inside(value, BootstrapData.Get().mapConfiguration?.width))) PlaceChanged(); } }

    [ObservableValue] public int y { get; set { if (Set(ref field, Inside(value, BootstrapData.Get().mapConfiguration?.height))) PlaceChanged(); } }

    [ObservableValue] public ObservableList<Village> ownVillages { get; private set => Set(ref field, value); } = [];

    public void Setup(Action<Coordinate>? whenChosen) => callback = whenChosen;

    [UICallable]
    public void SelectTarget(int targetX, int targetY)
    {
        callback?.Invoke(new() { x = targetX, y = targetY });
        Hide();
    }

    /// <summary>
    /// x is assigned before y, so target can for a moment pair the new x with the old y.
    /// </summary>
    [UICallable]
    public void ChooseVillage(Village village) => (x, y) = (village.x, village.y);

    [UICallable]
    public void SearchVillage() => Opener.ShowPopup<VillageSearchPopupController>(DetailWindows.VillageSearchPopup, popup => popup.Setup(ChooseVillage));

    protected override void OnEnabled()
    {
        base.OnEnabled();
        (x, y) = StageServiceProvider.Get<IMapPositionService>().GetCenterOfTheScreenCellPosition();
        this.AskUntilAnswered(static () => Village.PromiseCollectionGetFromPlayerVillages(OwnPlayer.Get().id)).Then(villages => ownVillages = [.. villages]).Done();
    }

    /// <summary>
    /// Half the size is the limit on either side of 0: a width of 401 allows -200 to 200, so 250
    /// becomes 200. Without a known size the number passes unchanged.
    /// </summary>
    private static int Inside(int value, int? size) => size is { } all ? Math.Clamp(value, -all / 2, all / 2) : value;

    private void PlaceChanged() => target = new() { x = x, y = y };
}
